#pragma once
#include "model/Player.h"

namespace realms {

// Something a role must have reached, beside what it has.
struct Need {
    std::string name;
    double owned, needed;

    bool Met() const { return owned >= needed; }
};

// What the role's stage asks of it beyond the price of the next realm: hearts, pieces, power.
std::vector<Need> Trials(const Player& role);
// Says what is missing when the role fails one.
bool PassesTrials(const Player& role);

}
