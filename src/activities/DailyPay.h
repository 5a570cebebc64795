#pragma once
#include "activities/Payout.h"

class Player;

// What a sign-in pays: each of these functions adds a part to the day's payout. `days` is the number of the role's
// sign-ins including this one, `before` the number without it. Both count the role's creation as a sign-in. `times` is
// the multiplier for holidays and VIP level.

void AddCycleGoods(Payout& pay, int before, int times);
void AddVipGoods(Payout& pay, const Player& role, int times);
// Add what the gold month card (A) and the diamond one (B) pay. The cards count sign-ins, so a missed day uses up
// nothing.
void WaitCardA(Payout& pay, Player& role, int times);
void WaitCardB(Payout& pay, Player& role, int times);
void AddScoreCards(Payout& pay, Player& role, int before);
// Adds what the hall of fame, great patrons and members get at every seventh sign-in.
void AddSeventhDayGifts(Payout& pay, const Player& role, int days);
void AddFragments(Payout& pay, const Player& role);
// Adds the rewards for the role's places in the rankings, as it last read them.
void AddRankRewards(Payout& pay, const Player& role);
// Adds the daily welfare, and returns a text about it.
std::string AddWelfare(Payout& pay, Player& role, int days);
void AddEssences(Payout& pay, const Player& role, int days);

// Pays the daily welfare without a sign-in. Only a new role has one waiting: later ones come with the sign-in.
void DayGift(Player& role);
