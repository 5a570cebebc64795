#pragma once
#include "engine/Record.h"

class PGRank {
    RECORD(PGRank)
    FIELD(std::string, token);
    FIELD(std::string, areaId, "a"); // a number, or several joined by ','
    FIELD(int, roleType);
    FIELD(std::string, rankType); // the server's word for a TypeRank
    FIELD(int, limit, 100);
};

// One place in a ranking.
class GetRank {
    RECORD(GetRank)
    FIELD(int, rank);
    FIELD(int, roleId);
    FIELD(int, areaId, 12345);
    FIELD(std::string, nickName);
    FIELD(int, iconPath); // the avatar's number
    FIELD(float, value);
    FIELD(std::string, artstr); // the sect's name
};

class QueryValue {
    RECORD(QueryValue)
    FIELD(std::string, code);
    FIELD(std::vector<GetRank>, rank);
    FIELD(int, time);
};

// A role's own entry, for all rankings at once.
class PCRank {
    RECORD(PCRank)
    FIELD(std::string, nick_name);
    FIELD(std::string, icon_path);
    FIELD(std::string, artstr);
    FIELD(int, level);
    FIELD(float, ce);         // combat power
    FIELD(std::int64_t, pvp); // sky tower
    FIELD(float, endles);     // the best floors of all dream realms together
    FIELD(int, answer);       // the mount's level
    FIELD(int, areaId, 12345);
};
