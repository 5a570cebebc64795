#pragma once
#include "engine/DateTime.h"
#include <string>

class Player;

// The note above the fight tab's log. Ways are told in the words on the buttons.

// The most pressing thing that the role could do now.
std::string NextStep(const Player& role, DateTime now);
// What opens next, with its level; "" when nothing is left.
std::string NextGoal(const Player& role);
