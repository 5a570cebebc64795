#pragma once
#include <string>

class Player;

// The first thing that waits for the role in the outer city, as the fight tab's note words it. "" when nothing does, or
// when the guards wouldn't let him in.
std::string CityErrand(const Player& role);
