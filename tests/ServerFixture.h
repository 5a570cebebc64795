/*
 * Runs a real server for each test and talks to it over HTTP, so that a test sees what a game
 * would see. Start opens the server on a free port that the system picks for port 0, and reads the
 * address back. Ask turns a request into JSON, sends it through Post and parses the reply; Login,
 * NewPlayer and Upload are built on it. What the server keeps in the folder outlives a second
 * Start.
 */
#pragma once
#include "engine/Files.h"
#include "game_server/GameServer.h"
#include "persistence/EncryptionCode.h"
#include "server/WireRecords.h"
#include <gtest/gtest.h>
#include <httplib.h>

constexpr auto SomeTime = "2026-01-05 10:00:00";
// SomeTime as read eight hours ahead of UTC: it is 02:00 UTC on that day.
constexpr int SomeTimeInSeconds = 1767578400;

// Sends requests to a server of its own, as a game does.
class GameServerTest : public testing::Test {
protected:
    GameServerTest() { Start(); }

    void Start(const std::string& now = SomeTime) {
        // The old server goes first, as both would use the same folder.
        server.reset();
        server = std::make_unique<GameServer>(GameServer::Options{"127.0.0.1", 0, folder.path, now, proxy, deadline});
        address = server->Address();
        address.pop_back();
    }

    std::string Post(const std::string& endpoint, const std::string& body) const {
        httplib::Client client(address);
        client.set_read_timeout(60); // the machine may be busy
        client.set_default_headers(headers);
        auto reply = client.Post("/" + endpoint, body, "application/x-www-form-urlencoded");
        return reply ? reply->body : "no answer";
    }
    template <class Reply, class Request>
    Reply Ask(const std::string& endpoint, const Request& request) const {
        Reply reply;
        FromJson(Post(endpoint, ToJson(request)), reply);
        return reply;
    }

    static PlayerData Account(const std::string& name, int area = 1, const std::string& password = "1234567") {
        PlayerData account;
        account.account = name;
        account.password = password;
        account.areaId = area;
        account.message = "1";
        return account;
    }
    PGData Login(const PlayerData& account) const { return Ask<PGData>("login", account); }
    PGData NewPlayer(const std::string& name, int area = 1) const {
        EXPECT_EQ(Ask<PCode>("role", Account(name, area)).code, "200");
        return Login(Account(name, area));
    }
    template <class Payload>
    PCode Upload(const std::string& endpoint, const std::string& token, const Payload& payload) const {
        UpRole envelope;
        envelope.update = ToJson(payload);
        // A false name, so an upload that works can't owe it to the account it states.
        envelope.account = "somebody else";
        envelope.token = token;
        return Ask<PCode>(endpoint, envelope);
    }
    static PGSave Save(const std::string& text) {
        PGSave save;
        save.playerData1 = EncryptionCode::CompressString(text);
        save.playerData2 = EncryptionCode::CompressString("equipment");
        save.playerData3 = EncryptionCode::CompressString("items");
        return save;
    }
    PGData LoginToHorn() const { return Login(Account("SuoNa", 7, "HornMoxel")); }

    // Read by Start alone, as is the deadline, so a test that changes them must call Start again.
    std::string proxy;
    std::chrono::milliseconds deadline = std::chrono::minutes(1);
    httplib::Headers headers; // sent with each request
    // Declared before the server, so it is destroyed after it.
    TemporaryFolder folder;
    std::unique_ptr<GameServer> server;
    std::string address;
};
