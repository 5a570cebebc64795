#pragma once
#include "engine/DateTime.h"
#include "model/Rewards.h"
#include <span>

class MMOrpg;
class Player;

// The rules of the monthly recharge activity. Its counters begin anew with Player::ResetAct.

// When the activity of the month of `now` ends.
DateTime SeasonEnd(DateTime now);

// ---- rewards for the month's total

struct Milestone {
    int yuan;
    int MMOrpg::*claimed;
    Rewards rewards;
};
std::span<const Milestone> Milestones();
void RegisterRecharge(Player& role, const Milestone& milestone); // claims it

// ---- packs for money, each once a month

// `promise` and `goods` are what the page shows; the product brings more.
struct MoneyPack {
    const char* product;
    std::string promise;
    Rewards goods;
};
std::span<const MoneyPack> FirstPacks();
std::span<const MoneyPack> AdvancedPacks();
// Why a pack isn't offered to a role that has bought it that often; "" when it is.
std::string PackRefusal(const Player& role, int bought);

// ---- packs for ingots, each once a month

struct IngotPack {
    int price;
    const char* priceInWords;
    int MMOrpg::*bought;
    int food, shards, rare; // how many of each food, how many shards, and how many of each of the two rare materials
};
std::span<const IngotPack> IngotPacks();
Rewards RewardsOf(const IngotPack& pack);
std::string ContentsOf(const IngotPack& pack);
bool IsSoldOut(const Player& role, const IngotPack& pack);
void YBBuyACT(Player& role, const IngotPack& pack); // buys it

inline constexpr auto SoldOut = "限购中，可购买次数已经用完";
