#pragma once
#include "engine/Record.h"

// The commander pet, and the counters of the summons.
class PetInfo {
    RECORD(PetInfo)
    FIELD(int, petLV, 1);
    FIELD(float, petExp);
    FIELD(std::string, nick2, "利爪猫"); // only kept for older saves
    FIELD(int, kennel, 1);               // the number of the next draw
    FIELD(int, kc);                      // summons paid for
    FIELD(int, a1);                      // a1 to a4: summons of 10, 100, 1000 and 10000 draws
    FIELD(int, a2);
    FIELD(int, a3);
    FIELD(int, a4);
    FIELD(float, att); // the share that all pets add to attack and life
};
