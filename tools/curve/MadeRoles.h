#pragma once
#include "tools/curve/Life.h"

// Gives a new role the values that the monsters of a level are measured by. They last until they are next worked out.
void MakeOrdinary(Life& life, int level);

// A copy of the role in the same pieces, none of them intensified or inscribed, without gems, and its meridians closed.
std::shared_ptr<Player> WithoutUpgrades(const Player& role);
