#pragma once
#include "game_server/Database.h"
#include <optional>
#include <unordered_map>

// The player that a token stands for.
struct Session {
    std::int64_t roleId = 0;
    int area = 0;
    std::int64_t ends = 0;
};

// The tokens of the players' logins. Only their digests are kept, so that nobody can log in with a copy of the
// database. They are stored to outlast a restart; on a full disk they work without that.
class Sessions {
public:
    explicit Sessions(Database& database);

    // A player has one session: a login ends the one before, so that a forgotten device can't overwrite the save.
    std::string Begin(std::int64_t roleId, int area);
    void End(std::int64_t roleId);
    std::optional<Session> Find(const std::string& token);

private:
    void Forget(std::int64_t roleId);

    Database& database;
    std::mutex beginning; // of two logins at once, the database and the memory must keep the same one
    std::mutex guard;
    std::unordered_map<std::string, Session> byDigest;
    std::unordered_map<std::int64_t, std::string> digestOfRole;
};
