#pragma once
#include <string>

class Object;

// What a cell shows of a thing, whoever owns it and whatever its record is.
struct CellLook {
    std::string mark;        // the thing's brush character
    std::string name = {};   // with colour tags
    std::string count = {};  // in a corner at the right
    std::string corner = {}; // at the upper left
    int quality = 0;         // 1 to 20 colour the edge
};

// Fills a cell. It has a text for each part that it shows: "Mark", "Name", "Count", and "Upgrade" for the corner.
void DrawCell(Object& cell, const CellLook& look);
// Shows a cell as empty, marked with what belongs there.
void DrawEmptyCell(Object& cell, const std::string& mark);
