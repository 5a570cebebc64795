/*
 * Reads and changes the tables accounts and saves, which are tied together by the role id. Each
 * method passes its SQL as a function to the Database, which supplies the Connection: questions go
 * through Read, changes through Write, and the last address and the password hash through
 * WriteIfPossible. A role starts with Register, which makes only its account; the row in saves
 * comes with the first Store or Move, so what reads a save must cope with none.
 */
#include "game_server/Accounts.h"
#include <algorithm>

namespace {

// The role id by which gift codes mean everybody. No role gets it.
constexpr std::int64_t Everyone = 666666;

// One above the highest id so far, skipping Everyone: after 666665 comes 666667. For an empty
// table max() still gives a row, holding NULL, and the lower bound makes FirstRoleId the result.
// Register asks for the id in the same Write that inserts it.
std::int64_t NextRoleId(Connection& db) {
    Rows highest = db.Ask("SELECT max(role_id) FROM accounts");
    std::int64_t next = highest.Next() ? std::max(highest.Whole(0) + 1, Accounts::FirstRoleId) : Accounts::FirstRoleId;
    return next == Everyone ? next + 1 : next;
}

std::int64_t StoredBytes(Connection& db, std::int64_t roleId) {
    Rows found = db.Ask("SELECT length(role) + length(equipment) + length(bag) FROM saves WHERE role_id = ?", roleId);
    return found.Next() ? found.Whole(0) : 0;
}

std::vector<std::int64_t> Numbers(Rows rows) {
    std::vector<std::int64_t> numbers;
    while (rows.Next())
        numbers.push_back(rows.Whole(0));
    return numbers;
}

}

std::optional<Accounts::Account> Accounts::Find(const std::string& account, int area) {
    return database.Read([&](Connection& db) -> std::optional<Account> {
        Rows found = db.Ask("SELECT role_id, password, registered, last_ip, banned, reads, most_reads FROM accounts "
                            "WHERE account = ? AND area = ?",
                            account, area);
        if (!found.Next())
            return std::nullopt;
        Account result{found.Whole(0), found.Text(1), found.Whole(2), found.Text(3), found.Whole(4) != 0, {}};
        result.reads.currentDownLoad = static_cast<float>(found.Real(5));
        result.reads.maxDownLoad = static_cast<float>(found.Real(6));
        return result;
    });
}

std::optional<std::int64_t> Accounts::Register(const PlayerData& request, const std::string& passwordHash,
                                               const std::string& address, std::int64_t now) {
    return database.Write([&](Connection& db) -> std::optional<std::int64_t> {
        std::int64_t roleId = NextRoleId(db);
        // The table's UNIQUE (account, area) makes the INSERT do nothing for a name that the area
        // already has, and the caller gets none. Columns that aren't named take their defaults:
        // not banned, and one read allowed.
        if (!db.Do("INSERT OR IGNORE INTO accounts (role_id, account, area, password, registered, last_ip) "
                   "VALUES (?, ?, ?, ?, ?, ?)",
                   roleId, request.account, request.areaId, passwordHash, now, address))
            return std::nullopt;
        return roleId;
    });
}

void Accounts::SetLastIp(std::int64_t roleId, const std::string& address) {
    database.WriteIfPossible(
        [&](Connection& db) { return db.Do("UPDATE accounts SET last_ip = ? WHERE role_id = ?", address, roleId); });
}

void Accounts::SetPasswordHash(std::int64_t roleId, const std::string& hash) {
    database.WriteIfPossible(
        [&](Connection& db) { return db.Do("UPDATE accounts SET password = ? WHERE role_id = ?", hash, roleId); });
}

PlayerData Accounts::SaveOf(std::int64_t roleId) {
    return database.Read([&](Connection& db) {
        PlayerData save;
        Rows found = db.Ask("SELECT role, equipment, bag FROM saves WHERE role_id = ?", roleId);
        if (found.Next()) {
            save.playerData1 = found.Text(0);
            save.playerData2 = found.Text(1);
            save.playerData3 = found.Text(2);
        }
        return save;
    });
}

