#pragma once
#include "engine/Record.h"

// A board of the flipping puzzle.
class ChessScore {
    RECORD(ChessScore)
    FIELD(std::vector<int>, list); // row by row: 1 white, 0 black
};
