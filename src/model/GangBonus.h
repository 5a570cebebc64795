#pragma once
#include "model/GangBuild.h"

// What a guild gives to one of its members.
struct GangBonus {
    std::string gangNickname;
    GangBuild gangBuild;
    bool master = false;
    float post = 1; // factor of the other posts, 1.01 to 1.08
    int copyLV = 1; // the level of its boss
};
