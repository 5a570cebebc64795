#pragma once
#include "model/Item.h"
#include <memory>
#include <vector>

class Player;

// The attack stones and the spars come in five elements, and one can be turned into another.

enum class Element { Metal, Wood, Water, Fire, Earth };
inline constexpr int Elements = 5;
inline constexpr auto ElementCharm = "属性转换符";

// The catalogue's gem of the same level and family in that element, or none.
const Item* TwinOf(const Item& gem, Element element);
// The locked element gems of the bag, the highest first.
std::vector<std::shared_ptr<Item>> ConvertibleGems();
// One gem of the bag, for a charm. False when it was refused; the player knows why.
bool ConvertGem(const Item& gem, Element element);
// The gems in the holes take the element of the role's sect, for nothing. The beggars have none of their own.
void ConvertInlaidGems(Player& role);
// Whether that would change any.
bool HasForeignGems(const Player& role);
