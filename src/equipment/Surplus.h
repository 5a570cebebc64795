#pragma once
#include "equipment/Price.h"

class Player;

// The city's forge turns what is left over into what is short. Each of these trades, tells the result and saves; false
// when it was refused, and the player knows why. None of them spares a locked stack.

// All nine hearts are at their top; the late conversions wait for that.
bool HasFullHearts(const Player& role);

// Nine materials, down to one of each, for an ingot apiece. Every fifth sign-in allows it again.
bool MaterialRecyclingOpen();
Price RecycledMaterials(); // the whole stacks; 0 of what the bag lacks
double RecyclingIngots();
bool RecycleMaterials();

// All ingot notes for 极冰石胆.
inline constexpr double LeastNotesValue = 1e9;
double NotesValue();
bool ConvertNotes();

// Shares the worth of both stones out anew, five 玄星石 to one 极冰石胆.
bool ResplitStones();

// 玄星石 for 极冰石胆 by the lot: one lot, or the whole stack for its whole lots.
inline constexpr double StarStonesALot = 27'333, IceStonesALot = 10'833;
bool ConvertOneLot();
bool ConvertAllLots();

// Gem points for 星河紫砂.
inline constexpr double SandPoints = 100'000'000;
bool BuySand();

// 神级宝石精华 for a 力量宝石 of level 13, 14 or 15.
const Item& StrengthGem(int level);
Price StrengthGemPrice(int level);
bool BuyStrengthGem(int level);
