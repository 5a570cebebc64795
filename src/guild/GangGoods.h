#pragma once
#include "guild/Gang.h"
#include <span>

// One of the ten goods of the guild's shop.
struct GangGood {
    std::size_t index; // in the role's `buylog`
    std::string_view item;
    int limitCount, price;
    int pack = 1; // so many of the item are one unit

    std::string Label() const; // in its quality's colour
};
std::span<const GangGood> GangGoods();

// How much the shop gives way after a boss of that level.
float BossFavour(int level);
// The share by which that raises the limits.
inline constexpr float LimitsAFavour = 5.7f;

// What the shop grants in a guild. It sells for the role's own contribution, and writes nothing to the guild.
class ShopTerms {
public:
    explicit ShopTerms(const Gang& gang);

    float moreCount; // factor of the limits
    float fa;        // factor of the prices

    // The share of the limits that the role has earned, and from which level on its rounds count for that.
    float Share(const Player& role) const;
    int LevelMark() const;
    int Left(const GangGood& good, const Player& role) const;
    float Price(const GangGood& good, int quantity) const;

    // The quantity 0 buys all that is left. Tells the player what came of it.
    bool Buy(const GangGood& good, int quantity, Player& role) const;

private:
    int guildLevel;
};

// The limits begin anew when a boss's reward is claimed, not by the calendar.
void ResetShopBuy(Player& role);

// Why the shop stays closed to a role that hoards its goods, or "".
std::string Hoarded(const Player& role);
