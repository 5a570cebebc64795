#pragma once
#include "model/Currency.h"
#include <span>
#include <string_view>

class Item;
class Player;

// All that the market which takes that currency ever sells, in the order of its shelf. Ingots have no such list.
std::span<const std::string_view> MarketGoods(Currency currency);
// What an item's price counts.
Currency PricedIn(std::string_view item);
// Of one. A few get dearer with each purchase.
double PriceOf(const Player& role, const Item& good);
