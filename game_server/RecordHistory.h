#pragma once
#include "game_server/Database.h"
#include <optional>

// The stored versions of one shared record: the last of each of twenty runs, in which one writer wrote within one
// minute, of each of twenty writers, and of each of 48 hours in which it was written. So who spoils a record can't push
// the good versions out by writing on, fast or slowly.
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
