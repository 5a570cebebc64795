/*
 * Registers three cards, each of which first looks whether there is anything to reset, then pays
 * with a card, and only then resets and returns to the fight page. A refusal therefore costs
 * nothing. The copy card has a second use: for certain amounts asked, TakeDrops hands out loot
 * instead and resets nothing.
 */
#include "battle/Stages.h"
#include "inventory/ItemUse.h"
#include "model/Limits.h"
#include "model/LoadConfig.h"
#include "model/Map.h"
#include "model/World.h"
#include <algorithm>

// The cards that open copies, secret realms and bosses again.
namespace {

// True once a stage of this type has fewer entries left than a day brings. Bought entries raise
// the limit, so if a day brought 3, a stage with limit 5 and 2 used would still count as
// untouched.
bool AnyEntryUsed(const Player& role, int maptype, float entriesPerDay) {
    return std::ranges::any_of(role.logCopy, [&](const LogCopy& stage) {
        return stage.maptype == maptype && stage.LimitCount() - stage.AlreadyCount() < entriesPerDay;
    });
}

void Reset(ItemUse& use, void (Player::*reset)(), const char* done) {
    if (!use.Pay(1))
        return;
    (use.role.*reset)();
    Game().SelectDownFuction("Fight");
    use.Say(done);
}

// What the copies drop, without a fight, for a role that asks to use exactly that many cards. It costs ingots and a
// single card.
struct DropOffer {
    int cardsAsked;
    double ingots;
    int factor; // of experience and gold
};
constexpr DropOffer DirectDrops[] = {{3, 136'000, 2}, {6, 576'000, 3}};

struct Drop {
    const char* id;
    int perCard;
};
constexpr Drop DropsPerCard[] = {
    {"6001565", 178}, {"6001229", 208}, {"6001230", 71}, {"6001333", 972}, {"6001334", 1}, {"6001335", 1},
    {"6001336", 13},  {"6001337", 30},  {"6001263", 2},  {"6001262", 2},   {"6001292", 2}, {"6001283", 2},
    {"6001257", 1},   {"6001256", 1},   {"6001255", 1},  {"6001254", 1},   {"6001400", 1},
};

// Ingots and items go into one trade that is settled together with the card; experience and gold
// follow only if that succeeds. For 3 cards asked, the first item comes 3 * 178 = 534 times, with
// 2 * 180e9 experience and 2 * 31.2e9 gold, for 136,000 ingots. An id without an item is skipped.
void TakeDrops(ItemUse& use, const DropOffer& drops) {
    constexpr int boughtSource = 104;
    constexpr double experience = 180e9, gold = 31.2e9;
    Trade trade;
    trade.Take(Currency::Ingots, drops.ingots);
    for (auto [id, perCard] : DropsPerCard)
        if (auto item = GetItem(id, ById))
            trade.Give(*item, perCard * drops.cardsAsked);
    if (!use.Pay(1, std::move(trade), boughtSource))
        return;
    use.role.AddExp(drops.factor * experience, -1);
    use.role.AddGold(drops.factor * gold, -1);
    Game().UpdateTopUI(false, false);
    use.Say("输入数量大于1时可以直接获得副本内掉落的物品", true);
}

void ResetCopies(ItemUse& use) {
    constexpr float lastLevelOfSingles = 240;
    // More cards must be held than asked for, even after one is spent: asking for 3 takes at least
    // 5, since 5 - 1 > 3 but 4 - 1 is not. Amounts without an offer, such as 4, go on to the
    // ordinary reset.
    bool several = use.Asked() >= 2 && use.item->Count() - 1 > use.Asked() && use.role.level > lastLevelOfSingles;
    if (several)
        for (const DropOffer& drops : DirectDrops)
            if (drops.cardsAsked == use.Asked())
                return TakeDrops(use, drops);
    if (!AnyEntryUsed(use.role, MapType::Copy, limits::CopyEntries))
        return Game().ShowTip("副本次数都还在，不用重置");
    Reset(use, &Player::ResetCopy, "副本次数已经重置");
}

void ResetRealms(ItemUse& use) {
    if (!AnyEntryUsed(use.role, MapType::Fam, limits::RealmEntries))
        return Game().ShowTip("秘境次数都还在，不用刷新");
    Reset(use, &Player::ResetSecret, "秘境刷新时间已经重置");
}

void ResetBosses(ItemUse& use) {
    auto away = [](const LogCopy& stage) {
        return stage.maptype == MapType::BOSS && UntilBossReturns(stage, Game().Now()) > 0;
    };
    if (std::ranges::none_of(use.role.logCopy, away))
        return Game().ShowTip("BOSS都在，不用刷新");
    Reset(use, &Player::ResetBoss, "BOSS刷新时间已经重置");
}

void AddResetCards(ItemEffects& effects) {
    effects["副本重置卡"] = Once(ResetCopies);
    effects["秘境刷新卡"] = Once(ResetRealms);
    effects["BOSS刷新卡"] = Once(ResetBosses);
}

const RegisteredEffects registered{AddResetCards};
}
