#pragma once
#include "engine/Object.h"
#include <functional>
#include <iosfwd>
#include <map>
#include <stdexcept>
#include <string>
#include <string_view>

// Plays the game by commands, one a line, through the same hit test as a finger and with a clock of its own. The game
// adds commands that need to know it.
class Driver {
public:
    // Why a command can't be done.
    struct Refused : std::runtime_error {
        using std::runtime_error::runtime_error;
    };
    // Takes what follows the command's name and gives the answer; "" for none.
    using Command = std::function<std::string(const std::string& rest)>;

    Driver();
    void Add(const std::string& name, const std::string& use, Command command);
    std::string Help() const;

    // Carries out one line and prints its answer. False when it was refused, unless it begins with '-'.
    bool Do(std::string line, std::ostream& out);

    // Frame by frame, as fast as the machine can. The game's clock stands while a request is under way.
    static void Play(double seconds);
    // A place where a finger reaches the object's control, after scrolling to it. Refused when there is none.
    static Point Reach(Object& object);
    static void Tap(Object& object);

private:
    struct Entry {
        std::string use;
        Command command;
    };

    static Object& Named(const std::string& path);
    static void Drag(const std::string& rest);
    static void Type(const std::string& rest);
    static void Choose(const std::string& rest);
    static std::string Tree(const std::string& rest);

    std::map<std::string, Entry> commands;
};
