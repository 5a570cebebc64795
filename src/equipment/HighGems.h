#pragma once
#include "equipment/Price.h"

// The city's forge makes the gems of levels 13 to 20 out of essences, one at a time and of any kind.

inline constexpr int FirstHighGem = 13, LastHighGem = 20;

// The role level from which gems of that level are made.
int RoleLevelForGem(int level);
// Of the one level that takes gem points it names them in full, though the bag's gems may stand in for them.
Price HighGemPrice(const Item& gem);
// What any kind of that level takes, and what the role has of it.
std::string HighGemTerms(int level);

// Names the price and asks.
void AskForHighGem(const Item& gem);
// Trades and saves. False when it was refused; the player knows why.
bool MakeHighGem(const Item& gem);
