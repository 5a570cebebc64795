#pragma once
#include <string>

class Player;

// The black market sells so often a week, and more often to who has paid more. `shtc` is what the role has left.

// What Sunday's sign-in adds.
int BlackMarketRefill(const Player& role);
// What wasn't bought stays for the next week, up to this.
int BlackMarketCap(const Player& role);
std::string GetNumShift(const Player& role); // the same in words: "49次"
