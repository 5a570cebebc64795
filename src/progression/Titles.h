#pragma once
#include "model/Player.h"

// The titles a role can choose from, with their colours: the plain one, its entries in the hall of fame, those it owns.
// The role's `title` is a place in this list. Takes what it owns twice out of its `titles`.
std::vector<std::string> ListTitles(Player& role, std::string_view hallOfFame);
