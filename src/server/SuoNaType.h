#pragma once
#include "engine/Record.h"

// The horn: a shared record with the maintenance switch and the sponsor whose arrival is announced.
class SuoNaType {
    RECORD(SuoNaType)
    FIELD(std::string, prefix, "冠名大佬");
    FIELD(std::string, suffix, "已上线");
    FIELD(bool, error);                                     // maintenance: every running game ends
    FIELD(std::string, effectiveTime, "2022-9-3-18-19-39"); // the announcement ends then
    // The sponsors: a lead text, the name and the role id, joined by '-'
    FIELD(std::vector<std::string>, numberlist);
    FIELD(std::string, radioID); // whose announcement is on air
};
