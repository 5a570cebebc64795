#pragma once
#include "partner/Partner.h"

// What the partner's values are made of, its levels and its K coins.
namespace partner {

inline constexpr int HomeLevel = 2, TreasureLevel = 60;

// Works out attack, defence, life, power and all that follows from what the partner wears and is.
void UpdateATT(Partner& p);
float CombatPower(float attack, float defence, float life);
// The resonance: the lowest enhancement of the eight main slots.
int GetStrongMin(const PlayerCopy& pc);

// Returns what was booked, with the partner's bonus. One level at most is gained; what is left waits for the next call.
float AddExp(Partner& p, float count);
// K coins. Who spends looks first whether there are enough.
float AddLingshi(PlayerCopy& pc, float count);

}
