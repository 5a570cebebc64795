/*
 * Declares how a request of the game becomes an answer: each operation takes the request's body
 * and a text that says where it is from, and returns a text. Answer receives the operation as a
 * member pointer, so one function can stand before them all. They share the server's state, a map
 * of passwords and three limits, each with its own span of time.
 */
#pragma once
#include "game_server/AddressLimit.h"
#include "game_server/HttpServer.h"
#include "game_server/ServerState.h"

// What the game asks its server, and the answers.
class Requests {
public:
    static constexpr int MostWrongPasswords = 20, MostRegistrations = 200;
    // 8 << 20 is 8,388,608; storedBytes pairs it with one hour.
    static constexpr std::int64_t MostStoredBytes = 8 << 20; // beyond what is usual for each save

    explicit Requests(ServerState& server);

    std::vector<HttpServer::Endpoint> Endpoints();
    std::string Refusal(int status) const;

private:
    using Operation = std::string (Requests::*)(const std::string& body, const std::string& from);
    HttpServer::Reply Answer(Operation operation, const std::string& body, const std::string& from);

    // This and the seven below must keep exactly the signature of Operation, even if one has no
    // use for a parameter; otherwise they could not be passed to Answer.
    std::string Time(const std::string& body, const std::string& from);
    std::string Login(const std::string& body, const std::string& from);
    std::string Role(const std::string& body, const std::string& from);
    std::string GetNotice(const std::string& body, const std::string& from);
    std::string GetRole(const std::string& body, const std::string& from);
    std::string Update(const std::string& body, const std::string& from);
    std::string GetRanking(const std::string& body, const std::string& from);
    std::string UpdateRank(const std::string& body, const std::string& from);

    // Returns the answer to a wrong password or to one guess too many, or none when the login may go on.
    std::optional<std::string> TurnedAway(const std::string& password, const Accounts::Account& account,
                                          const std::string& from);
    std::string LoginShared(const PlayerData& request, const std::string& from);
    PlayerData SharedRecord(const std::string& account, int area);
    PlayerData OtherPlayersRole(int roleId);
    bool Store(std::int64_t roleId, const PGSave& save, const std::string& from);
    std::string UpdateShared(const std::string& token, const PGSave& save);

    // 32 bits hold these seconds only up to 2147483647, in January 2038.
    int Now() const { return static_cast<int>(server.clock.Now()); }
    std::string ReplyWith(int code, const std::string& message) const;
    std::string LoginFailed(int code, const std::string& message) const;

    // Held by reference, so the state must outlive this object.
    ServerState& server;
    std::map<std::string, std::string> sharedPasswords;
    AddressLimit wrongPasswords{MostWrongPasswords, std::chrono::minutes(10)};
    AddressLimit registrations{MostRegistrations, std::chrono::hours(1)};
    AddressLimit storedBytes{MostStoredBytes, std::chrono::hours(1)};
};
