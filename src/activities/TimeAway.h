#pragma once

class Player;

// What a role earns while its player is away, for one day at most.
struct TimeAway {
    float exp, energy;
};
TimeAway EarnedAway(const Player& role, double seconds);
