#pragma once
#include "model/Rewards.h"

class Object;

// Fills a grid with a tile, a name and a count for each reward. Three columns fit a card.
void ShowRewards(Object& grid, const Rewards& rewards);

// Whether what a card of reward-card.xml offers can be had now, not yet, or not any more.
enum class CardState { Open, Locked, Taken };
// `label` is shown at its upper right: "领取", "49/50", "已领取", a price.
void ShowRewardCard(Object& card, const std::string& title, const Rewards& rewards, CardState state,
                    const std::string& label);
