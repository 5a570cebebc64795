/*
 * Holds a level and a name as record fields, and offers a starting list.
 */
#pragma once
#include "engine/Record.h"

// One line of body refining.
class LianTi {
    RECORD(LianTi)
    FIELD(int, lv);
    FIELD(std::string, nick);

    LianTi() = default;
    LianTi(int lv, std::string nick) : lv(lv), nick(std::move(nick)) {}

    static std::vector<LianTi> All();
};
