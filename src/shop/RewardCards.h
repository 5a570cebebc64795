#pragma once
#include "model/Rewards.h"

class Object;

// Fills a grid with a tile, a name and a count for each. Three columns fit a card.
void ShowRewards(Object& grid, const Rewards& rewards);

// What a press on a card of reward-card.xml would bring about.
enum class Offer { Open, Locked, Taken };
// `state` stands at its upper right: "领取", "49/50", "已领取", a price.
void ShowRewardCard(Object& card, const std::string& title, const Rewards& rewards, Offer offer,
                    const std::string& state);
