#pragma once
#include "model/Item.h"
#include <memory>
#include <vector>

class Player;

// The attack stones and the spars come in five elements, and one can be turned into another.

enum class Element { Metal, Wood, Water, Fire, Earth };
inline constexpr int ElementCount = 5;
inline constexpr auto ElementCharm = "属性转换符";

// The catalogue's gem of the same level and family in that element, or none.
const Item* TwinOf(const Item& gem, Element element);
// The locked element gems of the bag, the highest first.
std::vector<std::shared_ptr<Item>> ConvertibleGems();
// Turns one gem of the bag into that element, for a charm. If refused, tells the player why and returns false.
bool ConvertGem(const Item& gem, Element element);
// Turns the gems in the holes into the element of the role's sect, free of charge. The beggars have no element.
void ConvertInlaidGems(Player& role);
// Whether ConvertInlaidGems would change any gem.
bool HasForeignGems(const Player& role);
