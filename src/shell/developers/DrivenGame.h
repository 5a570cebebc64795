#pragma once
#include "engine/Driver.h"
#include <cstdint>
#include <functional>
#include <memory>
#include <string>

class OwnServer;
class Screen;

// One start of the game without a window, until it is quit. It plays hours in seconds, and moves the clock of its own
// server, where it has one, along with them.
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
// Runs it in a copy of this process and waits for its end. A game that is started so forgets at a restart what a real
// one forgets, and its crash can be told.
Ending InOwnProcess(const std::function<int()>& run);
