#pragma once
#include "game_server/Database.h"
#include <set>

// A newcomer with the number of a lost account would get what is left of its player: his save, his rank, his place in
// the guild. So an account that nobody can log in to takes each of these numbers. Returns them, with those that only
// his belongings still name.
std::set<std::int64_t> ReserveAccounts(Database& database, std::set<std::int64_t> lost);
