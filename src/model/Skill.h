#pragma once
#include "model/Guarded.h"

// A skill in a heart method or a slot.
class Skill {
    RECORD(Skill)

    FIELD(std::string, id, "001");
    FIELD(int, heartIndex); // Heart method (1 to 9) the skill belongs to
    FIELD(std::string, nickName, "普通攻击");
    FIELD(std::string, introduce);
    FIELD(int, targetCount, 1); // The sect that may learn it; -1 for every sect
    FIELD(bool, use);
    FIELD(bool, main); // Main skill of its heart method
    FIELD(int, level, 1);
    FIELD(std::string, levelCode, "1");

    GUARDED(int, Level, level, levelCode)
};
