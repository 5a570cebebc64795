#pragma once
#include "model/Rewards.h"
#include <optional>
#include <string>

class Player;

// ---- score and level

// The score of the next level; none at the highest.
std::optional<double> NextVipScore(const Player& role);
// "VIP:2(4000/5000)[签到获得]0"
std::string GetVIPInfo(const Player& role);
// What the next level still costs, in words.
std::string NextVipText(const Player& role);
// The score that this many sign-ins are said to have brought.
int SignVIPScore(int days);

// ---- gifts: one for each page, and all of them again in each further round that the score reaches

inline constexpr int LastGiftPage = 12;          // page 0 is the pack of the first recharge
inline constexpr double EndOfGifts = 40'000'000; // score; from there on there are none

// What a page's gift brings on top of its pack.
Rewards VipExtras(int page);
bool HasVipGift(const Player& role, int page);
// Unclaimed gifts, counting all that can still be reached before the gifts end.
int UntakenGifts(const Player& role);
// What a page says when the gifts have ended before all of its own were claimed; "" otherwise.
std::string MissedGift(const Player& role, int page);
void GetGift(Player& role, int page);
// Marks a gift of each page as claimed without giving it, where the score from purchases has unlocked one.
void ClearVIP(Player& role);

// Claims the next extra reward: there is one for each five million of score, from `ori` millions on. False when there
// was none to claim.
bool MV(Player& role, int ori);

// ---- the paid membership, tiers 1 to 5

struct Membership {
    const char *name, *colour;
    int yuan;
    int spiritStones, magicCoins; // at each sign-in
};
inline constexpr int HighestTier = 5;
const Membership& MembershipOf(int tier);

// Pays a member's daily reward. It doesn't save.
void VIPGift(Player& role);
