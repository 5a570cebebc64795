#pragma once
#include "game_server/Database.h"
#include "server/RankRecords.h"

// Five rankings, which are worked out from one entry for each role.
class Rankings {
public:
    explicit Rankings(Database& database) : database(database) {}

    void Enter(std::int64_t roleId, int area, const PCRank& entry);
    // Returns the places of a ranking, the best first, from all areas that the request names, without banned roles.
    // Empty for a ranking that isn't kept.
    std::vector<GetRank> Best(const PGRank& request);

private:
    Database& database;
};
