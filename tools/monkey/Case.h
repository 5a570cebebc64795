#pragma once
#include "engine/Files.h"
#include "server/OwnServer.h"
#include "shell/developers/DrivenGame.h"
#include <cstdint>
#include <optional>
#include <string>

struct Options {
    std::string role = "late"; // or "nameless", "early", "middle", "veteran"
    int level = 0;             // in place of the role's own
    std::string home;          // a folder with a game that is played in place of the role; it stays as it is
    int width = 540, height = 960;
    int company = 0;    // other players on the server
    bool leads = false; // the role leads their guild
    int later = 0;      // how many days after the role's own day the case begins
    std::uint64_t seed = 1;
    int presses = 100'000; // at most
    int variants = 20;     // how often a tour presses a control again for another item or question
    bool items = false;    // a tour uses every item of both catalogues too
    std::string ledger;    // a file, or none
    std::string pictures;  // a folder, or none
};

// A home folder with a role in it, and a game server for it and its company.
class Case {
public:
    // Throws when there is no such role, or it can't be made.
    explicit Case(const Options& options);

    DrivenGame Start() { return {&*server, options.width, options.height, "Start"}; }
    void MoveClock(int hours);
    std::filesystem::path File(const std::string& name) const { return home.path / name; }
    void CopyTo(const std::filesystem::path& folder); // the case is over then

private:
    void MakeRole();

    const Options& options;
    TemporaryFolder home;
    std::optional<OwnServer> server;
};

// Runs a step towards a case in a process of its own. Throws, naming what was to be made, when it fails.
void Prepare(const std::string& what, const std::function<void()>& step);
// Runs a command of ./drive. Throws when it is refused.
void Command(DrivenGame& game, const std::string& line);
// Adds the sign-ins of a role that has played for that many days, up to yesterday.
void SignInFor(int days);

// Gifts for both the role and its partner. GiveItems gives up to `most` of each of `kinds` random items.
void GiveMoney(double amount);
void GiveItems(int kinds, int most);
void GivePieces(int count);
