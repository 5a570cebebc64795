#pragma once
#include "engine/Application.h"
#include "engine/Resources.h"
#include "game_server/Accounts.h"
#include "game_server/NoticeBoard.h"
#include "game_server/Rankings.h"
#include "game_server/Sessions.h"
#include "game_server/SharedRecords.h"
#include "game_server/VersionLocks.h"
#include "model/SharedLimits.h"

// All that a server knows. Players reach it through Requests, those who run it through Commands.
struct ServerState {
    static constexpr int TestArea = 12345;
    static bool IsArea(int area) { return (area >= 0 && area <= shared_limits::HighestArea) || area == TestArea; }

    ServerState(Database& database, bool singlePlayer) : database(database), singlePlayer(singlePlayer) {}

    // The roles that are guild masters without being named. On a player's own server all roles are his, and nobody else
    // is there to name them.
    std::vector<std::int64_t> AutomaticMasters() {
        return singlePlayer ? accounts.AllRoles() : std::vector<std::int64_t>();
    }

    Database& database;
    const bool singlePlayer;
    ServerClock clock{database};
    Accounts accounts{database};
    Sessions sessions{database, accounts};
    Rankings rankings{database};
    VersionLocks locks{database};
    NoticeBoard board{Resources::Text("Server/notice"), Application::Version(),
                      accounts.NewestArea(shared_limits::HighestArea)};
    SharedRecords shared{database, clock, [this](int area) { return area <= board.NewestArea() || area == TestArea; }};
};
