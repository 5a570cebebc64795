/*
 * Starts the game, in a window or driven by commands from standard input. main reads the options,
 * settles and locks the home folder, checks the saved files and the tables, and hands over to Play
 * or Drive. Both use StartServer, which takes the given address or starts a server of its own.
 * Drive runs each game in its own process and begins another while one ends with RestartStatus, so
 * server and home outlast a restart. An exception that reaches main is printed and gives status 1.
 */
#include "engine/Application.h"
#include "engine/Driver.h"
#include "engine/Files.h"
#include "engine/Log.h"
#include "engine/Numbers.h"
#include "engine/Random.h"
#include "engine/Scene.h"
#include "engine/Screen.h"
#include "engine/Window.h"
#include "server/OwnServer.h"
#include "shell/developers/CaseCommands.h"
#include "shell/developers/DrivenGame.h"
#include "tables/Check.h"
#include <cerrno>
#include <cstring>
#include <iostream>
#include <optional>
#include <unistd.h>
#ifdef __GLIBC__
#include <malloc.h>
#endif

namespace {

constexpr auto FirstScene = "Start";
// The exit status by which a driven game asks Drive for another round. It has to differ from 0 and
// 1, which the same process returns for success and failure.
constexpr int RestartStatus = 75;
constexpr auto SeededStart = "2026-01-05 10:00:00"; // weekday, hour and even the second decide what a game does

constexpr auto Options = R"(
  --home DIR         the folder of the save file and the settings
  --server ADDRESS   the game server; without one the game starts its own
  --shared           its own server has other players too, so a role isn't a guild master automatically
  --seed N           seeds the dice: the same N repeats the run; if driven in a new home, at the same date and time
  --size WxH         the size of the screen, 540x960 when left out; a window is smaller where that doesn't fit
  --scene NAME       begins with another scene
)";

struct Arguments {
    bool driven = false, shared = false, help = false;
    std::string home, server, scene = FirstScene;
    std::optional<std::uint64_t> seed;
    // Tells a given size from the default one. Without it, Play lets the window choose its size,
    // while a driven game uses 540x960.
    bool sized = false;
    int width = 540, height = 960;
};

Arguments ParseArguments(int count, char** words) {
    Arguments read;
    for (int i = 1; i < count; i++) {
        std::string name = words[i];
        if (name == "--drive" || name == "--shared" || name == "--help") {
            (name == "--drive" ? read.driven : name == "--shared" ? read.shared : read.help) = true;
            continue;
        }
        // Catches any last word that isn't one of the three flags, known or not. An unknown option
        // with a word after it gets as far as the final branch instead.
        if (i + 1 == count)
            throw std::runtime_error(name + " is unknown or needs a value; --help lists the options");
        // The next word is the value whatever it looks like: after --home, even --shared would be
        // taken as a folder name. If an option is repeated, the last value counts.
        std::string value = words[++i];
        if (name == "--home")
            read.home = value;
        else if (name == "--server")
            read.server = value;
        else if (name == "--scene")
            read.scene = value;
        else if (name == "--seed")
            read.seed = static_cast<std::uint64_t>(numbers::ToLong(numbers::Parse(value)));
        else if (name == "--size" && std::sscanf(value.c_str(), "%dx%d", &read.width, &read.height) == 2 &&
                 read.width > 0 && read.height > 0)
            read.sized = true;
        else
            throw std::runtime_error("not understood: " + name + " " + value);
    }
    return read;
}

// A file that exists but can't be read would be taken for missing and overwritten: the role would be lost, or the
// device identifier, from which its account's name and password are derived.
void CheckReadable(const std::filesystem::path& home) {
    for (const char* name : {"preferences.json", "device", "data2.xml"}) {
        auto file = home / name;
        std::error_code error;
        // Looks at a link itself, not at its target. A link that leads nowhere therefore counts as
        // existing, and the access test below reports it instead of letting the game begin anew.
        if (symlink_status(file, error).type() == std::filesystem::file_type::not_found)
            continue;
        // A folder can pass the access test, so it needs a test of its own.
        std::string fault = access(file.c_str(), R_OK) != 0 ? std::strerror(errno)
                            : is_directory(file, error)     ? "it is a folder"
                                                            : "";
        if (!fault.empty())
            throw std::runtime_error(file.string() + " can't be read: " + fault +
                                     ". The game would begin anew in its place.");
    }
}

// Returns null when an address was given. Otherwise the caller owns the server and has to keep it
// for as long as games run.
std::unique_ptr<OwnServer> StartServer(const Arguments& arguments) {
    if (!arguments.server.empty()) {
        Application::Set("server", arguments.server + (arguments.server.ends_with('/') ? "" : "/"));
        return nullptr;
    }
    std::vector<std::string> options;
    if (arguments.shared)
        options.emplace_back("--shared");
    auto server = std::make_unique<OwnServer>(Application::HomeFolder() + "/server", options);
    Application::Set("server", server->Address());
    return server;
}

int Play(const Arguments& arguments) {
    std::unique_ptr<Screen> screen;
    // Covers only the opening of the window, so that the hint about --drive isn't shown for other
    // errors; those go on to main. The window comes before the server, so none is started where no
    // window can open.
    try {
        std::string title = Application::ProductName();
        screen =
            arguments.sized ? Screen::OpenWindow(title, arguments.width, arguments.height) : Screen::OpenWindow(title);
    } catch (const std::exception& error) {
        std::cerr << "No window can be opened here (" << error.what()
                  << "). With --drive the same game is played by commands, without one.\n";
        return 1;
    }
    auto server = StartServer(arguments);
    Scene::Load(arguments.scene);
    Window::Play();
    Scene::Close();
    return 0;
}

