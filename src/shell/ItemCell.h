#pragma once
#include <string>

class Object;

// What a cell shows of a thing, whoever owns it and whatever its record is.
struct CellLook {
    std::string mark;        // its brush character
    std::string name = {};   // with its colour
    std::string count = {};  // at the lower right
    std::string corner = {}; // at the upper left
    int quality = 0;         // 1 to 20 colour the edge
};

// The cell has a text for each, as far as it wants them: "Mark", "Name", "Count", and "Upgrade" for the corner.
void DrawCell(Object& cell, const CellLook& look);
// The place of a thing that isn't there.
void DrawEmptyCell(Object& cell, const std::string& mark);
