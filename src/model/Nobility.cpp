/*
 * Looks up what each noble rank adds and sums it over the role's three ranks. The sums are added
 * to the caller's factor, which therefore has to hold its starting value already.
 */
#include "model/Nobility.h"
#include "model/XianJieAtt.h"

namespace nobility {
namespace {

constexpr Shares Ranks[HighestRank] = {{0.01f, 0.05f}, {0.02f, 0.1f},  {0.03f, 0.15f}, {0.04f, 0.2f},
                                       {0.05f, 0.25f}, {0.06f, 0.35f}, {0.07f, 0.45f}, {0.08f, 0.55f},
                                       {0.1f, 0.65f},  {0.12f, 0.75f}, {0.13f, 1}};

void Add(float Shares::*share, const XianJieAtt& ranks, float& factor) {
    for (int rank : {ranks.goldIndex, ranks.ybIndex, ranks.mbIndex})
        factor += SharesOf(rank).*share;
}

}

Shares SharesOf(int rank) {
    return rank >= 1 && rank <= HighestRank ? Ranks[rank - 1] : Shares{};
}

void GetNobilityATT(const XianJieAtt& ranks, float& factor) {
    Add(&Shares::attributes, ranks, factor);
}

void GetLingshi(const XianJieAtt& ranks, float& factor) {
    Add(&Shares::spiritStones, ranks, factor);
}

}
