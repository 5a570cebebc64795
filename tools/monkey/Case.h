#pragma once
#include "engine/Files.h"
#include "server/OwnServer.h"
#include "shell/DrivenGame.h"
#include <cstdint>
#include <string>

struct Options {
    std::string role = "late"; // or "early", "middle"
    int level = 0;             // in place of the role's own
    std::string home;          // a folder with a game that is played in place of the role; it stays as it is
    int width = 540, height = 960;
    std::uint64_t seed = 1;
    int presses = 100'000; // at most
    int variants = 20;     // of one control, in a tour
    std::string pictures;  // a folder, or none
};

// A home folder with a role in it, and a game server for it alone.
class Case {
public:
    // Throws when there is no such role, or it can't be made.
    explicit Case(const Options& options);

    DrivenGame Start() { return {&server, options.width, options.height, "Start"}; }
    void MoveClock(int hours);
    std::filesystem::path File(const std::string& name) const { return home.path / name; }

private:
    void MakeRole();
    void Prepare(const std::function<void()>& step);

    const Options& options;
    TemporaryFolder home;
    OwnServer server;
};

// For the role and its partner: so much of every currency, at most so many of so many kinds of items, so many pieces.
void GiveMoney(double amount);
void GiveItems(int kinds, int most);
void GivePieces(int count);
