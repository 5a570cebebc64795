#pragma once
#include "progression/RealmTrials.h"

namespace realms {

// Where to get what the next breakthrough still lacks, in the order of its needs and in the words on the buttons.
// Each fits on one line of a page, and none is said twice.
std::vector<std::string_view> Hints(const Player& role);

}
