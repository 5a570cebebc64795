#pragma once
#include "equipment/Price.h"

// The merchant sells gems for what recycling them pays. The highest take 星河紫砂 too and come one at a time.

inline constexpr int FirstMerchantLevel = 6, LastMerchantLevel = 15;

// How many of that level he sells to who asks for so many.
int GemsAtOnce(int level, int wanted);
// "兑换六级体力宝石*1需要1.9万积分"
std::string MerchantEntry(const Item& gem, int count);
// "1.9万积分", with all that is taken besides, and what the role has of it.
std::string MerchantTerms(const Item& gem, int count);

// Names the price and asks.
void AskForGems(const Item& gem, int count);
// Trades and saves. False when it was refused; the player knows why.
bool BuyGems(const Item& gem, int count);

// Makes a gem of the next level out of every five of a stack, for a charm each, in all stacks up to that level.
void ComposeGems(int level);
