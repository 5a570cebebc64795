#pragma once
#include "game_server/Database.h"
#include <optional>

// Who a token stands for: a player's role, or a shared account with the version of its record that was handed out.
struct Session {
    std::string digest; // of its token
    std::int64_t roleId = 0;
    std::string shared;
    int area = 0;
    std::int64_t version = 0;
};

// The tokens of all logins. Only their digests are kept, so that nobody can log in with a copy of the database.
class Sessions {
public:
    explicit Sessions(Database& database) : database(database) {}

    // A player has one session: a login ends the one before, so that a forgotten device can't overwrite the save.
    std::string Begin(std::int64_t roleId, int area);
    // Everybody logs in as a shared account all the time; each keeps its own token for a while.
    std::string BeginShared(const std::string& account, int area, std::int64_t version);

    std::optional<Session> Find(const std::string& token);

private:
    std::string Add(const Session& session, std::int64_t seconds);

    Database& database;
};
