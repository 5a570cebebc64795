#pragma once
#include "model/Guarded.h"
#include "model/Skill.h"

// One of the nine heart methods with its four skills.
class Heart {
    RECORD(Heart)

    FIELD(std::string, id);
    FIELD(int, heartIndex); // 1 to 9
    FIELD(bool, use);       // learned
    FIELD(std::string, nickName);
    FIELD(std::string, introduce);
    FIELD(float, learnLevel);      // role level needed to learn it
    FIELD(float, currentLevel, 1); // a new role's hearts start at 0 (LoadConfig::LoadSkill)
    FIELD(std::string, cCode, "1");
    FIELD(float, maxLevel);
    FIELD(float, exp); // this and `gold` are only kept for older saves
    FIELD(float, gold);
    FIELD(Skill, skill1);
    FIELD(Skill, skill2);
    FIELD(Skill, skill3);
    FIELD(Skill, skill4);
    FIELD(int, cMin);   // only kept for older saves
    FIELD(int, lvv, 1); // only kept for older saves

    GUARDED(float, CurrentLevel, currentLevel, cCode)

    Heart() = default;
    explicit Heart(int index) : heartIndex(index) {}

    std::array<Skill*, 4> Skills() { return {&skill1, &skill2, &skill3, &skill4}; }
};
