#pragma once
#include "model/Player.h"

// Lists the titles a role can choose from, with their colours: the plain one, its entries in the hall of fame, those it
// owns. The role's `title` is a place in this list. Also removes duplicates from the role's `titles`.
std::vector<std::string> ListTitles(Player& role, std::string_view hallOfFame);
