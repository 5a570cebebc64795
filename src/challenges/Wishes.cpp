/*
 * Trades sets of the seven dragon balls for wishes. Every wish goes through NewMethod2, which
 * checks it, settles balls and prize in one trade, and then does what a trade can't. MakeWishes
 * picks a single wish or a series by the role's level; both save only after the granting is done.
 */
#include "challenges/Wishes.h"
#include "engine/Numbers.h"
#include "model/Batch.h"
#include "model/Factors.h"
#include "model/Limits.h"
#include "model/NumberFormat.h"
#include "model/Player.h"
#include "model/Rewards.h"

namespace dragon {

namespace {
constexpr int WishSource = 196; // source
constexpr auto NoBalls = "背包里没有足够的龙珠";

// Whether the role can take no more experience. Below its bottleneck it always can.
bool IsExpFull(const Player& role) {
    return role.level >= role.LevelCap() && role.Exp() >= static_cast<double>(role.maxExp) * role.MAXEXP;
}

// Gold and experience are entered without the role's bonus, which comes on top when the trade is
// settled, so that the role ends up with the wish's amount. An energy wish gives nothing here;
// NewMethod2 grants it after the payment.
Trade TradeFor(const Player& role, const Wish& wish) {
    Trade trade;
    for (const char* ball : Balls)
        trade.Take(ball, 1);
    if (wish.kind == Wish::Goods)
        trade.Give(wish.item, wish.amount);
    else if (wish.kind == Wish::Gold)
        trade.Give(Currency::Gold, WithoutFactor(wish.amount, role.speGold));
    else if (wish.kind == Wish::Experience)
        trade.Give(Currency::Experience, WithoutFactor(wish.amount, role.speExp));
    return trade;
}

// Why the wish can't be granted now, or "".
std::string RefusalOf(const Player& role, const Wish& wish) {
    if (CompleteSets(role) < 1)
        return NoBalls;
    if (wish.kind == Wish::Energy && role.eMax >= limits::EnergyCeiling)
        return "精力上限已经到顶：" + ConvertNum2(limits::EnergyCeiling);
    if (wish.kind == Wish::Experience && IsExpFull(role))
        return role.level < Player::maxLV ? "经验已经存满，请先突破" : "经验已经存满";
    return "";
}

void WishOnce(Player& role, const Wish& wish) {
    if (!NewMethod2(role, wish))
        return;
    for (const char* ball : Balls)
        Game().ShowRollTip("失去物品 " + RewardsText({{ball, 1}}));
    // The toasts for the seven balls have pushed out the one that names the wish.
    Game().ShowTip(std::string("许愿成功\n") + wish.text);
    Game().SaveGame(false);
    Game().UpdateTopUI(false, false);
}

// Stops at the first wish that isn't granted. With four sets and ten wishes due, four are granted
// and the fifth ends the series.
void WishOften(Player& role, const Wish& wish, int times) {
    int granted = 0;
    {
        // Keeps the single wishes from saving. The block has to close before the save at the end,
        // which would otherwise be switched off too.
        ScopedSwitch unsaved(World::save, false);
        while (granted < times && NewMethod2(role, wish))
            granted++;
    }
    // The failed first wish has already told the player why.
    if (granted == 0)
        return;
    // NewMethod2 only says that it failed, so the reason is worked out again for the summary:
    // first the wish's own limits, then the trade's. It is shown only if the series was cut short.
    std::string refusal = RefusalOf(role, wish);
    if (refusal.empty())
        refusal = TradeFor(role, wish).Refusal();
    Game().ShowTip("许愿" + numbers::Text(times) + "次，实现了" + numbers::Text(granted) + "次\n" + wish.text +
                   (granted < times ? "\n" + refusal : ""));
    Game().ShowRollTip("神龙许愿完毕，500级以上许愿不会有提示信息，请自行查看背包");
    Game().SaveGame(false);
}
}

// The scarcest ball decides: with two of one and five of each other there are two sets.
int CompleteSets(const Player& role) {
    double sets = Knapsack::LargestStack;
    for (const char* ball : Balls)
        sets = std::min(sets, role.bag.Count(ball));
    return numbers::ToInt(sets);
}

// The bounds are exclusive: level 500 makes one wish, 501 three, 601 ten and 701 a hundred.
int WishesAtOnce(const Player& role) {
    return role.level > 700 ? 100 : role.level > 600 ? 10 : role.level > 500 ? 3 : 1;
}

bool NewMethod2(Player& role, const Wish& wish) {
    if (std::string refusal = RefusalOf(role, wish); !refusal.empty()) {
        Game().ShowTipALL(refusal);
        return false;
    }
    // Nothing below may run before this succeeds, or the role would gain without paying.
    if (!TradeFor(role, wish).Settle(WishSource))
        return false;
    if (wish.kind == Wish::Goods) {
        role.log->lzxy++;
        // Locks the whole stack of that name, including what the role had before.
        if (auto stack = role.bag.FindItem(wish.item))
            stack->lockItem = true;
        Game().ShowRollTip("许愿成功，得到" + RewardsText({{wish.item, numbers::ToInt(wish.amount)}}));
    } else if (wish.kind == Wish::Energy) {
        role.SetECOUNT();
        Game().ShowRollTip(std::string("许愿成功，  ") + wish.text);
    } else {
        Game().ShowRollTip(std::string("许愿成功，得到  ") + wish.text);
    }
    return true;
}

void MakeWishes(Player& role, const Wish& wish) {
    if (int times = WishesAtOnce(role); times > 1)
        WishOften(role, wish, times);
    else
        WishOnce(role, wish);
}

}
