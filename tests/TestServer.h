#pragma once
#include "engine/Application.h"
#include "engine/Files.h"
#include "game_server/GameServer.h"
#include "tests/Home.h"

// A game server of this test's own, which the game then speaks to.
struct TestServer {
    explicit TestServer(const std::string& now = "2026-01-05 10:00:00") { Start(now); }

    void Start(const std::string& now = "") {
        Stop();
        server = std::make_unique<GameServer>(GameServer::Options{"127.0.0.1", 0, data.path, now});
        Application::Set("server", server->Address());
    }
    void Stop() { server.reset(); }
    std::string Command(const std::string& line) const { return server->Command(line); }

    TemporaryFolder data;
    std::unique_ptr<GameServer> server;
};
