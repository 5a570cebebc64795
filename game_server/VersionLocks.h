#pragma once
#include "game_server/Database.h"

// The versions of the game that are locked for maintenance: such a game still starts and saves, but shows no page.
class VersionLocks {
public:
    explicit VersionLocks(Database& database) : database(database) {}

    // As the game searches them: "-3.6.64-3.6.65-". Empty when there is none.
    std::string List() const;
    // False when that is no version.
    bool Lock(const std::string& version);
    void Unlock(const std::string& version);

private:
    Database& database;
};
