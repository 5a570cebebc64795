#pragma once
#include "model/Currency.h"
#include <string>
#include <string_view>
#include <vector>

class Item;
class Player;

// The shop's tabs. Up to Other they are the catalogue's own (bigtype) and take ingots; the last two are lists of names.
enum class ShopTab { Prop = 2, Gemstone, Pet, Material, Book, Other, CityShop, GodShop };

struct Shelf {
    int kind; // the madeType of its goods
    const char* label;
    const char* advice = "到别的货架看看吧"; // while it is empty
};
std::vector<Shelf> ShelvesOf(ShopTab tab, int vip, bool male);

// The catalogue's own records, as they stand in the shop.
std::vector<const Item*> GoodsOf(const Player& role, ShopTab tab);
std::vector<const Item*> GoodsOnShelf(int kind);

Currency CurrencyOf(ShopTab tab);

// Why the role has no use for so many more of an item, or "". Some are worth only so much in a role's whole life.
std::string SurplusRefusal(const Player& role, std::string_view item, int count);
// Buys so many and saves. False when nothing was bought; the player knows why.
bool BuyItem(Player& role, const Item& good, ShopTab tab, int quantity);
