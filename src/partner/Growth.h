#pragma once
#include "partner/Partner.h"

// How the partner's values are worked out, and how it gains levels and K coins.
namespace partner {

inline constexpr int LevelForHome = 2, LevelForTreasure = 60;

// Works out attack, defence, life, power and all other values that follow from what the partner wears and is.
void UpdateATT(Partner& p);
float CombatPower(float attack, float defence, float life);
// The resonance: the lowest enhancement of the eight main slots.
int GetStrongMin(const PlayerCopy& pc);

// Adds experience and returns how much it was with the partner's bonus. The partner gains one level at most; what is
// left over waits for the next call.
float AddExp(Partner& p, float count);
// Adds K coins, or spends them when the count is below 0. The caller must have checked that there are enough.
float AddLingshi(PlayerCopy& pc, float count);

}
