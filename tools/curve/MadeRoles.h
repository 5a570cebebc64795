#pragma once
#include "tools/curve/Simulation.h"

// Gives a new role the values that the monsters of a level are measured by. They last until its values are next
// calculated.
void MakeOrdinary(Simulation& simulation, int level);

// A copy of the role in the same pieces, but not intensified or inscribed, without gems, and with closed meridians.
std::shared_ptr<Player> WithoutUpgrades(const Player& role);
