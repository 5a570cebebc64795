#pragma once
#include "model/Trade.h"
#include <string>
#include <string_view>
#include <vector>

// An item, by its name, and how many of it.
struct Reward {
    std::string name;
    int count;
};
using Rewards = std::vector<Reward>;

// Adds a number of an item to the rewards. An item that is new there goes to the end, unless the count is 0.
void AddTo(Rewards& rewards, std::string_view name, int count);
// The places that the rewards would take in the bag: one for each item that has no stack there.
int PlacesFor(const Player& role, const Rewards& rewards);

// A trade that gives all the rewards; a price can be added to it.
Trade GiftOf(const Rewards& rewards);
// The rewards as text, "龙鳞*5 面包*20", with the names in their colours.
std::string RewardsText(const Rewards& rewards, std::string_view between = " ");
