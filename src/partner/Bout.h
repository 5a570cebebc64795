#pragma once
#include "battle/FightLog.h"
#include "partner/PartnerTables.h"

class PlayerCopy;

namespace partner {

// A fight of the partner, decided and paid out before any of it is shown.
struct Bout {
    Monster2 monster;
    FightLog fight;
    std::vector<std::string> after = {}; // log lines that follow the blows
    std::string drop = {};               // the line about a dropped piece, also for the partner's own log
    std::string news = {};               // what the player is told after beating a copy, a boss or a tower floor
};

enum class Stakes { CanLose, CannotLose };

// Fights the monster, with no randomness. After a hundred rounds without a winner the partner loses, or wins if it
// can't lose.
Bout Fight(PlayerCopy& pc, const Monster2& monster, Stakes stakes);

}
