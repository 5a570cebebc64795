#pragma once
#include "engine/Record.h"

// The role's own record of the faction contest.
class FengYunLocalPlayer {
    RECORD(FengYunLocalPlayer)
    FIELD(int, mvp);
    FIELD(int, score);
    FIELD(std::string, getReward);
    FIELD(int, sign, 1); // the camp of the last sign-up
    FIELD(std::vector<int>, list);
    FIELD(std::vector<std::string>, join);
};
