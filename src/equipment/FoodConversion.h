#pragma once
#include <string>

// Turns the unlocked food of the bag into both stones, by what fighting on its energy would have brought; one of each
// food stays. It saves, and answers what it has told the player; "" when it was refused, and the player knows why.
std::string ConvertFood();
