#pragma once
#include "engine/Application.h"
#include "engine/Files.h"
#include "game_server/GameServer.h"
#include "tests/Home.h"

// A game server for one test, which the game uses from then on.
struct TestServer {
    explicit TestServer(const std::string& now = "2026-01-05 10:00:00") { Start(now); }

    void Start(const std::string& now = "") {
        Stop();
        server = std::make_unique<GameServer>(GameServer::Options{
            .data = data.path, .now = now, .deadline = std::chrono::minutes(1), .singlePlayer = singlePlayer});
        server->Command("clock stand"); // or a slow machine would pay roles for time away
        Application::Set("server", server->Address());
    }
    void Stop() { server.reset(); }
    std::string Command(const std::string& line) const { return server->Command(line); }

    bool singlePlayer = false; // from its next start on it is a player's own server
    TemporaryFolder data;
    std::unique_ptr<GameServer> server;
};
