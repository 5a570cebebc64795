#pragma once
#include "equipment/Price.h"

// The city's forge makes the gems of levels 13 to 20 out of essences, one at a time and of any kind.

inline constexpr int FirstHighGem = 13, LastHighGem = 20;

// The role level from which gems of that level are made.
int RoleLevelForGem(int level);
// The price of a gem. At the one level that costs gem points, it contains all of them, though gems from the bag may be
// used instead.
Price HighGemPrice(const Item& gem);
// The price of any gem of that level, with what the role has of it.
std::string HighGemTerms(int level);

// Names the price of the gem, and asks whether to make it.
void AskForHighGem(const Item& gem);
// Makes the gem and saves. If refused, tells the player why and returns false.
bool MakeHighGem(const Item& gem);
