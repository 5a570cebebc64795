#pragma once
#include "shell/ItemCell.h"

class Equipment;
class Item;

// How the role's things look in a cell.
CellLook LookOf(const Item& stack);
CellLook LookOf(const Equipment& piece);

template <class Thing>
void ShowInSlot(Object& slot, const Thing& thing) {
    DrawCell(slot, LookOf(thing));
}
// The place of a piece that isn't there.
void ShowEmptySlot(Object& slot, int madeType);

// The character it is known by.
std::string MarkOf(const Item& item);
