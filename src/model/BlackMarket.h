#pragma once
#include <string>

class Player;

// The black market sells a role a limited number of goods a week, more if it has paid more. The role's `shtc` counts
// what is left.

// The purchases that Sunday's sign-in adds.
int BlackMarketRefill(const Player& role);
// The most purchases left after a refill; unused ones are kept up to this number.
int BlackMarketCap(const Player& role);
std::string GetNumShift(const Player& role); // BlackMarketCap as text: "49次"
