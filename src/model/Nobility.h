#pragma once

class XianJieAtt;

// The nobility: three ranks bought with gold, ingots and MB.
namespace nobility {
// Each adds the ranks' shares to a factor.
void GetNobilityATT(const XianJieAtt& ranks, float& factor); // of attack, defence and life
void GetLingshi(const XianJieAtt& ranks, float& factor);     // of the immortal realm's spirit stones
}
