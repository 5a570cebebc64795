#pragma once
#include "model/Kennel1.h"
#include <optional>

class Player;

// The star of the role's draw with that number; 0 for food. Only the pet within the star is left to chance.
int StarOfDraw(int number);

// Draws so many times, for a spirit stone each. What came is counted in a kennel of its own; there is none, after a
// tip, when the stones don't suffice.
std::optional<Kennel1> Summon(Player& role, int count);
