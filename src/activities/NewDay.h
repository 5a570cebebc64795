#pragma once
#include "engine/DateTime.h"
#include <string>

class Player;

// The game has no midnight: its day turns when the player signs in, and who doesn't keeps yesterday's counters.

// Adds the day to the sign list.
void ResetDay(Player& role, const std::string& day);
// Gives back what can be done so often a day, and on some days what can be done so often a week.
void ResetCount(Player& role, DateTime now);
