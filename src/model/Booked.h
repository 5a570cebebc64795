#pragma once
#include <string_view>

class Player;

// Of millions the bag moves a little less than it is asked to. These are the counts to tell the player.

// What it will add as it stands now; a new stack holds all.
double Booked(const Player& role, std::string_view item, double count);
// What it will take.
double Charged(double count);
