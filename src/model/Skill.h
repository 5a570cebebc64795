#pragma once
#include "model/Guarded.h"

// A skill in a heart method or a slot.
class Skill {
    RECORD(Skill)

    FIELD(std::string, id, "001");            // Skill id
    FIELD(int, heartIndex);                   // Heart method (1 to 9) the skill belongs to
    FIELD(std::string, nickName, "普通攻击"); // Name
    FIELD(std::string, introduce);            // Description
    FIELD(int, targetCount, 1);               // Target count column of the skill table
    FIELD(bool, use);                         // In use
    FIELD(bool, main);                        // Main skill of its heart method
    FIELD(int, level, 1);                     // Skill level
    FIELD(std::string, levelCode, "1");       // digest of level

    GUARDED(int, Level, level, levelCode)
};
