#pragma once
#include "partner/LogSetting2.h"

// The partner: a second character that fights beside the role.
class PlayerCopy {
    RECORD(PlayerCopy)
    FIELD(std::string, nick);
    FIELD(int, level, 1);
    FIELD(float, attack, 20);
    FIELD(float, defence, 2);
    FIELD(float, maxHp, 100);
    FIELD(int, joblv);
    FIELD(std::string, jobs);
    FIELD(int, jobQuality);
    FIELD(float, lingshi); // spirit stones
    FIELD(LogSetting2, log);
};
