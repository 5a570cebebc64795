#pragma once
#include "game_server/Database.h"
#include <set>

// Gives the number of each lost account to one that nobody can log in to. A newcomer with that number would get what is
// left of its player: his save, his rank, his place in the guild. Returns all these numbers, including those found only
// in what such players left behind.
std::set<std::int64_t> ReserveAccounts(Database& database, std::set<std::int64_t> lost);
