#pragma once
#include "equipment/Price.h"

// The merchant sells gems for as many gem points as recycling them brings, but those above level 13 for five gems of
// the level below. From level 13 on they also cost 星河紫砂, and come one at a time.

inline constexpr int FirstMerchantLevel = 6, LastMerchantLevel = 15;

// How many gems of that level the merchant sells at once to a player who wants `wanted`.
int GemsAtOnce(int level, int wanted);
// The gem's entry in the merchant's list, such as "兑换六级体力宝石*1需要2.0万积分".
std::string MerchantEntry(const Item& gem, int count);
// Everything that the gems cost, with what the role has of it, such as "宝石积分:50000/19898".
std::string MerchantTerms(const Item& gem, int count);

// Names the price of the gems, and asks whether to buy them.
void AskForGems(const Item& gem, int count);
// Buys the gems and saves. If refused, tells the player why and returns false.
bool BuyGems(const Item& gem, int count);

// Makes a gem of the next level out of every five of a stack, for a charm each, in all stacks up to that level.
void ComposeGems(int level);
