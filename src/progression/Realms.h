#pragma once
#include "progression/RealmTrials.h"
#include <optional>

// A role's level stops at the cap of its stage (`rb`). To go on it breaks through into the next realm.
namespace realms {

// The realm of a stage: 炼气 at first, then 筑基 and so on.
std::string_view NameOf(int stage);
constexpr int LastStage = 23;
// The stage whose last level this is; none for a level in between.
std::optional<int> StageEndingAt(int level);

// Old saves may hold a role of level 299 that is still at stage 7.
void MendStage(Player& role);
// Whether there is a realm above the role's that can be reached at all, and whether the role stands at its door.
bool HasNext(const Player& role);
bool AtTheDoor(const Player& role);

// All that the next breakthrough asks for besides the level: trials, kills and materials.
std::vector<Need> Needs(const Player& role);
// The pill that would be eaten in place of all that; none without one. A lock keeps one for its own breakthrough.
std::shared_ptr<Item> PillOf(const Player& role);

// Breaks through, or says what is missing. The caller saves.
bool Transfer(Player& role);

}
