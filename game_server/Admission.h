#pragma once
#include "game_server/RecordRules.h"

// Returns what the upload `sent`, which a game made from `base`, makes of the record. Members that no game writes, or
// that were left out, stay as they were. None when the upload contains a change that no game makes.
std::optional<Json> Admitted(const RecordRules& rules, const Json& base, const Json& sent, DateTime now);
