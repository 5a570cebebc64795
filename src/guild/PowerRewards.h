#pragma once
#include "shop/RewardCards.h"
#include <span>

class Player;

// What the festival pays for 威力值, which strikes at the guild's boss earn.
struct PowerStep {
    int power;
    Rewards rewards; // none for a step that has expired
};

// One of them between two sign-ins.
std::span<const PowerStep> DailyPowerSteps();
Offer DailyOffer(const Player& role, const PowerStep& step);
void RegisterGangActive_Day(Player& role, const PowerStep& step); // claims it, or says why not

// Each of them once, by the month's 威力值.
std::span<const PowerStep> LongPowerSteps();
Offer LongOffer(const Player& role, const PowerStep& step);
void RegisterGangActive_LongDay(Player& role, const PowerStep& step);
