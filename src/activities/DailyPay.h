#pragma once
#include "activities/Payout.h"

class Player;

// What a sign-in pays, each part added to the day's payout. `days` is the role's count of sign-ins with this one,
// `before` without it; `times` is the multiplier of holiday and VIP level.

void AddDayOfCycle(Payout& pay, int before, int times);
void AddVipGoods(Payout& pay, const Player& role, int times);
// The gold month card and the diamond one. They count sign-ins: a day that is missed costs none of theirs.
void WaitCardA(Payout& pay, Player& role, int times);
void WaitCardB(Payout& pay, Player& role, int times);
void AddScoreCards(Payout& pay, Player& role, int before);
// For the hall of fame, great patrons and members.
void AddSeventhDayGifts(Payout& pay, const Player& role, int days);
void AddFragments(Payout& pay, const Player& role);
// By the places that the role last knew of.
void AddRankRewards(Payout& pay, const Player& role);
// Returns what it is, in words.
std::string AddWelfare(Payout& pay, Player& role, int days);
void AddEssences(Payout& pay, const Player& role, int days);

// The welfare by itself. Only a new role has one waiting: later ones come with the sign-in.
void DayGift(Player& role);
