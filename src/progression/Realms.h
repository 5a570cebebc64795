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

// Moves a role to stage 8 if it has level 299 but is still at stage 7, as in old saves.
void MendStage(Player& role);
// Whether there is a realm above the role's that can be reached at all.
bool HasNext(const Player& role);
// Whether the role has the level from which only a breakthrough leads on.
bool IsAtTheDoor(const Player& role);

// All that the next breakthrough asks for besides the level: trials, kills and materials.
std::vector<Need> Needs(const Player& role);
// The pill that would be eaten instead of meeting those needs; null without one. A locked pill is kept for the
// breakthrough that it is made for.
std::shared_ptr<Item> PillOf(const Player& role);

// Breaks through into the next realm. Returns false, after telling the player what is missing, when the role can't. The
// caller saves.
bool Transfer(Player& role);

}
