#pragma once
#include "model/Player.h"

// Heart methods rise level by level, for experience and gold or for a scroll. Their skills rise with them.
namespace hearts {

inline constexpr int HighestThrowSkillLevel = 19; // 乾坤一掷 takes 5% of the enemy's defence a level

struct Cost {
    float exp = 0, gold = 0;
};
// The cost of the heart's next level; none when the level table ends before it.
std::optional<Cost> GetHeartExp(const Heart& heart);

// The cost of the heart's next `levels` levels together, as far as it can rise.
Cost CostOfLevels(Heart heart, int levels);

// How many scrolls (心法直升卷) the role can use. They are used before experience and gold.
double CountScrolls(const Player& role);
// Whether paying that cost would also raise the role's own level, since the experience left over is enough for the next
// one and is spent on it.
bool PayingRaisesRole(const Player& role, Cost cost);
// Why the heart can't rise by one level as things stand; "" when it can.
std::string Refusal(const Player& role, const Heart& heart);
// Whether a press would raise the heart. Beyond what Refusal checks, high levels of 阴阳 require a certain role level.
bool CanRaise(const Player& role, const Heart& heart);
// Raises the heart by one level. Returns false, after telling the player, when that is refused. The caller must save
// and recalculate the role's values.
bool RaiseByOne(Player& role, Heart& heart);

// The player's press: raises the heart by that many levels, or as many as he can pay for, tells him and saves once.
void Raise(Player& role, Heart& heart, int levels);

float TotalLevel(const Player& role);

}
