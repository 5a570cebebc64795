#pragma once
#include <chrono>
#include <filesystem>
#include <memory>
#include <string>
#include <vector>

// The server that all players of a game share. It answers from its own threads as long as it lives, and keeps all it
// knows in one folder.
class GameServer {
public:
    struct Options {
        std::string host = "127.0.0.1";
        int port = 0; // 0 for any free one
        std::filesystem::path data = "server-data";
        std::string now;        // sets the players' clock, as ServerClock::Set does; "" leaves it alone
        std::string proxy = ""; // the address of a reverse proxy in front, whose X-Forwarded-For names the players
        // The time for a request, from connecting to the end of the answer. A game waits no longer.
        std::chrono::milliseconds deadline = std::chrono::seconds(15);
        bool singlePlayer = false; // the server belongs to one player
    };
    // Throws a std::runtime_error when it can't start.
    explicit GameServer(const Options& options);
    ~GameServer();

    std::string Address() const; // "http://127.0.0.1:41234/"
    bool HasPlayers() const;
    bool NamesMaster() const; // whether its notice names a master of the guilds
    const std::vector<std::string>& FaultsOfNotice() const;

    // Carries out a command of those who run the server, and answers with a line. `help` lists the commands. No
    // player's game reaches them.
    std::string Command(const std::string& line);

private:
    struct Inside;
    std::unique_ptr<Inside> inside;
};
