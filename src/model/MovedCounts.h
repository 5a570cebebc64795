#pragma once
#include <string_view>

class Player;

// When asked to move more than 9.6 million of an item, the bag moves a little less. These functions return the real
// counts.

// The count that the bag will add as it stands now; a new stack gets all.
double AddedCount(const Player& role, std::string_view item, double count);
// The count that the bag will take out.
double TakenCount(double count);
