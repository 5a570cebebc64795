#pragma once
#include "model/Currency.h"
#include <span>
#include <string_view>

class Item;
class Player;

// All goods that a currency's market ever sells, in the order of its shelf; empty for ingots, which have no such list.
std::span<const std::string_view> MarketGoods(Currency currency);
// The currency of an item's price.
Currency PricedIn(std::string_view item);
// The price of one piece of a good. A few goods get dearer with each purchase.
double PriceOf(const Player& role, const Item& good);
