/*
 * Decides whether a claim can be taken, and takes it. A claim counts as taken when its key is in
 * the ledger it points to, and as due when it isn't and has no refusal. AddActiveProp checks this
 * first, then settles the goods; only when that succeeds does it record the key, announce the gift
 * and save.
 */
#include "activities/Claim.h"
#include "engine/Lists.h"
#include "engine/Numbers.h"
#include "model/ItemNames.h"
#include "model/QualityColor.h"
#include "model/World.h"
#include <algorithm>

namespace {
constexpr int Source = 161;
constexpr auto LockedOnArrival = HeartScroll;

constexpr float FirstLevelWithoutWarning = 400;
constexpr std::pair<std::string_view, int> Hoards[] = {
    {"蛋炒饭", 100'000},      {"龙鳞", 30'000'000},     {"龙血石", 30'000'000},   {"空冥石", 30'000'000},
    {"青龙宝珠", 30'000'000}, {"白虎宝珠", 30'000'000}, {"朱雀宝珠", 30'000'000}, {"玄武宝珠", 30'000'000},
    {"玄星石", 50'000'000},   {"极冰石胆", 2'800'000},  {"心法直升卷", 10'000},
};

// A warning for a young role that has far more of a reward than it can use; "" if there is nothing to warn of.
std::string HoardWarning(const Player& role, const Rewards& rewards) {
    if (role.level >= FirstLevelWithoutWarning)
        return "";
    // The first match in the table wins. The bag is counted before the reward is added, so 100,000
    // 蛋炒饭 give no warning and 100,001 do.
    for (auto [name, most] : Hoards)
        if (Has(rewards, name, &Reward::name) && role.bag.Count(name) > most)
            return ColouredName(name) + "数量超过" + numbers::Text(most) + "，请及时清理背包";
    return "";
}

void Announce(const Claim& claim) {
    Game().Stamp(SealKind::Reward);
    if (!claim.thanks.empty())
        return Game().ShowTip(claim.thanks);
    Game().ShowRollTip("领取<color=purple>" + claim.key.substr(0, claim.key.find('_')) + "</color>大礼包成功");
    for (const Reward& reward : claim.rewards)
        Game().ShowRollTip("得到" + RewardsText({reward}));
}
}

bool IsTaken(const Player& role, const Claim& claim) {
    return Has(role.*claim.ledger, claim.key);
}

bool IsDue(const Player& role, const Claim& claim) {
    return claim.refusal.empty() && !IsTaken(role, claim);
}

std::vector<Claim> Untaken(const Player& role, std::vector<Claim> claims, std::size_t most) {
    std::erase_if(claims, [&](const Claim& claim) { return IsTaken(role, claim); });
    // Without the minimum, resize would fill a short list up with blank claims.
    claims.resize(std::min(claims.size(), most));
    return claims;
}

bool AddActiveProp(Player& role, const Claim& claim) {
    if (!IsDue(role, claim)) {
        Game().ShowTip(IsTaken(role, claim) ? "已经领取过了" : claim.refusal);
        return false;
    }
    std::string warning = HoardWarning(role, claim.rewards);
    if (!GiftOf(claim.rewards).Settle(Source))
        return false;
    // Comes after Settle, so that the scroll just received is in the bag to be locked.
    if (Has(claim.rewards, LockedOnArrival, &Reward::name))
        role.bag.FindItem(LockedOnArrival)->lockItem = true;
    (role.*claim.ledger).push_back(claim.key);
    Announce(claim);
    // Runs before the save, so that its changes are saved too.
    if (claim.also)
        claim.also(role);
    Game().SaveGame(false);
    if (!warning.empty()) {
        Game().SelectDownFuction("Fight");
        Game().ShowTip(warning);
    }
    return true;
}
