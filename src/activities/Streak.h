#pragma once
#include "activities/Claim.h"

// Seven sign-ins on consecutive days pay the materials of a divine piece. The next run begins after the day of
// the claim.
inline constexpr int StreakDays = 7;

struct Streak {
    int days; // the length of the run that ends with the last sign-in, at most seven
    Claim claim;
};
Streak StreakOf(const Player& role);
