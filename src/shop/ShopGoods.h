#pragma once
#include "model/Currency.h"
#include <string>
#include <string_view>
#include <vector>

class Item;
class Player;

// The shop's tabs. Up to Other they take ingots, and all but Pet show the catalogue's goods of their number (bigtype).
// The others are lists of names.
enum class ShopTab { Prop = 2, Gemstone, Pet, Material, Book, Other, CityShop, GodShop };

struct Shelf {
    int kind; // the madeType of its goods
    const char* label;
    const char* advice = "到别的货架看看吧"; // shown while the shelf is empty
};
std::vector<Shelf> ShelvesOf(ShopTab tab, int vip, bool male);

// The catalogue's own records, in the order in which the shop shows them.
std::vector<const Item*> GoodsOf(const Player& role, ShopTab tab);
std::vector<const Item*> GoodsOnShelf(int kind);

Currency CurrencyOf(ShopTab tab);

// Why the role has no use for that many more of an item, or "". Some have a limit for a role's whole life.
std::string SurplusRefusal(const Player& role, std::string_view item, int count);
// Buys `quantity` of a good, or one if it is only sold singly, and saves. False when nothing was bought; the player
// knows why. A discount here could make reselling pay: tables/CheckTrade.cpp knows only the tables' prices.
bool BuyItem(Player& role, const Item& good, ShopTab tab, int quantity);
