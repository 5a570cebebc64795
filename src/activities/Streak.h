#pragma once
#include "activities/Claim.h"

// Seven sign-ins on days that follow each other pay the materials of a divine piece. The next run begins after the day
// of the claim.
inline constexpr int StreakDays = 7;

struct Streak {
    int days; // of the run that the last sign-in ends, at most seven
    Claim claim;
};
Streak StreakOf(const Player& role);
