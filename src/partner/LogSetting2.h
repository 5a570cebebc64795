#pragma once
#include "engine/Record.h"

// The partner's bookkeeping.
class LogSetting2 {
    RECORD(LogSetting2)
    FIELD(int, alltime); // minutes played
};
