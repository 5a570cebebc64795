#pragma once
#include "battle/FightLog.h"
#include "partner/PartnerTables.h"

class PlayerCopy;

namespace partner {

// A fight of the partner, decided and paid before anything of it is told.
struct Bout {
    Monster2 monster;
    FightLog fight;
    std::vector<std::string> after = {}; // lines of the log after the blows
    std::string drop = {};               // also for the partner's own log
    std::string news = {};               // what has been reached
};

enum class Stakes { CanLose, CannotLose };

// Blow for blow, without dice. It ends after a hundred rounds at the latest, lost unless the partner can't lose.
Bout Fight(PlayerCopy& pc, const Monster2& monster, Stakes stakes);

}
