#pragma once
#include "model/Trade.h"
#include <string>
#include <string_view>
#include <vector>

// So many of an item, by its name.
struct Reward {
    std::string name;
    int count;
};
using Rewards = std::vector<Reward>;

// Adds to the count of its kind, or puts a new kind at the end; a count of 0 makes no new kind.
void AddTo(Rewards& rewards, std::string_view name, int count);
// The places they would take in the bag: one for each kind that has no stack there.
int PlacesFor(const Player& role, const Rewards& rewards);

// A trade that gives them all; a price can be added to it.
Trade GiftOf(const Rewards& rewards);
// "龙鳞*5 面包*20" with the names in their colours.
std::string Listed(const Rewards& rewards, std::string_view between = " ");
