#pragma once
#include "guild/Gang.h"
#include <span>

// One of the ten goods of the guild's shop.
struct GangGood {
    std::size_t index; // in the role's `buylog`
    std::string_view item;
    int limitCount, price;
    int pack = 1; // pieces that are sold as one unit

    std::string Label() const; // in its quality's colour
};
std::span<const GangGood> GangGoods();

// The discount of the shop after a boss of that level. The prices fall by 0.8 at most, the limits rise with all of it.
float BossDiscount(int level);
// The limits rise by this many times the discount.
inline constexpr float LimitRisePerDiscount = 5.7f;

// The terms of the shop in a guild. It sells for the role's own contribution, and writes nothing to the guild.
class ShopTerms {
public:
    explicit ShopTerms(const Gang& gang);

    float moreCount; // factor of the limits
    float fa;        // factor of the prices

    // The share of the limits that the role may use. From the level LevelMark on, many rounds raise it above 1.
    float Share(const Player& role) const;
    int LevelMark() const;
    int Left(const GangGood& good, const Player& role) const;
    float Price(const GangGood& good, int quantity) const;

    // The quantity 0 buys all that is left. Tells the player what came of it.
    bool Buy(const GangGood& good, int quantity, Player& role) const;

private:
    int guildLevel;
};

// Begins the limits anew. That happens when a boss's reward is claimed, not by the calendar.
void ResetShopBuy(Player& role);

// Why the shop stays closed to a role that hoards its goods, or "".
std::string HoardingRefusal(const Player& role);
