#pragma once
#include <string>

class Equipment;
class Item;
class Object;

// The picture of a thing: its brush character, its name, and the edge of its quality. The slot has a text for each:
// "Mark", "Name", "Count" and "Upgrade", as far as it wants them.
void ShowInSlot(Object& slot, const Item& stack);
void ShowInSlot(Object& slot, const Equipment& piece);
// The place of a piece that isn't there.
void ShowEmptySlot(Object& slot, int madeType);

// The character it is known by.
std::string MarkOf(const Item& item);
