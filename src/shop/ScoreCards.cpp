/*
 * Turns score cards into VIP points and guards the gifts that are lost once the score reaches
 * EndOfGifts. Use spends the cards directly if no gift is at stake and otherwise asks the player.
 * Purchases use UsableUnasked instead, which limits the number without asking.
 */
#include "shop/ScoreCards.h"
#include "engine/Numbers.h"
#include "inventory/ItemUse.h"
#include "model/NumberFormat.h"
#include "model/World.h"
#include "shop/Vip.h"
#include <algorithm>
#include <cmath>

namespace {
struct ScoreCard {
    const char* name;
    int points;
};
// The names differ only in case, yet one card is worth a hundred of the other.
constexpr ScoreCard Cards[] = {{"vip积分卡", 1}, {"VIP积分卡", 100}};

// How many of `count` cards can be used without losing a gift.
int UsableWithoutLoss(const Player& role, int points, int count) {
    if (UntakenGifts(role) == 0)
        return count;
    // Rounds up to the cards that would reach the end, then takes one less. With 250 points to go,
    // cards of 100 give 3 - 1 = 2; with exactly 200, only 1.
    double reached = std::ceil((EndOfGifts - role.Vipscore2()) / points);
    return std::min(count, numbers::ToInt(reached) - 1);
}

// The count is read before paying, so that the points match the cards paid.
void Spend(ItemUse& use, int points) {
    int count = use.Left();
    if (!use.Pay(count))
        return;
    use.role.SetVipscore2(use.role.Vipscore2() + static_cast<double>(points) * count);
    use.role.UpdateVIP();
    Game().UpdateTopUI(false, false);
    use.Say("使用成功，VIP积分增加");
}

void AskFirst(const ItemUse& asked, int points) {
    std::string end = ConvertNum0(EndOfGifts);
    Game().Confirm(
        "VIP积分会达到" + end + "，那时不再发放VIP礼包\n还有<color=red>" +
            numbers::Text(UntakenGifts(*Player::current)) + "</color>份礼包没有领，用了就领不到了",
        [stack = asked.item, count = asked.Left(), points] {
            // A new use is built from captured values, as `asked` may be gone by the time of the
            // answer. It goes straight to Spend; Use would ask again.
            ItemUse use(stack, count, count);
            if (CarryOut(use, [points](ItemUse& agreed) { Spend(agreed, points); }))
                Game().UpdateTopUI(true, false);
        },
        "仍然使用");
}

void Use(ItemUse& use, int points) {
    if (UsableWithoutLoss(use.role, points, use.Left()) < use.Left())
        AskFirst(use, points);
    else
        Spend(use, points);
}

void AddCards(ItemEffects& effects) {
    for (const auto& [name, points] : Cards)
        effects[name] = [points](ItemUse& use) { Use(use, points); };
}

const RegisteredEffects registered{AddCards};
}

// Items that aren't score cards have no limit here and return their full count.
int UsableUnasked(const Item& stack) {
    int count = numbers::ToInt(stack.Count());
    auto card = std::ranges::find(Cards, stack.nickName, &ScoreCard::name);
    return card == std::end(Cards) ? count : UsableWithoutLoss(*Player::current, card->points, count);
}

std::string WhyCardsStay() {
    return "VIP积分到" + ConvertNum0(EndOfGifts) + "不再发放VIP礼包，还有" +
           numbers::Text(UntakenGifts(*Player::current)) + "份没有领，其余的积分卡留在背包";
}
