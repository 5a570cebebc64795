#pragma once
#include <string>

class Player;

// For the note above the fight tab's log: what opens next, with its level; "" when nothing is left.
std::string NextGoal(const Player& role);
