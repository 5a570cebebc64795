#pragma once
#include "model/Equipment.h"
#include "model/Item.h"
#include <memory>
#include <vector>

// Gems go from the bag into the holes of a slot, and back. Each change counts at once and is saved. What answers false
// has changed nothing, and the player knows why.

// Why no gems can be set into this piece, or "".
std::string InlayRefusal(const Equipment& piece);
bool HasFreeHole(int slot);
// The stacks of the bag that the slot takes as its holes are now, the highest first.
std::vector<std::shared_ptr<Item>> GemsThatFit(int slot);

// Into the first empty hole.
bool InlayGem(int slot, const Item& gem);
bool TakeOutGem(int slot, int hole);
bool TakeOutGems(int slot);
bool TakeOutAllGems();
