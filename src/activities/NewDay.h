#pragma once
#include "engine/DateTime.h"
#include <string>

class Player;

// The game has no midnight: a new day begins when the player signs in. Until then yesterday's counters stay.

// Adds the day to the role's list of sign-ins.
void ResetDay(Player& role, const std::string& day);
// Resets what can be done a limited number of times a day, and on some days what is limited by the week.
void ResetCount(Player& role, DateTime now);
