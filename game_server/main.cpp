#include "engine/Application.h"
#include "engine/Files.h"
#include "engine/Strings.h"
#include "game_server/Database.h"
#include "game_server/GameServer.h"
#include "game_server/Network.h"
#include "game_server/Salvage.h"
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
  --proxy ADDR  a reverse proxy at this address stands in front and names the players in X-Forwarded-For
  --attached    belongs to one game: ends together with its standard input, and all its roles are guild masters.
                What went wrong with its data it prints before its address
  --shared      with --attached: its roles are of many players, and none is a master by itself
  --go-on       for one start: mends a damaged database also where accounts are lost

It prints its address, then carries out what it reads, a command a line; "help" lists them.
)";

constexpr auto NoMaster = R"(Nobody leads the guild, so it can't grow: resources/Server/notice.txt names no master.
Write a player's role id under 【帮主】 there, start the server again, and then his game. He finds the id with 复制ID
under 角色》详细属性.
)";

constexpr auto Mended = R"(
A lost save comes back with its player's next upload, and a shared record may be an earlier version. The damaged file is
kept as )";

constexpr auto Lost = R"(
Nobody gets these numbers. Their players register anew, and the command "move" then brings each his role.)";

constexpr int SecondMilliseconds = 1000;

struct Arguments {
    GameServer::Options server;
    bool attached = false, shared = false, goesOn = false, help = false;
};

Arguments Read(int count, char** words) {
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
            read.goesOn = true;
        else if (name == "--help")
            read.help = true;
        else
            throw std::runtime_error("unknown option " + name);
    }
    read.server.own = read.attached && !read.shared;
    return read;
}

// On a new file with what can still be read of the damaged one. Its game reads the line, and tells the player.
std::unique_ptr<GameServer> StartAnew(const GameServer::Options& options) {
    auto damaged = Salvage(options.data, Loss::Any).damaged;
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

// A lost account's number would go to whoever registers next, with its save and its place in the guild.
std::unique_ptr<GameServer> StartOnSharedFile(const GameServer::Options& options, Loss allowed) {
    Database::RefuseLoneLog(options.data);
    try {
        Database::Examine(options.data);
    } catch (const UnreadableDatabase& error) {
        auto [damaged, allAccounts, lost] = Salvage(options.data, allowed);
        std::cerr << error.what() << "\nThe database was damaged and has been mended. ";
        if (!lost.empty())
            std::cerr << "Lost are at least the accounts of "
                      << Joined(lost, " ", [](std::int64_t number) { return std::to_string(number); }) << Lost;
        else if (allAccounts)
            std::cerr << "Every account is there.";
        else
            std::cerr << "Accounts are lost, and nothing tells their numbers any more.";
        std::cerr << Mended << damaged.string() << std::endl;
    }
    return std::make_unique<GameServer>(options);
}

// A server that belongs to one game holds its player's guild, events and the age of his account. Still it goes on with
// less, or with nothing, rather than keep him out.
std::unique_ptr<GameServer> Start(const Arguments& arguments, std::optional<TemporaryFolder>& spare) {
    GameServer::Options options = arguments.server;
    if (!arguments.attached)
        return StartOnSharedFile(options, arguments.goesOn ? Loss::Accounts : Loss::NoAccount);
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
        std::cerr << "resources/Server/notice.txt says what no game understands: " << fault << "\n";
    if (!server.NamesMaster())
        std::cerr << NoMaster;
}

// The signals that end the server. To be called before it has threads, so that none of them takes one.
sigset_t HoldBackEnds() {
    sigset_t ends;
    sigemptyset(&ends);
    sigaddset(&ends, SIGINT);
    sigaddset(&ends, SIGTERM);
    // A blocked signal arrives even when it is ignored, and under nohup this one must not.
    struct sigaction onHangUp {};
    if (sigaction(SIGHUP, nullptr, &onHangUp) == 0 && onHangUp.sa_handler != SIG_IGN)
        sigaddset(&ends, SIGHUP);
    sigprocmask(SIG_BLOCK, &ends, nullptr);
    return ends;
}

// Until one of the signals comes, or, when attached, the end of its input.
void AnswerCommands(GameServer& server, const sigset_t& ends, bool attached) {
    pollfd sources[] = {{signalfd(-1, &ends, SFD_CLOEXEC), POLLIN, 0}, {STDIN_FILENO, POLLIN, 0}};
    std::string input;
    while (true) {
        poll(sources, 2, -1);
        if (sources[0].revents)
            return;
        char piece[4096];
        ssize_t length = read(STDIN_FILENO, piece, sizeof piece);
        if (length < 0 && errno == EIO && !attached) {
            poll(sources, 1, SecondMilliseconds); // until `fg` lets it read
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
    sigset_t ends = HoldBackEnds();
    std::signal(SIGPIPE, SIG_IGN);
    // In the background of a terminal it would stop at the next line that is typed there.
    std::signal(SIGTTIN, SIG_IGN);
    Network::AllowManySockets();

    std::optional<TemporaryFolder> spare; // for a server that can't write to its own
    auto server = Start(arguments, spare);
    std::cout << server->Address() << std::endl;
    if (!arguments.attached)
        Warn(*server, arguments.server.data);
    AnswerCommands(*server, ends, arguments.attached);
}

}

int main(int count, char** words) {
    try {
        Arguments arguments = Read(count, words);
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
