#pragma once
#include "model/GangBuild.h"

// What a guild gives to one of its members.
struct GangBonus {
    std::string gangNickname;
    GangBuild gangBuild;
    bool master = false;
    float post = 1; // the post's factor, 1 to 1.08; it doesn't count for the master
    int copyLV = 1; // the level of the guild's boss
};
