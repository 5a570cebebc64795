/*
 * Stores the versions of a record as rows of one table, told apart by account and area. Add
 * inserts a version and at once thins out that record's rows, so its history stays bounded without
 * a separate cleanup. Upgrade fills the same table from an older one, which it then drops.
 */
#include "game_server/RecordHistory.h"
#include "persistence/EncryptionCode.h"

namespace {

constexpr int LastRuns = 20, LastWriters = 20, LastHours = 48;
constexpr auto Insert = "INSERT INTO versions VALUES (?, ?, ?, ?, ?, ?)";
// A version is deleted only if none of the three lists names it. The highest number is in all
// three, and a record keeps at most 20 + 20 + 48 = 88 versions. Whole division forms the groups:
// one writer's versions at 125 and 170 seconds share minute 2, so the higher number stands for
// that run, while 180 begins minute 3.
constexpr auto Forget =
    "WITH own AS (SELECT number, time, writer FROM versions WHERE account = ?1 AND area = ?2) "
    "DELETE FROM versions WHERE account = ?1 AND area = ?2 "
    "AND number NOT IN (SELECT max(number) FROM own GROUP BY writer, time / 60 ORDER BY 1 DESC LIMIT ?3) "
    "AND number NOT IN (SELECT max(number) FROM own GROUP BY writer ORDER BY 1 DESC LIMIT ?4) "
    "AND number NOT IN (SELECT max(number) FROM own GROUP BY time / 3600 ORDER BY 1 DESC LIMIT ?5)";

}

std::vector<RecordHistory::Version> RecordHistory::Versions() const {
    return database.Read([&](Connection& db) {
        std::vector<Version> versions;
        Rows rows = db.Ask("SELECT number, time, writer FROM versions WHERE account = ? AND area = ? "
                           "ORDER BY number DESC",
                           account, area);
        while (rows.Next())
            versions.push_back({rows.Whole(0), rows.Whole(1), rows.Text(2)});
        return versions;
    });
}

std::optional<std::string> RecordHistory::Packed(std::int64_t number) const {
    return database.Read([&](Connection& db) {
        Rows found =
            db.Ask("SELECT packed FROM versions WHERE account = ? AND area = ? AND number = ?", account, area, number);
        return found.Next() ? std::optional(found.Text(0)) : std::nullopt;
    });
}

void RecordHistory::Add(const Version& version, const std::string& packed) {
    database.Write([&](Connection& db) {
        db.Do(Insert, account, area, version.number, version.time, version.writer, packed);
        return db.Do(Forget, account, area, LastRuns, LastWriters, LastHours);
    });
}

void RecordHistory::Upgrade(Database& database, std::int64_t now) {
    auto isOld = [](Connection& db) { return db.Ask("SELECT 1 FROM sqlite_schema WHERE name = 'shared'").Next(); };
    if (!database.Read(isOld))
        return;
    database.Write([&](Connection& db) {
        for (Rows old = db.Ask("SELECT account, area, version, record FROM shared"); old.Next();)
            db.Do(Insert, old.Text(0), old.Whole(1), old.Whole(2), now, "",
                  EncryptionCode::CompressString(old.Text(3)));
        // With the table gone, a later call finds nothing to take over and returns early.
        return db.Do("DROP TABLE shared");
    });
}
