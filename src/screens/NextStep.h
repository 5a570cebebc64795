#pragma once
#include "engine/DateTime.h"
#include <string>

class Player;

// For the note above the fight tab's log: the most pressing thing that the role could do now, in the buttons' words.
std::string NextStep(const Player& role, DateTime now);
