#pragma once
#include "equipment/WornPieces.h"
#include <functional>

class Object;

// A line of worn-rows.xml, for one of the eight main slots.
struct WornRow {
    Piece piece; // whose cell it shows; without one the line is hidden
    std::string text = {}, note = {};
    std::function<void()> press = {};     // without it the line can't be pressed
    std::function<void()> decompose = {}; // the action of the line's own button, which is hidden without it
};

void ShowWornRows(Object& list, const std::function<WornRow(int slot)>& rowOf);
