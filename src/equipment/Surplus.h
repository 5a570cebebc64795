#pragma once
#include "equipment/Price.h"

class Player;

// The exchanges of the city's forge, which turn surplus goods into scarce ones. Each trades, tells the result and
// saves, or returns false after telling the player why not. They also take locked stacks.

// Whether all nine hearts are at their highest level, which the late conversions require.
bool HasFullHearts(const Player& role);

// The recycling of nine materials, down to one of each, for an ingot apiece. Every fifth sign-in allows it again.
bool IsMaterialRecyclingOpen();
Price RecycledMaterials(); // the whole stacks; 0 of what the bag lacks
double RecyclingIngots();
bool RecycleMaterials();

// The exchange of all ingot notes for 极冰石胆.
inline constexpr double LeastNotesValue = 1e9;
double NotesValue();
bool ConvertNotes();

// Redistributes the total value of both stones at five 玄星石 to one 极冰石胆.
bool ResplitStones();

// The exchange of 玄星石 for 极冰石胆 in lots: a single one, or the whole stack, whose remainder is lost.
inline constexpr double StarStonesPerLot = 27'333, IceStonesPerLot = 10'833;
bool ConvertOneLot();
bool ConvertAllLots();

// The exchange of gem points for 星河紫砂.
inline constexpr double SandPoints = 100'000'000;
bool BuySand();

// The exchange of 神级宝石精华 for a 力量宝石 of level 13, 14 or 15.
const Item& StrengthGem(int level);
Price StrengthGemPrice(int level);
bool BuyStrengthGem(int level);
