#pragma once
#include "game_server/RecordRules.h"

// Returns `theirs` with the changes that lead from `base` to `mine`, or none when the two don't go together.
std::optional<Json> Merged(const RecordRules& rules, const Json& base, const Json& mine, const Json& theirs);
