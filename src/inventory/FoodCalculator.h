#pragma once
#include <string>

class Player;

// Tells the energy in the bag's foods, and the souls and the war merit that it would bring at Xiangyang.
std::string FightScore(const Player& role);
