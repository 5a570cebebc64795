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

    // Begins a session and returns its token. It ends the player's last one, so that a forgotten device can't overwrite
    // the save.
    std::string Begin(std::int64_t roleId, int area, const std::string& address);
    void End(std::int64_t roleId);
    // Returns the token's session, or none when it has ended. The player counts as being at that address from now on: a
    // player's address may change while its game runs.
    std::optional<Session> Find(const std::string& token, const std::string& address);
    bool IsAnybodyAt(const std::string& address);
    std::set<std::int64_t> RolesAt(const std::string& address);

private:
    struct OpenSession {
        Session session;
        std::vector<std::string> addresses = {}; // the latest last
    };

    // These are called with `guard` locked.
    void Add(const std::string& digest, Session session, const std::string& address);
    bool Arrive(OpenSession& open, const std::string& address); // false when the player was there already
    void Leave(const OpenSession& open, const std::string& address);
    void Forget(std::int64_t roleId);

    Database& database;
    Accounts& accounts;
    std::mutex beginning; // when two logins of one player coincide, the database and the memory must keep the same one
    std::mutex guard;
    std::unordered_map<std::string, OpenSession> byDigest;
    std::unordered_map<std::int64_t, std::string> digestOfRole;
    // For each address, the end and role of its sessions, in the order in which they end.
    std::unordered_map<std::string, std::set<std::pair<std::int64_t, std::int64_t>>> byAddress;
};
