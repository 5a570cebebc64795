#pragma once
#include "engine/Object.h"
#include <functional>
#include <iosfwd>
#include <map>
#include <stdexcept>
#include <string>

// Plays the game by commands, one per line, through the same hit test as a finger and with a clock of its own. The game
// adds the commands that depend on it.
class Driver {
public:
    // Thrown with the reason why a command can't be done.
    struct Refused : std::runtime_error {
        using std::runtime_error::runtime_error;
    };
    // Gets what follows the command's name and returns the answer, or "" for none.
    using Command = std::function<std::string(const std::string& rest)>;

    Driver();
    void Add(const std::string& name, const std::string& use, Command command);
    std::string Help() const;

    // Carries out one line and prints the answer. Returns false when the command was refused, unless the line begins
    // with '-'.
    bool Execute(std::string line, std::ostream& out);

    // Lets that much of the game's real time pass, frame by frame, as fast as the machine can. The game's clock stands
    // still while a request is under way.
    static void Play(double seconds);
    // Scrolls to the object and returns a point at which a finger reaches its control. Throws Refused when there is
    // none.
    static Point Reach(Object& object);
    static void Tap(Object& object);

private:
    struct Entry {
        std::string use;
        Command command;
    };

    static Object& FindOrRefuse(const std::string& path);
    static void Drag(const std::string& rest);
    static void Type(const std::string& rest);
    static void Choose(const std::string& rest);
    static std::string Tree(const std::string& rest);

    std::map<std::string, Entry> commands;
};
