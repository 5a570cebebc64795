/*
 * Holds one heart method's texts, levels and skills; other code reads and changes its level
 * through CurrentLevel and SetCurrentLevel.
 */
#pragma once
#include "model/Guarded.h"
#include "model/Skill.h"

// One of the nine heart methods with its four skills.
class Heart {
    RECORD(Heart)

    FIELD(std::string, id);
    FIELD(std::string, nickName);
    FIELD(std::string, introduce);
    // From 1 to 9; it also selects the heart's price columns.
    FIELD(int, heartIndex);
    FIELD(bool, use); // learned
    FIELD(float, learnLevel);
    FIELD(float, maxLevel);
    FIELD(float, currentLevel, 1);
    FIELD(std::string, cCode, "1");
    FIELD(float, lvv, 1);
    FIELD(Skill, skill1);
    FIELD(Skill, skill2);
    FIELD(Skill, skill3);
    FIELD(Skill, skill4);

    GUARDED(float, CurrentLevel, currentLevel, cCode)

    Heart() = default;
    explicit Heart(int index) : heartIndex(index) {}
};