// Reads a line one byte at a time: after a restart the next game reads on where this one stopped.
bool ReadLine(std::string& line) {
    line.clear();
    char next = 0;
    while (read(STDIN_FILENO, &next, 1) == 1) {
        if (next == '\n')
            return true;
        line += next;
    }
    // A last line without a line break still counts. An empty line in between returns true; only
    // the end of the input, with nothing read before it, returns false.
    return !line.empty();
}

void AddRestart(Driver& driver, bool& restart) {
    // The command only sets the flag and quits. The flag is held by reference, so it must live as
    // long as the driver.
    driver.Add("restart", "· quits the game and starts it again on the same data", [&restart](const std::string&) {
        restart = true;
        Application::Quit();
        return "";
    });
}

// Plays one game by commands until it quits or they end. Returns false when a command was refused.
bool DriveOneGame(const Arguments& arguments, OwnServer* server, bool& restart) {
    DrivenGame game(server, arguments.width, arguments.height, arguments.scene);
    AddRestart(game.driver, restart);
    std::string line;
    // Quitting is tested before the next line is read. After a restart, the following line is
    // therefore still in the input for the next game.
    while (!Application::IsQuitting() && ReadLine(line))
        if (!game.driver.Execute(line, std::cout))
            return false;
    return true;
}

int Drive(const Arguments& arguments) {
    Application::Set("sound", "off");
    // Asked before StartServer, because an own server is given a folder inside this home.
    bool newHome = std::filesystem::is_empty(Application::HomeFolder());
    auto server = StartServer(arguments);
    // Only an own server can be told the time here; with an address given, the pointer is null.
    // The clock is set once, before the first game, and not again at a restart.
    if (server && newHome && arguments.seed) {
        server->Command("clock stand");
        server->Command(std::string("clock ") + SeededStart);
    }
    Ending ending;
    do {
        ending = InOwnProcess([&] {
            bool restart = false;
            bool fine = DriveOneGame(arguments, server.get(), restart) && Log::ErrorCount() == 0;
            // A refused command or a logged error outweighs a restart: the status is then 1 and
            // the loop ends. The flag lives in the game's process, so the status is what carries
            // it out to Drive.
            return !fine ? 1 : restart ? RestartStatus : 0;
        });
        OwnServer::mishap = {}; // the game that has just ended has told the player
    } while (ending.status == RestartStatus);
    if (!ending.crash.empty())
        std::cout << "the game crashed: " << ending.crash << std::endl;
    return ending.status;
}

// By default, glibc stops returning large blocks to the system once one was freed, and painting a land takes several.
void ReturnLargeBlocksWhenFreed() {
#ifdef __GLIBC__
    // 1 << 20 bytes are 1 MiB. Setting these thresholds also switches off glibc's own adjustment,
    // which would raise them as large blocks are freed.
    constexpr int large = 1 << 20;
    mallopt(M_MMAP_THRESHOLD, large);
    mallopt(M_TRIM_THRESHOLD, large);
#endif
}

void ShowHelp() {
    std::cout << "Plays the game in a window.\n" << Options;
}

void ShowDriversHelp() {
    Driver driver;
    bool restart = false;
    // The commands are added only so that Help can list them. None is executed, so no server is
    // needed.
    AddCaseCommands(driver, nullptr);
    AddRestart(driver, restart);
    std::cout << "Plays the game without a window, by commands from standard input, one a line:\n\n"
              << driver.Help()
              << "\nPaths are those of the object tree, below the scene's Canvas; rows of one name are Row, Row[1],\n"
                 "Row[2] and so on. A refused command is printed as \"refused: …\" and ends the run with status 1,\n"
                 "unless its line begins with '-'. An error that the game prints makes the status 1, too.\n"
              << Options;
}

}

int main(int count, char** words) {
    ReturnLargeBlocksWhenFreed();
    try {
        Arguments arguments = ParseArguments(count, words);
        // Help comes before the settings, the lock and the checks, so it works even while another
        // game holds the home folder.
        if (arguments.help) {
            arguments.driven ? ShowDriversHelp() : ShowHelp();
            return 0;
        }
        Application::CheckSettings(); // before anything is written
        // Declared outside the if, so that the temporary folder lasts until the game has ended.
        std::optional<TemporaryFolder> temporary;
        if (arguments.driven && arguments.home.empty())
            arguments.home = temporary.emplace().path;
        // Has to come before the lock, which asks for the home folder on the next line.
        if (!arguments.home.empty())
            Application::Set("home", arguments.home);
        // Held until the try block is left, and so through all restarts of a driven game. The
        // files are read only after this.
        FolderLock home(Application::HomeFolder());
        if (home.IsHeldByAnother())
            throw std::runtime_error("The game is running already with the save in " + Application::HomeFolder() +
                                     ". A second one would overwrite it; --home gives this one a folder of its own.");
        CheckReadable(Application::HomeFolder());
        // A fault in the tables is logged as an error but doesn't stop the start.
        for (const auto& fault : tables::Check(tables::ResourceText))
            Log::Error(tables::Describe(fault));
        if (arguments.seed)
            Random::Seed(*arguments.seed);
        return arguments.driven ? Drive(arguments) : Play(arguments);
    } catch (const std::exception& error) {
        std::cerr << error.what() << "\n";
        return 1;
    }
}