bool Accounts::Store(std::int64_t roleId, const PGSave& save, std::int64_t now,
                     const std::function<bool(std::int64_t)>& mayGrow) {
    // Of the notice only currentDownLoad is stored. The condition `reads < ?1` lets the count only
    // rise, so an upload with an older count can't lower it.
    Notice reads;
    FromJson(save.notice, reads);
    std::int64_t bytes = std::ssize(save.playerData1) + std::ssize(save.playerData2) + std::ssize(save.playerData3);
    return database.Write([&](Connection& db) {
        // With UsualSave at 131072, an upload of 200000 bytes asks mayGrow for 50000 if the last
        // save had 150000, but for 68928 if it had 1000 or there was none. After a last save of
        // 300000 the number is negative. Smaller uploads never call mayGrow.
        if (bytes > UsualSave && !mayGrow(bytes - std::max(StoredBytes(db, roleId), UsualSave)))
            return false;
        // The game counts the reads it made; how many it may make is up to the server.
        db.Do("UPDATE accounts SET reads = ?1 WHERE role_id = ?2 AND reads < ?1", reads.currentDownLoad, roleId);
        // The values go in by position, so their order must match the columns in Database.cpp.
        // REPLACE keeps one save for each role.
        db.Do("INSERT OR REPLACE INTO saves VALUES (?, ?, ?, ?, ?, ?, ?, ?)", roleId, save.playerData1,
              save.playerData2, save.playerData3, save.version, save.reCloud, save.reward, now);
        return true;
    });
}

std::vector<Accounts::Role> Accounts::RolesOf(const std::string& numberOrAccount) {
    return database.Read([&](Connection& db) {
        std::vector<Role> roles;
        // The number is compared as text, so a name that merely begins with digits can't match a
        // role. A role's number wins over an account of the same name, which is then not looked
        // for.
        for (const char* question : {"SELECT role_id, area FROM accounts WHERE CAST(role_id AS TEXT) = ?",
                                     "SELECT role_id, area FROM accounts WHERE account = ? ORDER BY area"}) {
            for (Rows found = db.Ask(question, numberOrAccount); found.Next();)
                roles.push_back({found.Whole(0), static_cast<int>(found.Whole(1))});
            if (!roles.empty())
                break;
        }
        return roles;
    });
}

int Accounts::NewestArea(int most) {
    return database.Read([&](Connection& db) {
        // Without a matching account max() gives one row with NULL, not an empty result.
        Rows highest = db.Ask("SELECT max(area) FROM accounts WHERE area <= ?", most);
        return highest.Next() ? static_cast<int>(highest.Whole(0)) : 0;
    });
}

std::vector<std::int64_t> Accounts::AllRoles() {
    return database.Read(
        [](Connection& db) { return Numbers(db.Ask("SELECT role_id FROM accounts ORDER BY role_id")); });
}

std::vector<std::int64_t> Accounts::RolesAt(const std::string& address) {
    return database.Read([&](Connection& db) {
        return Numbers(db.Ask("SELECT role_id FROM accounts WHERE last_ip = ? ORDER BY role_id", address));
    });
}

void Accounts::AllowReads(std::int64_t roleId, int more) {
    database.Write([&](Connection& db) {
        // Adding to the larger of the two makes `more` count from now. With 3 reads made and 1
        // allowed, 2 more give 5; adding to most_reads alone would give 3 and leave none.
        return db.Do("UPDATE accounts SET most_reads = max(most_reads, reads) + ? WHERE role_id = ?", more, roleId);
    });
}

void Accounts::Move(std::int64_t from, std::int64_t to) {
    database.Write([&](Connection& db) {
        // When `from` has no save, the SELECT is empty and the save of `to` stays, though the
        // UPDATE below still runs. The command checks for that beforehand. The save of `from` is
        // kept.
        db.Do("INSERT OR REPLACE INTO saves SELECT ?, role, equipment, bag, name, level, client, saved FROM saves "
              "WHERE role_id = ?",
              to, from);
        // Allows one read beyond those already made, and takes the earlier of the two
        // registrations, so a move never makes `to` look newer.
        return db.Do("UPDATE accounts SET most_reads = max(most_reads, reads) + 1, "
                     "registered = min(registered, (SELECT registered FROM accounts WHERE role_id = ?)) "
                     "WHERE role_id = ?",
                     from, to);
    });
}

void Accounts::Ban(std::int64_t roleId, bool banned) {
    database.Write(
        [&](Connection& db) { return db.Do("UPDATE accounts SET banned = ? WHERE role_id = ?", banned, roleId); });
}

bool Accounts::IsBanned(std::int64_t roleId) {
    return database.Read(
        [&](Connection& db) { return db.Ask("SELECT 1 FROM accounts WHERE role_id = ? AND banned", roleId).Next(); });
}

// The account stays, with its id, password and ban; SaveOf then returns empty texts.
void Accounts::DropSave(std::int64_t roleId) {
    database.Write([&](Connection& db) { return db.Do("DELETE FROM saves WHERE role_id = ?", roleId); });
}
