/*
 * Derives a role's place in the current tier from a single number, the herbs paid in it, and moves
 * it on. PlaceOf walks the table of steps until its running sum reaches that number. Advance uses
 * the place to charge for the next step or, at the end of a tier, to start the next one with the
 * count back at zero.
 */
#include "progression/MeridianSteps.h"
#include "engine/Numbers.h"
#include "model/LoadConfig.h"
#include "model/QualityColor.h"
#include "model/Trade.h"
#include "model/World.h"
#include <algorithm>

namespace meridians {
namespace {

constexpr int PaidForMeridian = 201;

constexpr const char* Herbs[Tiers] = {"阴阳玄龙丹", "落葵", "佩兰", "风藤", "蝉衣",
                                      "莲心",       "淡竹", "风茄", "茱萸", "龙葵"};
constexpr int FirstTierForStones = 6;

struct Meridian {
    int need;
    float gain;
};
// The herbs are per step, and meridian n has n + 1 steps. A whole tier takes 2*2 + 3*3 + 4*5 + 5*7
// + 6*11 + 7*18 + 8*32 + 9*57 = 1029 herbs.
constexpr Meridian MeridiansOfTier[MeridiansPerTier] = {{2, 0.003f},  {3, 0.005f},  {5, 0.007f},  {7, 0.011f},
                                                        {11, 0.013f}, {18, 0.017f}, {32, 0.019f}, {57, 0.023f}};

struct Place {
    Step step;
    int paid; // herbs, in this tier before the step
};

// Returns the first place whose sum is at least `progress`. For 2 that is meridian 1 with one step
// made; for 3 the sum goes on to 4, which is meridian 2 with none made. Anything above 972 runs
// off the table and gives index 9, the end of the tier.
Place PlaceOf(int progress) {
    int paid = 0;
    for (int index = 1; index <= MeridiansPerTier; index++) {
        auto [need, gain] = MeridiansOfTier[index - 1];
        for (int made = 0; made <= index; made++, paid += need)
            if (paid >= progress)
                return {{index, made, need, gain}, paid};
    }
    return {{MeridiansPerTier + 1, MeridiansPerTier + 1, MeridiansOfTier[MeridiansPerTier - 1].need, 0}, paid};
}

void UpdateJinmai(Player& role) {
    role.SetProgress(0);
    role.mo->jinmai++;
    Game().Stamp(SealKind::Breakthrough);
    Game().ShowTip("突破成功，当前筋脉已经达到第" + numbers::Text(role.mo->jinmai) + "阶段");
    Game().SaveGame(false);
}

}

Step GetNum(int progress) {
    return PlaceOf(progress).step;
}

bool AllOpen(const Player& role) {
    return role.mo->jinmai >= Tiers;
}

std::string HerbOf(const Player& role) {
    // Keeps the index inside the table: with all tiers open it falls back to the first herb, and a
    // negative tier counts as 0.
    return Herbs[AllOpen(role) ? 0 : std::max(role.mo->jinmai, 0)];
}

std::string WhereToGetHerb(const Player& role) {
    const Item* herb = LoadConfig::instance->FindItem(HerbOf(role));
    bool soldForIngots = herb && herb->getInShop >= 0;
    return std::string(soldForIngots ? "在商城》材料里有卖\n也可在" : "只能在") +
           (role.mo->jinmai < FirstTierForStones ? "战功商店" : "商城》仙坊") + "兑换";
}

void Advance(Player& role) {
    if (AllOpen(role))
        return;
    auto [step, paid] = PlaceOf(role.Progress());
    // Moving on is a press of its own and takes no herbs.
    if (step.EndsTier())
        return UpdateJinmai(role);

    std::string herb = ColouredName(HerbOf(role)), price = herb + "*" + numbers::Text(step.need);
    Trade trade;
    trade.Take(HerbOf(role), step.need);
    if (!trade.CanPay())
        return Game().ShowTip("突破材料不足\n需要" + price + "\n" + herb + WhereToGetHerb(role));
    if (!trade.Settle(PaidForMeridian))
        return;
    // Builds on the sum of the place, not on the stored number, so a number between two steps
    // falls back into line: 3 counts as 4 and becomes 4 + 3 = 7.
    role.SetProgress(paid + step.need);
    role.SetOriginpoint(role.Originpoint() + step.gain);
    Game().ShowRollTip("突破成功,消耗" + price + "，综合素质得到提升");
    Game().UpdateTopUI(false, true);
    Game().SaveGame(false);
}

}
