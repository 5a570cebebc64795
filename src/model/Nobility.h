#pragma once

class XianJieAtt;

// The nobility: three ranks bought with gold, ingots and MB.
namespace nobility {
inline constexpr int HighestRank = 11;

// What one rank adds; nothing for a number that is no rank.
struct Shares {
    float attributes = 0, spiritStones = 0;
};
Shares SharesOf(int rank);

// Each adds the ranks' shares to a factor.
void GetNobilityATT(const XianJieAtt& ranks, float& factor); // of attack, defence and life
void GetLingshi(const XianJieAtt& ranks, float& factor);     // of the immortal realm's spirit stones
}
