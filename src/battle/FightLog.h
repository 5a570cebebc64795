#pragma once
#include <string>
#include <vector>

// What a fight tells of itself. Every kind of fight leaves one, and one view replays them all.
struct FightLog {
    std::vector<std::string> log;
    // The life of the one who was struck. Entry i belongs to line i + 1: the odd lines are the role's blows, the even
    // ones the enemy's. The opening line and the closing ones have none.
    std::vector<double> logvalue;
    bool thiswin = false;
};
