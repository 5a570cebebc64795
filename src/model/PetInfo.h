#pragma once
#include "engine/Record.h"

// The commander pet.
class PetInfo {
    RECORD(PetInfo)
    FIELD(int, petLV, 1);
    FIELD(float, petExp);
    FIELD(std::string, nick2, "利爪猫");
    FIELD(int, kennel, 1);
    FIELD(int, kc);
    FIELD(int, a1);
    FIELD(int, a2);
    FIELD(int, a3);
    FIELD(int, a4);
    FIELD(float, att);
};
