#pragma once
#include "engine/Driver.h"
#include <cstdint>
#include <functional>
#include <memory>
#include <string>

class OwnServer;
class Screen;

// One run of the game without a window. It plays hours in seconds, and moves the clock of its own server, where it has
// one, along with them.
class DrivenGame {
public:
    DrivenGame(OwnServer* server, int width, int height, std::string scene);
    ~DrivenGame();
    DrivenGame(const DrivenGame&) = delete;
    DrivenGame& operator=(const DrivenGame&) = delete;

    Driver driver; // with the commands that set up a case

private:
    void MoveServersClock();

    OwnServer* server;
    std::unique_ptr<Screen> screen;
    std::int64_t secondsMoved = 0;
};

struct Ending {
    int status = 0;
    std::string crash; // the signal's name, or empty
};
// Calls `run` in a copy of this process and waits for its end. So a restarted game has forgotten the same things as a
// real one, and a crash can be reported.
Ending InOwnProcess(const std::function<int()>& run);
