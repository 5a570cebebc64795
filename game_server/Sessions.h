#pragma once
#include "game_server/Accounts.h"
#include <optional>
#include <set>
#include <unordered_map>

// The player that a token stands for.
struct Session {
    std::int64_t roleId = 0;
    int area = 0;
    std::int64_t ends = 0;
};

// The tokens of the players' logins, and the addresses they are used from. Only their digests are kept, so that nobody
// can log in with a copy of the database. They are stored to outlast a restart; on a full disk they work without that.
class Sessions {
public:
    Sessions(Database& database, Accounts& accounts);

    // A player has one session: a login ends the one before, so that a forgotten device can't overwrite the save.
    std::string Begin(std::int64_t roleId, int area, const std::string& address);
    void End(std::int64_t roleId);
    // Its player counts as being at that address from now on: a phone gets another one while its game runs.
    std::optional<Session> Find(const std::string& token, const std::string& address);
    bool IsAnybodyAt(const std::string& address);
    std::set<std::int64_t> RolesAt(const std::string& address);

private:
    struct Open {
        Session session;
        std::vector<std::string> addresses = {}; // the latest last
    };

    // These are called with `guard` locked.
    void Add(const std::string& digest, Session session, const std::string& address);
    bool Arrive(Open& open, const std::string& address); // false when it was there already
    void Leave(const Open& open, const std::string& address);
    void Forget(std::int64_t roleId);

    Database& database;
    Accounts& accounts;
    std::mutex beginning; // of two logins at once, the database and the memory must keep the same one
    std::mutex guard;
    std::unordered_map<std::string, Open> byDigest;
    std::unordered_map<std::int64_t, std::string> digestOfRole;
    // Of each address its sessions' ends and roles, the last to end last.
    std::unordered_map<std::string, std::set<std::pair<std::int64_t, std::int64_t>>> byAddress;
};
