#include "engine/Application.h"
#include "engine/Files.h"
#include "engine/Strings.h"
#include "game_server/Database.h"
#include "game_server/GameServer.h"
#include "game_server/Network.h"
#include "game_server/RepairDatabase.h"
#include <cerrno>
#include <charconv>
#include <csignal>
#include <iostream>
#include <memory>
#include <optional>
#include <poll.h>
#include <stdexcept>
#include <sys/signalfd.h>
#include <unistd.h>

namespace {

constexpr auto Help = R"(The server that all players of a game share.

  --port N      where it listens; 0, the default, takes any free port
  --host NAME   the address it listens at; 0.0.0.0 lets other machines in. 127.0.0.1 when left out
  --data DIR    the folder that keeps everything; "server-data" when left out
  --now TIME    sets the players' clock: "2026-01-05 10:00:00", or a step such as +1d
  --proxy ADDR  the address of a reverse proxy in front of it, which names the players in X-Forwarded-For
  --attached    belongs to one game: ends together with its standard input, and all its roles are guild masters.
                Before its address it prints what went wrong with its data
  --shared      with --attached: it has many players, and their roles aren't guild masters automatically
  --go-on       for one start: mends a damaged database even if accounts are lost

It prints its address, then reads commands from standard input, one per line; "help" lists them.
)";

constexpr auto NoMaster = R"(Nobody leads the guild, so it can't grow: resources/Server/notice.txt names no master.
Write a player's role id under 【帮主】 there, start the server again, and then his game. He finds the id with 复制ID
under 角色》详细属性.
)";

constexpr auto AfterMending = R"(
A lost save comes back with its player's next upload, and a shared record may be an earlier version. The damaged file is
kept as )";

constexpr auto AboutLostAccounts = R"(
These numbers won't be given out again; their players' games register anew by themselves. For a player who has also lost
the role on his computer, "move" brings it to his new number.)";

constexpr int MillisecondsPerSecond = 1000;

struct Arguments {
    GameServer::Options server;
    bool attached = false, shared = false, mayLoseAccounts = false, help = false;
};

Arguments ParseArguments(int count, char** words) {
    Arguments read;
    for (int i = 1; i < count; i++) {
        std::string name = words[i];
        auto value = [&] {
            if (++i >= count)
                throw std::runtime_error(name + " needs a value");
            return std::string(words[i]);
        };
        if (name == "--port") {
            std::string port = value();
            auto [end, error] = std::from_chars(port.data(), port.data() + port.size(), read.server.port);
            if (error != std::errc{} || end != port.data() + port.size() || read.server.port < 0 ||
                read.server.port > 65535)
                throw std::runtime_error("no such port: " + port);
        } else if (name == "--host")
            read.server.host = value();
        else if (name == "--data")
            read.server.data = value();
        else if (name == "--now")
            read.server.now = value();
        else if (name == "--proxy")
            read.server.proxy = value();
        else if (name == "--attached")
            read.attached = true;
        else if (name == "--shared")
            read.shared = true;
        else if (name == "--go-on")
            read.mayLoseAccounts = true;
        else if (name == "--help")
            read.help = true;
        else
            throw std::runtime_error("unknown option " + name);
    }
    read.server.singlePlayer = read.attached && !read.shared;
    return read;
}

// Starts on a new file with what can still be read of the damaged one. The game that owns the server reads the printed
// line and tells the player.
std::unique_ptr<GameServer> StartAnew(const GameServer::Options& options) {
    auto damaged = RepairDatabase(options.data, Loss::Any).damaged;
    std::cout << "set aside: " << damaged.filename().string() << std::endl;
    return std::make_unique<GameServer>(options);
}

std::unique_ptr<GameServer> StartOnOwnFile(const GameServer::Options& options) {
    try {
        Database::Examine(options.data);
        return std::make_unique<GameServer>(options);
    } catch (const UnreadableDatabase& error) {
        std::cerr << error.what() << "; it is set aside" << std::endl;
    }
    return StartAnew(options);
}

// Starts on the file of many players, and mends it if it is damaged. That loses no account unless `allowed`, and keeps
// the number of a lost one reserved: whoever registers next would get it, with its save and its place in the guild.
std::unique_ptr<GameServer> StartOnSharedFile(const GameServer::Options& options, Loss allowed) {
    Database::RefuseLoneLog(options.data);
    try {
        Database::Examine(options.data);
    } catch (const UnreadableDatabase& error) {
        auto [damaged, allAccounts, lost] = RepairDatabase(options.data, allowed);
        std::cerr << error.what() << "\nThe database was damaged and has been mended. ";
        if (!lost.empty())
            std::cerr << "At least these accounts are lost: " << Joined(lost, " ", [](std::int64_t number) {
                return std::to_string(number);
            }) << AboutLostAccounts;
        else if (allAccounts)
            std::cerr << "Every account is there.";
        else
            std::cerr << "Accounts are lost, and nothing tells their numbers any more.";
        std::cerr << AfterMending << damaged.string() << std::endl;
    }
    return std::make_unique<GameServer>(options);
}

