#pragma once
#include <string>
#include <vector>

enum class Fighter { Role, Enemy };

// The record of a fight. Every kind of fight against a monster makes one, and one view replays them all.
struct FightLog {
    // A blow, which is shown together with its line of the log.
    struct Blow {
        enum Kind { Hit, Crit, Miss };

        Fighter struck = Fighter::Enemy;
        double life = 0; // what the struck fighter has left; below 1 after the last blow, he falls
        double damage = 0;
        Kind kind = Hit;
        std::size_t line = 0; // its index in `log`, set by Tell
    };

    std::vector<std::string> log;
    std::vector<Blow> logvalue; // the blows in the order of their lines; opening and closing lines have none
    bool thiswin = false;

    void Tell(std::string line, Blow blow) {
        blow.line = log.size();
        logvalue.push_back(blow);
        log.push_back(std::move(line));
    }
};
