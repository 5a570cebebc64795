#pragma once
#include "model/Equipment.h"
#include "model/Item.h"
#include <memory>
#include <vector>

// Gems go from the bag into the holes of a slot, and back. Each change counts at once and is saved. If one returns
// false, nothing has changed and the player knows why.

// Why no gems can be set into this piece, or "".
std::string InlayRefusal(const Equipment& piece);
bool HasFreeHole(int slot);
// The bag's stacks of gems whose kind the slot still takes, the highest first.
std::vector<std::shared_ptr<Item>> GemsThatFit(int slot);

// Sets a gem of the bag into the slot's first empty hole.
bool InlayGem(int slot, const Item& gem);
bool TakeOutGem(int slot, int hole);
bool TakeOutGems(int slot);
bool TakeOutAllGems();
