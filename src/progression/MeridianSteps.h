#pragma once
#include "model/Player.h"

// The meridians (经脉): ten tiers of eight, opened step by step with each tier's herb. Every step adds to all four
// essences.
namespace meridians {

inline constexpr int Tiers = 10, ATier = 8;

// Where a role stands in its tier, and what its next step takes and gives.
struct Step {
    int index;  // the meridian, 1 to 8; 9 when all are open
    int cindex; // the steps made on it; meridian n has n + 1
    int need;   // herbs
    float gain;

    bool EndsTier() const { return index > ATier; }
};
// A `progress` between two steps counts as the later one.
Step GetNum(int progress);

bool Finished(const Player& role);
std::string HerbOf(const Player& role);
std::string ShopOf(const Player& role);       // where that herb is exchanged
bool IsHerbSoldForIngots(const Player& role); // in 商城》材料, too

// The player's press: one step for its herbs, or, for nothing, on to the next tier.
void Advance(Player& role);

}
