#pragma once
#include "shop/RewardCards.h"
#include <span>

class Player;

// What the festival pays for 威力值, which strikes at the guild's boss earn.
struct PowerStep {
    int power;
    Rewards rewards; // none for a step that has expired
};

// The steps for the day's 威力值. A role may claim one of them between two sign-ins.
std::span<const PowerStep> DailyPowerSteps();
CardState DailyCardState(const Player& role, const PowerStep& step);
void RegisterGangActive_Day(Player& role, const PowerStep& step); // claims it, or says why not

// The steps for the month's 威力值. A role may claim each of them only once, not once a month.
std::span<const PowerStep> MonthlyPowerSteps();
CardState MonthlyCardState(const Player& role, const PowerStep& step);
void RegisterGangActive_LongDay(Player& role, const PowerStep& step);
