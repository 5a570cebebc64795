/*
 * Looks up a level in a table sorted from the highest threshold down, then scales the row found by
 * the essence. BeastGift builds on BeastBandAt and returns a scaled copy, so the table stays
 * constant.
 */
#include "model/BeastBands.h"
#include <algorithm>
#include <iterator>

namespace {
constexpr BeastBand Bands[] = {
    {255, 168486880, 44056640, 259279280}, {239, 84243440, 22028320, 129639640}, {209, 42121720, 11014160, 64819820},
    {179, 21060860, 5507080, 32409910},    {149, 10530430, 2753540, 16204955},   {119, 860100, 433100, 2610800},
    {89, 378200, 128100, 780800},          {59, 230702, 78141, 476288},          {-1e9f, 1, 1, 1},
};
}

const BeastBand& BeastBandAt(float level) {
    // The comparison is strict, so level 255 gets the band above 239. The search stops before the
    // last row, which is therefore the result when nothing matches.
    return *std::find_if(std::begin(Bands), std::end(Bands) - 1,
                         [level](const BeastBand& band) { return level > band.above; });
}

BeastBand BeastGift(float level, float essence) {
    constexpr float sharePerEssence = 0.01f, most = 3;
    // 50 essence gives a growth of 1.5; from 200 on it stays at 3.
    float growth = std::min(1 + sharePerEssence * essence, most);
    const BeastBand& band = BeastBandAt(level);
    return {band.above, band.attack * growth, band.defence * growth, band.hp * growth};
}
