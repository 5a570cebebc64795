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
// Shows the empty place for a piece of that type.
void ShowEmptySlot(Object& slot, int madeType);

// The character that stands for the item in a cell.
std::string MarkOf(const Item& item);