// A server that belongs to one game holds its player's guild, his events and the age of his account. But it would
// rather lose some or all of that than keep him out.
std::unique_ptr<GameServer> Start(const Arguments& arguments, std::optional<TemporaryFolder>& spare) {
    GameServer::Options options = arguments.server;
    if (!arguments.attached)
        return StartOnSharedFile(options, arguments.mayLoseAccounts ? Loss::Accounts : Loss::NoAccount);
    try {
        return StartOnOwnFile(options);
    } catch (const std::exception& error) {
        std::cerr << error.what() << "; nothing on this server will be kept" << std::endl;
    }
    std::cout << "keeps nothing" << std::endl;
    options.data = spare.emplace().path;
    return std::make_unique<GameServer>(options);
}

void Warn(const GameServer& server, const std::filesystem::path& data) {
    if (!server.HasPlayers())
        std::cerr << "Nobody has played here: a new world begins in " << std::filesystem::absolute(data).string()
                  << "\n";
    for (const std::string& fault : server.FaultsOfNotice())
        std::cerr << "a fault in resources/Server/notice.txt: " << fault << "\n";
    if (!server.NamesMaster())
        std::cerr << NoMaster;
}

// Blocks the signals that end the server, and returns them. Call it before there are other threads, or one of them
// could receive the signal.
sigset_t BlockExitSignals() {
    sigset_t exitSignals;
    sigemptyset(&exitSignals);
    sigaddset(&exitSignals, SIGINT);
    sigaddset(&exitSignals, SIGTERM);
    // A blocked signal arrives even when it is ignored, and under nohup this one must not.
    struct sigaction onHangUp {};
    if (sigaction(SIGHUP, nullptr, &onHangUp) == 0 && onHangUp.sa_handler != SIG_IGN)
        sigaddset(&exitSignals, SIGHUP);
    sigprocmask(SIG_BLOCK, &exitSignals, nullptr);
    return exitSignals;
}

// Answers the commands on standard input until one of the signals comes or, when attached, the input ends.
void AnswerCommands(GameServer& server, const sigset_t& exitSignals, bool attached) {
    pollfd sources[] = {{signalfd(-1, &exitSignals, SFD_CLOEXEC), POLLIN, 0}, {STDIN_FILENO, POLLIN, 0}};
    std::string input;
    while (true) {
        poll(sources, 2, -1);
        if (sources[0].revents)
            return;
        char piece[4096];
        ssize_t length = read(STDIN_FILENO, piece, sizeof piece);
        if (length < 0 && errno == EIO && !attached) {
            poll(sources, 1, MillisecondsPerSecond); // until `fg` lets it read
            continue;
        }
        if (length <= 0) {
            if (attached)
                return;
            sources[1].fd = -1;
            continue;
        }
        input.append(piece, static_cast<std::size_t>(length));
        for (std::size_t end; (end = input.find('\n')) != input.npos; input.erase(0, end + 1)) {
            std::cout.clear(); // after a full disk it would stay silent
            std::cout << server.Command(input.substr(0, end)) << std::endl;
        }
    }
}

void ServeUntilTold(const Arguments& arguments) {
    sigset_t exitSignals = BlockExitSignals();
    std::signal(SIGPIPE, SIG_IGN);
    // Otherwise a server in the background of a terminal would be stopped by the next line typed there.
    std::signal(SIGTTIN, SIG_IGN);
    Network::AllowManySockets();

    std::optional<TemporaryFolder> spare; // for a server that can't write to its own
    auto server = Start(arguments, spare);
    std::cout << server->Address() << std::endl;
    if (!arguments.attached)
        Warn(*server, arguments.server.data);
    AnswerCommands(*server, exitSignals, arguments.attached);
}

}

int main(int count, char** words) {
    try {
        Arguments arguments = ParseArguments(count, words);
        if (arguments.help) {
            std::cout << Help;
            return 0;
        }
        Application::CheckSettings(); // before anything is written
        ServeUntilTold(arguments);
        return 0;
    } catch (const std::exception& error) {
        std::cerr << error.what() << "\n";
        return 1;
    }
}
