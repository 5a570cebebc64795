#pragma once
#include "activities/Claim.h"

// What the server says that matters to its newcomers.
struct Newcomers {
    // A field of the notice: with "155" the materials of all levels are open, with "105" those of that level alone.
    std::string welfare;
    int area = 1, newestArea = 1;
};

// 拯救萌新: what helps a new role to catch up, each once in its life.
ClaimPage NewcomerPage(const Player& role, const Newcomers& server);
