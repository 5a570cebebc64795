#pragma once

class XianJieAtt;

// The nobility: three ranks bought with gold, ingots and MB.
namespace nobility {
inline constexpr int HighestRank = 11;

// The shares that one rank adds; all 0 for a number that is no rank.
struct Shares {
    float attributes = 0, spiritStones = 0;
};
Shares SharesOf(int rank);

// These add the shares of the role's three ranks to a factor.
void GetNobilityATT(const XianJieAtt& ranks, float& factor); // the factor of attack, defence and life
void GetLingshi(const XianJieAtt& ranks, float& factor);     // the factor of spirit stones from sweeps and bets
}
