#pragma once
#include "game_server/Database.h"

// The versions of the game that are locked for maintenance: such a game still starts and saves, but shows only the page
// "About".
class VersionLocks {
public:
    explicit VersionLocks(Database& database) : database(database) {}

    // The locked versions in the form that the game searches: "-3.6.64-3.6.65-". Empty when there is none.
    std::string List() const;
    // Returns false when `version` isn't the name of one.
    bool Lock(const std::string& version);
    void Unlock(const std::string& version);

private:
    Database& database;
};
