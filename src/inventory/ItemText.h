#pragma once
#include "model/Enums.h"
#include <string>

class Equipment;
class Item;

// The catalogue's words on it, with their line breaks.
std::string IntroductionOf(const Item& item);

// What the detail panel says, line by line. `price` stands in place of the catalogue's.
std::string TextOf(const Item& item, const std::string& price = "");

// A piece tells of the gems in its slot unless it lies in the bag or is only a preview.
enum class PieceView { Normal, Compared, Preview };
std::string TextOf(Equipment& piece, ItemState state, PieceView view = PieceView::Normal);
