/*
 * Puts the server together from its database, state, requests and HTTP front, and passes the
 * owner's questions and commands on to the state.
 */
#include "game_server/GameServer.h"
#include "game_server/Commands.h"
#include "game_server/Requests.h"
#include <sodium.h>
#include <stdexcept>

struct GameServer::Inside {
    explicit Inside(const Options& options) : database(options.data), state(database, options.singlePlayer) {
        // A result of 1 means that the library was already set up, so only a negative one is a
        // failure.
        if (sodium_init() < 0)
            throw std::runtime_error("no random numbers are available");
        if (!options.now.empty() && !state.clock.Set(options.now))
            throw std::runtime_error("no such time: " + options.now);
        http.emplace(HttpServer::Options{options.host, options.port, options.proxy, options.deadline},
                     requests.Endpoints(), [this](int status) { return requests.Refusal(status); });
    }

    Database database;
    ServerState state;
    Requests requests{state};
    // Declared last, so it is destroyed first and its threads end before `requests` goes. It stays
    // empty until the constructor has set the clock, since it answers players once it exists.
    std::optional<HttpServer> http;
};

GameServer::GameServer(const Options& options) : inside(std::make_unique<Inside>(options)) {}

GameServer::~GameServer() = default;

std::string GameServer::Address() const {
    return inside->http->Address();
}

bool GameServer::HasPlayers() const {
    return !inside->state.accounts.AllRoles().empty();
}

bool GameServer::NamesMaster() const {
    return inside->state.board.NamesMaster();
}

const std::vector<std::string>& GameServer::FaultsOfNotice() const {
    return inside->state.board.Faults();
}

// Runs on the caller's thread, while the HTTP threads may be answering players.
std::string GameServer::Command(const std::string& line) {
    return CarryOut(inside->state, line);
}
