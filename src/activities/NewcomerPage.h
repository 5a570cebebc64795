#pragma once
#include "activities/Claim.h"

// What newcomers' gifts depend on besides the role.
struct Newcomers {
    // A field of the notice: with "155" the materials of all levels are open, with "105" only those of level 105.
    std::string welfare;
    int area = 1, newestArea = 1;
};

// The page 拯救萌新: gifts that help a new role to catch up, each of them once in its life.
ClaimPage NewcomerPage(const Player& role, const Newcomers& server);
