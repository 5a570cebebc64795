/*
 * Works out level, price and state of each infusion tier, and infuses it for spirit stones.
 * AskToInfuse names the price and passes the answer to Infuse, which checks the conditions itself,
 * takes the stones, sets the tier's flag in szZhuLing and saves. Tiers count from 0 and must stay
 * below Tiers, as they index that array.
 */
#include "progression/Infusions.h"
#include "engine/Numbers.h"
#include "engine/Strings.h"
#include "model/LoadConfig.h"
#include "model/Trade.h"
#include "model/World.h"
#include <algorithm>
#include <cmath>

namespace infusions {
namespace {
constexpr int FirstLevel = 299, LevelsPerTier = 50;
constexpr int FirstSetRow = 36; // 咸鱼, in the equipment table
constexpr int PaidForInfusion = 0;
}

std::string NameOf(int tier) {
    // Gives "" when the table has no such row.
    const EquipmentLine* set = LoadConfig::instance->EquipmentRow(FirstSetRow + tier);
    return set ? Replace(set->name, "の", "") : "";
}

int LevelOf(int tier) {
    // Tier 0 needs level 299, tier 25 level 1549.
    return FirstLevel + LevelsPerTier * tier;
}

int PriceOf(int tier) {
    // The price grows by a constant ratio, about 19% a tier: 500 for tier 0, about 38,700 for tier
    // 25.
    return numbers::ToInt(std::pow(500.f, 1 + 0.028f * static_cast<float>(tier)));
}

int CountPieces(const Player& role, int tier) {
    auto first = role.equipmentlist.begin();
    // Looks at the first eight places, which the list must have; an empty one doesn't count.
    return static_cast<int>(std::count_if(first, first + PiecesNeeded, [=](const auto& piece) {
        return piece && piece->level >= static_cast<float>(LevelOf(tier));
    }));
}

bool IsInfused(const Player& role, int tier) {
    return role.xo->szZhuLing[static_cast<std::size_t>(tier)];
}

bool CanInfuse(const Player& role, int tier) {
    // Exactly the price isn't enough: with 500 stones tier 0 is refused.
    return !IsInfused(role, tier) && CountPieces(role, tier) == PiecesNeeded && role.LingShi() > PriceOf(tier);
}

void AskToInfuse(Player& role, int tier) {
    Game().Confirm(
        "注灵需要集齐8件对应的神装并且消耗" + numbers::Text(PriceOf(tier)) + "灵石",
        [&role, tier] { Infuse(role, tier); }, "注灵");
}

void Infuse(Player& role, int tier) {
    World& world = Game();
    std::string price = numbers::Text(PriceOf(tier));
    // An infused tier ends silently, before the message about missing pieces or stones.
    if (IsInfused(role, tier))
        return;
    if (!CanInfuse(role, tier))
        return world.ShowTipALL(NameOf(tier) + "神装需要集齐<color=red>" + numbers::Text(CountPieces(role, tier)) +
                                "/8</color>件对应的神装才可对其注灵\n注灵需要消耗<color=red>" + price + "/" +
                                numbers::Text(role.LingShi()) + "</color>灵石");
    Trade trade;
    trade.Take(Currency::SpiritStones, PriceOf(tier));
    // The flag is set only after the payment has gone through.
    if (!trade.Settle(PaidForInfusion))
        return;
    role.xo->szZhuLing[static_cast<std::size_t>(tier)] = true;
    world.UpdateTopUI(true, true);
    world.SaveGame(true);
    world.Stamp(SealKind::Success);
    world.ShowTipALL("注灵成功\n灵石-" + price + "\n攻防血增加3%");
}

}
