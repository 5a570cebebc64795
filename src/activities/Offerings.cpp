/*
 * Holds the stakes and rules of the two offerings and carries one out. MakeOffering checks the
 * role's tier and purse, draws the return, books the gain as a trade, moves the role to its next
 * tier and saves. Ingots and gold share this path: each offering names its currency, its stakes
 * and the field of Active that holds its tier.
 */
#include "activities/Offerings.h"
#include "engine/Numbers.h"
#include "engine/Random.h"
#include "model/Factors.h"
#include "model/NumberFormat.h"
#include "model/Player.h"
#include "model/Trade.h"
#include "model/World.h"
#include <cmath>

namespace {
constexpr int Source = 174;
constexpr float LeastFactor = 1.05F;
// One for each tier, and all above LeastFactor, so that the draw has a proper range. They shrink
// as the stakes grow: 1.61 for the first, 1.12 for the ninth.
constexpr float MostFactors[Offering::Tiers] = {1.61F, 1.57F, 1.53F, 1.49F, 1.32F, 1.27F, 1.22F, 1.17F, 1.12F};

bool OfIngots(const Offering& offering) {
    return offering.currency == Currency::Ingots;
}

// Why the role can't make its next offering; "" when it can.
std::string Refusal(const Player& role, const Offering& offering) {
    auto tier = NextTier(role, offering);
    if (!tier)
        return OfIngots(offering) ? "已经达到上限" : "已经领取了所有的奖励";
    double stake = StakeOf(offering, *tier), has = Balance(role, offering.currency);
    if (has >= stake)
        return "";
    return OfIngots(offering) ? "元宝不足，当前元宝为：" + AmountText(offering, has)
                              : "金币不足，需要" + AmountText(offering, stake);
}

std::string Thanks(const Offering& offering, int tier, double returned) {
    std::string coin(NameOf(offering.currency));
    return "财神感觉到了你的虔诚\n将你献上的<color=#f5f5f5>" + AmountText(offering, StakeOf(offering, tier)) +
           "</color>" + coin + "变成了<color=#00ff00>" + AmountText(offering, returned) + "</color>" + coin +
           "\n<size=23>最高可得" + ConvertNum2(HighestReturn(offering, tier)) + coin + "</size>";
}
}

const Offering IngotOffering{
    Currency::Ingots,
    &Active::godreachPercent,
    {18'888, 188'888, 1'888'888, 8'888'888, 18'888'888, 28'888'888, 58'888'888, 88'888'888, 128'888'888}};
const Offering GoldOffering{
    Currency::Gold, &Active::luckPercent, {1e12, 3e12, 9e12, 27e12, 68e12, 128e12, 256e12, 512e12, 888e12}};

std::optional<int> NextTier(const Player& role, const Offering& offering) {
    // After the ninth offering the field holds 10, which counts as none, as does anything below 1.
    int tier = role.activity.*offering.tier;
    return tier >= 1 && tier <= Offering::Tiers ? std::optional(tier) : std::nullopt;
}

double StakeOf(const Offering& offering, int tier) {
    return offering.stakes[tier - 1];
}

double HighestReturn(const Offering& offering, int tier) {
    return Times(StakeOf(offering, tier), MostFactors[tier - 1]);
}

std::string AmountText(const Offering& offering, double amount) {
    return OfIngots(offering) ? numbers::WholeText(amount) : ConvertNum2(amount);
}

std::optional<OfferingResult> MakeOffering(Player& role, const Offering& offering) {
    if (Game().Refuses(Refusal(role, offering)))
        return std::nullopt;
    // There is a tier here, because Refusal has a text when there is none.
    int tier = *NextTier(role, offering);
    double stake = StakeOf(offering, tier);
    // For the first ingot stake of 18888 this gives from 19832 up to about 30409, so a gain of at
    // least 944.
    double returned = std::trunc(stake * Random::Real(LeastFactor, MostFactors[tier - 1]));

    // The stake never leaves the purse, and the gain gets no bonus.
    Trade trade;
    trade.Give(offering.currency, WithoutFactor(returned - stake, OfIngots(offering) ? 1 : role.speGold));
    if (!trade.Settle(Source))
        return std::nullopt;
    // Only after the trade has settled, so that a failed one leaves the role at the same tier.
    role.activity.*offering.tier += 1;
    if (OfIngots(offering))
        role.activity.SetGodreachCount(role.activity.GodreachCount() + 1);
    Game().SaveGame(false);
    return OfferingResult{returned, Thanks(offering, tier, returned)};
}
