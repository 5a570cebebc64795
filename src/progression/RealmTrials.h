#pragma once
#include "model/Player.h"

namespace realms {

// Something a role must have reached, and how far it has come.
struct Need {
    std::string name;
    double owned, needed;

    bool IsMet() const { return owned >= needed; }
};

// What the role's stage asks of it beyond the price of the next realm: hearts, pieces, power.
std::vector<Need> Trials(const Player& role);
// Whether the role passes all trials of its stage; if not, the player is told what is missing.
bool PassesTrials(const Player& role);

}
