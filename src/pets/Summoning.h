#pragma once
#include "model/Kennel1.h"
#include <optional>

class Player;

// The star that the role's draw with that number brings; 0 for food. Only the choice of a pet of that star is random.
int StarOfDraw(int number);

// Draws `count` times, for a spirit stone each. Returns what was drawn, or, after a tip, nothing when there are too few
// stones.
std::optional<Kennel1> Summon(Player& role, int count);
