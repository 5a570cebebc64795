#pragma once
#include "model/Enums.h"
#include <string>

class Equipment;
class Item;

// What the detail panel says, line by line.
std::string TextOf(const Item& item);

// A piece tells of the gems in its slot unless it lies in the bag or is only a preview.
enum class PieceView { Normal, Compared, Preview };
std::string TextOf(Equipment& piece, ItemState state, PieceView view = PieceView::Normal);
