#pragma once
#include "game_server/Database.h"
#include "server/WireRecords.h"
#include <functional>
#include <optional>

// The players' accounts. Each belongs to one area, and has one role with its save.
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
        Notice reads; // how often the role has taken over its cloud copy, and how often it may
    };
    std::optional<Account> Find(const std::string& account, int area);
    // Returns the new role's id, or none when the account exists in that area.
    std::optional<std::int64_t> Register(const PlayerData& request, const std::string& passwordHash,
                                         const std::string& address, std::int64_t now);
    void SetLastIp(std::int64_t roleId, const std::string& address);
    void SetPasswordHash(std::int64_t roleId, const std::string& hash);

    // The save's three texts, in playerData1 to 3; empty ones when nothing was uploaded yet.
    PlayerData SaveOf(std::int64_t roleId);
    // The size in bytes up to which a save is always stored. A role played for half a year needs two fifths of it.
    static constexpr std::int64_t UsualSave = 128 << 10;
    // Returns whether the save was stored. One above UsualSave is stored only if `mayGrow` allows the bytes by which it
    // exceeds both that size and the last save.
    bool Store(std::int64_t roleId, const PGSave& save, std::int64_t now,
               const std::function<bool(std::int64_t bytes)>& mayGrow);

    // The rest mostly serves those who run the server.
    struct Role {
        std::int64_t id;
        int area;
    };
    // Finds the role with this number, or else the roles of all accounts with this name, which may exist in several
    // areas.
    std::vector<Role> RolesOf(const std::string& numberOrAccount);
    int NewestArea(int most);             // the highest area that has players, up to `most`; 0 without players
    std::vector<std::int64_t> AllRoles(); // the oldest first
    std::vector<std::int64_t> RolesAt(const std::string& address); // those last seen at this address
    void AllowReads(std::int64_t roleId, int more);
    // Gives the role `to` a copy of the other's save, which it may load once: for a player with a new computer. The
    // days since the registration go along, or the outer city would be shut again.
    void Move(std::int64_t from, std::int64_t to);
    void Ban(std::int64_t roleId, bool banned);
    bool IsBanned(std::int64_t roleId);
    void DropSave(std::int64_t roleId);

private:
    Database& database;
};
