#pragma once
#include "engine/Record.h"

// The pet kennel: 72 places, written as p1 to p72 and pl1 to pl72.
class Kennel1 {
    RECORD(Kennel1)

    using Places = std::array<int, 72>;
    static constexpr Places Filled(int value) {
        Places places;
        places.fill(value);
        return places;
    }

    FIELD(int, curP, 1);
    FIELD(int, sgl);
    FIELD(int, gl);
    NUMBERED_FIELD(Places, p) = Filled(-1); // who lives there, -1 for nobody
    NUMBERED_FIELD(Places, pl) = Filled(0); // the place's level
};
