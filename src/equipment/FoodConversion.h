#pragma once
#include <string>

// Turns the bag's unlocked food into the stones that fighting on its energy would have brought; one of each food stays.
// Saves, and returns the result that the player was told. If refused, tells the player why and returns "".
std::string ConvertFood();
