#pragma once
#include "game_server/Database.h"
#include <optional>

// The stored versions of one shared record. It keeps the last version of each of the latest 20 runs (one writer within
// one minute), of each of the latest 20 writers, and of each of the latest 48 hours in which the record was written. So
// a vandal can't push the good versions out by writing on, fast or slowly.
class RecordHistory {
public:
    RecordHistory(Database& database, std::string account, int area)
        : database(database), account(std::move(account)), area(area) {}

    struct Version {
        std::int64_t number = 0;
        std::int64_t time = 0; // by the server's clock
        std::string writer;    // addresses of players, "operator" or "clock"
    };
    std::vector<Version> Versions() const; // the newest first
    std::optional<std::string> Packed(std::int64_t number) const;
    void Add(const Version& version, const std::string& packed);

    // Takes over the records of a database from before versions were kept.
    static void Upgrade(Database& database, std::int64_t now);

private:
    Database& database;
    std::string account;
    int area;
};
