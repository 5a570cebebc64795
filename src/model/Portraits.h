#pragma once
#include <string>

class Item;

// The first numbers of the men's and of the women's portraits.
inline constexpr int FirstMan = 100, FirstWoman = 200;
// The path of a portrait's sprite.
std::string PortraitPath(int iconpath);
// The path of the sprite for a number that another player's game has sent; a default one when this game doesn't know
// the number.
std::string OthersPortrait(int iconpath);
// The path of the portrait that an item gives; "" when it gives none, or an unknown one.
std::string PortraitPath(const Item& item);
