#pragma once
#include "model/BaseRole.h"

class BaseMonster : public BaseRole {
    LARGE_RECORD(BaseMonster, BaseRole)
    FIELD(std::vector<std::string>, droplist); // each "id*chance", the chance in millionths
    FIELD(std::string, skill);                 // the name of its attack
};

class Monster : public BaseMonster {
    LARGE_RECORD(Monster, BaseMonster)
};
