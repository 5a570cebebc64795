#pragma once
#include <string>

class Item;

// The numbers of the portraits.
inline constexpr int FirstMan = 100, FirstWoman = 200;
// Where the sprite of a portrait lies.
std::string PortraitPath(int iconpath);
// The same for a number that another player's game has sent, and ours may not know.
std::string OthersPortrait(int iconpath);
// That of the portrait which an item gives; "" when it gives none, or nobody knows which.
std::string PortraitPath(const Item& item);
