#pragma once
#include "game_server/Database.h"
#include "server/RankRecords.h"

// Each role's entry, and the places it gives in five rankings.
class Rankings {
public:
    explicit Rankings(Database& database) : database(database) {}

    void Enter(std::int64_t roleId, int area, const PCRank& entry);
    // The best first, without the banned, from all the named areas. Empty for a ranking that isn't kept.
    std::vector<GetRank> Best(const PGRank& request);

private:
    Database& database;
};
