#pragma once
#include "model/Player.h"

// Heart methods rise level by level, for experience and gold or for a scroll. Their skills rise with them.
namespace hearts {

inline constexpr int HighestThrow = 19; // 乾坤一掷 takes 5% of the enemy's defence a level

struct Cost {
    float exp = 0, gold = 0;
};
// Of the next level; none when the level table ends before it.
std::optional<Cost> GetHeartExp(const Heart& heart);

// Of so many next levels together, as far as the heart can rise.
Cost CostOfLevels(Heart heart, int levels);

// How many scrolls (心法直升卷) would be used before experience and gold are.
double Scrolls(const Player& role);
// A payment of experience also brings the role the level that what is left is enough for, and takes that level's price.
bool LiftsRole(const Player& role, Cost cost);
// Why the heart can't rise by one level as things stand; "" when it can.
std::string Refusal(const Player& role, const Heart& heart);
// Whether a press would raise it: the high levels of 阴阳 also wait for the role's.
bool CanRaise(const Player& role, const Heart& heart);
// One level. False, after a tip, when it is refused. Neither saves nor works the role's values out.
bool RaiseByOne(Player& role, Heart& heart);

// The player's order: so many levels, or as many as can be paid. Says what came of it, and saves once.
void Raise(Player& role, Heart& heart, int levels);

float TotalLevel(const Player& role);

}
