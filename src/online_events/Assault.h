#pragma once
#include "battle/FightLog.h"
#include <functional>

class Player;

// An event's boss as the role meets it.
struct Foe {
    std::string name, introduce;
    int level = 0;
    double maxLife = 0, life = 0;

    std::string Title() const; // "Lv.1000 锈月"
};

// The bosses of a text resource take turns. Its level is its place among them, from 0.
Foe ListedFoe(std::string_view resource, int turn);

// One attack on such a boss: worked out at once, booked afterwards, and told last.
struct Assault {
    static constexpr int MostRounds = 30;

    FightLog fight;
    double damage = 0;
    int rounds = 0; // in which the role had its turn

    // A line of the round that runs.
    void Tell(const std::string& line, FightLog::Blow blow);
    // The line on what it came to.
    void Summarize(double counted, const Foe& boss, bool kill);
};

// Plain blows in turn, until one side falls or the rounds run out; then the boss has the last word.
Assault TradeBlows(const Player& role, const Foe& boss, const std::function<double()>& blow, const std::string& taunt);
