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

// The share of its tries in which the role wins every wave of a copy, or a boss.
double Clears(Player& role, const Map& map);

// What becomes of a role that is left alone on a normal level with its energy full. One loss ends its fights.
struct HangingUp {
    double loss = 0;    // chance, each fight
    double seconds = 0; // that a fight takes
    double fights = 0;  // that its energy pays for

    double Lasts(double soManyFights) const; // share of the runs
    double LastsItsEnergy() const { return Lasts(fights); }
    double LastsHalfAnHour() const;
};

HangingUp HangUp(Player& role, const Map& map, int fightsOfAKind = 200);

// The last map of a kind that isn't above a level; none below the first.
std::shared_ptr<Map> MapFor(float level, int type);
