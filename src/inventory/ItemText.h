#pragma once
#include "model/Enums.h"
#include <string>

class Equipment;
class Item;

// The catalogue's description, with line breaks.
std::string IntroductionOf(const Item& item);

// What the detail panel says of an item, line by line. `price` replaces the catalogue's.
std::string TextOf(const Item& item, const std::string& price = "");

enum class PieceView { Normal, Compared, Preview };
// What the detail panel says of a piece. The gems in its slot are listed, too, unless it is in the bag or only a
// preview.
std::string TextOf(Equipment& piece, ItemState state, PieceView view = PieceView::Normal);
