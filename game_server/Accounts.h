#pragma once
#include "game_server/Database.h"
#include "server/WireRecords.h"
#include <functional>
#include <optional>

// The players: each has an account in an area, and one role with its save.
class Accounts {
public:
    static constexpr std::int64_t FirstRoleId = 100001;

    explicit Accounts(Database& database) : database(database) {}

    struct Account {
        std::int64_t roleId = 0;
        std::string passwordHash;
        std::int64_t registered = 0;
        std::string lastIp;
        bool banned = false;
        Notice reads; // how often the role has taken over its copy, and how often it may
    };
    std::optional<Account> Find(const std::string& account, int area);
    // None when the account exists in that area.
    std::optional<std::int64_t> Register(const PlayerData& request, const std::string& passwordHash,
                                         const std::string& address, std::int64_t now);
    void SawAt(std::int64_t roleId, const std::string& address);
    void Rehash(std::int64_t roleId, const std::string& hash);

    // The three texts of the save in playerData1 to 3; empty ones when nothing was uploaded yet.
    PlayerData SaveOf(std::int64_t roleId);
    // A save up to this size is always stored. That of a role played for half a year has two fifths of it.
    static constexpr std::int64_t UsualSave = 128 << 10;
    // Of a larger one `mayGrow` is asked, with the bytes beyond that size which it has more than the last. False when
    // that says no.
    bool Store(std::int64_t roleId, const PGSave& save, std::int64_t now,
               const std::function<bool(std::int64_t bytes)>& mayGrow);

    // For those who run the server.
    struct Role {
        std::int64_t id;
        int area;
    };
    // The role with this number, or else those of the accounts with this name: anybody may take it in another area.
    std::vector<Role> RolesOf(const std::string& numberOrAccount);
    int NewestArea(int most);             // with players, of those up to this one; 0 without any
    std::vector<std::int64_t> AllRoles(); // the oldest first
    std::vector<std::int64_t> RolesAt(const std::string& address); // made or last seen there
    void AllowReads(std::int64_t roleId, int more);
    // Gives another role a copy of the save and lets it take that over once: its player has a new phone. The days since
    // the registration go along, or the outer city would be shut again.
    void Move(std::int64_t from, std::int64_t to);
    void Ban(std::int64_t roleId, bool banned);
    bool IsBanned(std::int64_t roleId);
    void DropSave(std::int64_t roleId);

private:
    Database& database;
};
