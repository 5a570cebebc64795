#pragma once
#include <memory>

class Knapsack;
class Player;

// What somebody owns after a year of play. The role is the current one from then on; the tables must be loaded.
std::shared_ptr<Player> LateRole();

// The 500 stacks and 100 pieces that a bag holds.
void FillBag(Knapsack& bag);
