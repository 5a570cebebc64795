#pragma once
#include "model/Map.h"
#include "model/Player.h"

// How a role fares against a monster, over many fights.
struct Odds {
    double wins = 0; // share of the fights
    double hits = 0; // rounds that a won fight takes
    double life = 0; // share of its life the role keeps, lost fights counted as 0
};

Odds Meet(Player& role, const std::string& monster, int rounds, int fights = 200);

// The ids of a map's monsters, each once, in the order they come.
std::vector<std::string> IdsOf(const Map& map);

// Whether the role beats each of them so surely that it can go there.
bool WinsAll(Player& role, const Map& map);
