#pragma once
#include "engine/DateTime.h"
#include "model/Rewards.h"
#include <span>

class MMOrpg;
class Player;

// The rules of the monthly recharge activity. Its counters begin anew with Player::ResetAct.

// Of that month's season.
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

// What it promises, in words and as goods, is less than its product brings.
struct MoneyPack {
    const char* product;
    std::string promise;
    Rewards goods;
};
std::span<const MoneyPack> FirstPacks();
std::span<const MoneyPack> AdvancedPacks();
// Why a role that has bought a pack so often isn't offered it; "" when it is.
std::string PackRefusal(const Player& role, int bought);

// ---- packs for ingots, each once a month

struct IngotPack {
    int price;
    const char* priceInWords;
    int MMOrpg::*bought;
    int food, shards, rare; // of each food; of each of the two rare materials
};
std::span<const IngotPack> IngotPacks();
Rewards RewardsOf(const IngotPack& pack);
std::string ContentsOf(const IngotPack& pack);
bool IsSoldOut(const Player& role, const IngotPack& pack);
void YBBuyACT(Player& role, const IngotPack& pack); // buys it

inline constexpr auto SoldOut = "限购中，可购买次数已经用完";
