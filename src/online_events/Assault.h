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

// The boss whose turn it is in the list of a text resource. Its level is its place in the list, from 0.
Foe ListedFoe(std::string_view resource, int turn);

// One attack on an event's boss: worked out at once, then entered in the record, and shown last.
struct Assault {
    static constexpr int MostRounds = 30;

    FightLog fight;
    double damage = 0;
    int rounds = 0; // in which the role had its turn

    // Adds a line for the current round.
    void Tell(const std::string& line, FightLog::Blow blow);
    // Adds the line that sums the attack up.
    void Summarize(double counted, const Foe& boss, bool kill);
};

// Plain blows in turn, until one side falls, or the rounds run out and the boss says `taunt`.
Assault TradeBlows(const Player& role, const Foe& boss, const std::function<double()>& blow, const std::string& taunt);
