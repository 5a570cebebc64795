#pragma once
#include "engine/Record.h"

// The pet kennel. Saves hold its 72 places as p1 to p72 and pl1 to pl72.
class Kennel1 {
    RECORD(Kennel1)

    using Places = std::array<int, 72>;
    static constexpr Places Filled(int value) {
        Places places;
        places.fill(value);
        return places;
    }

    FIELD(int, curP, 1);                    // the commander's number
    FIELD(int, sgl);                        // the food that body refining can spend, as last counted
    FIELD(int, gl);                         // food
    NUMBERED_FIELD(Places, p) = Filled(-1); // copies beyond the first; -1 for a pet never drawn
    NUMBERED_FIELD(Places, pl) = Filled(0); // levels

    // Pets are numbered from 1.
    int& Copies(int pet) { return p.at(pet - 1); }
    int Copies(int pet) const { return p.at(pet - 1); }
    int& Level(int pet) { return pl.at(pet - 1); }
    int Level(int pet) const { return pl.at(pet - 1); }
};
