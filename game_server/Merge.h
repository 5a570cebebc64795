#pragma once
#include "game_server/RecordRules.h"

// What counts of the record that a game made from `base`: the operators' members and those it left out are as they
// were. None when it loses most of a list.
std::optional<Json> Admitted(const RecordRules& rules, const Json& base, const Json& sent);

// `theirs` with the changes that lead from `base` to `mine`. None when the two don't go together.
std::optional<Json> Merged(const RecordRules& rules, const Json& base, const Json& mine, const Json& theirs);
