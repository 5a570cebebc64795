#pragma once
#include "model/Player.h"

// The meridians (经脉): ten tiers of eight, opened step by step with each tier's herb. Every step adds to all four
// essences.
namespace meridians {

inline constexpr int Tiers = 10, MeridiansPerTier = 8;

// Where a role stands in its tier, and what its next step takes and gives.
struct Step {
    int index;  // the meridian, 1 to 8; 9 when all are open
    int cindex; // the steps made on it; meridian n has n + 1
    int need;   // herbs
    float gain;

    bool EndsTier() const { return index > MeridiansPerTier; }
};
// Where a role stands after paying `progress` herbs in its tier. A number between two steps counts as the later one.
Step GetNum(int progress);

bool AllOpen(const Player& role);
std::string HerbOf(const Player& role);
// Says where the role's herb can be had, as the end of a sentence that begins with it.
std::string WhereToGetHerb(const Player& role);

// The player's press: pays herbs for one step, or moves on to the next tier, which is free.
void Advance(Player& role);

}
