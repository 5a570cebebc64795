#pragma once
#include "game_server/RecordRules.h"

// What counts of the record that a game made from `base` and that arrives now: the members that no game writes, and
// those it left out, are as they were. None when it has a change that no game makes.
std::optional<Json> Admitted(const RecordRules& rules, const Json& base, const Json& sent, DateTime now);
