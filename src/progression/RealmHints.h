#pragma once
#include "progression/RealmTrials.h"

namespace realms {

// Where to get it, in the words on the buttons. It fits on one line of a page.
std::string_view HintFor(const Need& need);
// Those for what the next breakthrough still lacks, in the order of its needs; none is said twice.
std::vector<std::string_view> Hints(const Player& role);

}
