#pragma once
#include <string>
#include <vector>

enum class Fighter { Role, Enemy };

// What a fight tells of itself. Every kind of fight leaves one, and one view replays them all.
struct FightLog {
    // What is seen while a line is told.
    struct Blow {
        enum Kind { Hit, Crit, Miss };

        Fighter struck = Fighter::Enemy;
        double life = 0; // that is left to him; below 1 after the last blow, he falls
        double damage = 0;
        Kind kind = Hit;
        std::size_t line = 0; // set by Tell
    };

    std::vector<std::string> log;
    std::vector<Blow> logvalue; // in the order of their lines; opening and closing lines have none
    bool thiswin = false;

    void Tell(std::string line, Blow blow) {
        blow.line = log.size();
        logvalue.push_back(blow);
        log.push_back(std::move(line));
    }
};
