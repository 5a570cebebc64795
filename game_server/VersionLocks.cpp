/*
 * Keeps the locked versions in the database and lists them as one text.
 */
#include "game_server/VersionLocks.h"

std::string VersionLocks::List() const {
    return database.Read([](Connection& db) {
        std::string list;
        for (Rows locked = db.Ask("SELECT version FROM locks ORDER BY version"); locked.Next();)
            list += "-" + locked.Text(0);
        // Versions 1.2 and 1.3 give "-1.2-1.3-", where a search for "-1.2-" matches only that
        // whole version.
        return list.empty() ? list : list + "-";
    });
}

bool VersionLocks::Lock(const std::string& version) {
    // A dash inside a version would look like two entries in the list.
    if (version.empty() || version.find_first_not_of("0123456789.") != version.npos)
        return false;
    database.Write([&](Connection& db) { return db.Do("INSERT OR IGNORE INTO locks VALUES (?)", version); });
    return true;
}

void VersionLocks::Unlock(const std::string& version) {
    database.Write([&](Connection& db) { return db.Do("DELETE FROM locks WHERE version = ?", version); });
}
