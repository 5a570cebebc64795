#pragma once
#include "game_server/Sessions.h"
#include <map>
#include <string>

// The records that all players read and change together, each under an account of its own and whole. Before anybody
// wrote one it is what resources/Server/shared_records.json says.
class SharedRecords {
public:
    explicit SharedRecords(Database& database);

    bool Has(const std::string& account) const { return first.contains(account); }
    std::vector<std::string> Names() const;

    struct Stored {
        std::int64_t version = 0;
        std::string json;
    };
    Stored Read(const std::string& account, int area);

    // Stores what a player's game made of the record. Only when nobody else wrote it since that game logged in: of two
    // games that changed the same copy the second must look again, or the first one's change would be lost. Players
    // can't switch maintenance on or off.
    enum class Outcome { Written, Outdated, NoRecord, ReadOnly };
    Outcome Write(const Session& session, const std::string& packed);

    // For those who run the server: overwrites the members that the JSON object has. False when it is none.
    bool Edit(const std::string& account, int area, const std::string& members);

private:
    Stored ReadFrom(Connection& db, const std::string& account, int area);
    void Store(Connection& db, const std::string& account, int area, const Stored& record);

    Database& database;
    std::map<std::string, std::string> first;
};
