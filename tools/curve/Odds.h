#pragma once
#include "model/Map.h"
#include "model/Player.h"

// How a role fares against a monster, over many fights.
struct Odds {
    double wins = 0;   // share of the fights
    double rounds = 0; // rounds that a won fight takes
    double life = 0;   // share of its life the role keeps, lost fights counted as 0
};

Odds OddsAgainst(Player& role, const std::string& monster, int rounds, int fights = 200);

// The ids of a map's monsters, each once, in the order in which they come.
std::vector<std::string> IdsOf(const Map& map);

// Whether the role beats each of the map's monsters so surely that it can go there.
bool WinsAll(Player& role, const Map& map);

// The share of its tries in which the role beats every wave of the map, or its boss.
double ClearChance(Player& role, const Map& map);

// What becomes of a role that is left alone on a normal level with its energy full. One loss ends its fights.
struct IdleFights {
    double loss = 0;    // chance, each fight
    double seconds = 0; // that a fight takes
    double fights = 0;  // that its energy pays for

    double ChanceToLast(double soManyFights) const; // share of such runs without a loss
    double ChanceToLastItsEnergy() const { return ChanceToLast(fights); }
    double ChanceToLastHalfAnHour() const;
};

IdleFights SimulateIdleFights(Player& role, const Map& map, int fightsOfAKind = 200);

// The highest map of that type that isn't above the level; null when there is none.
std::shared_ptr<Map> MapFor(float level, int type);
