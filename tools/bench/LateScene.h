#pragma once
#include "engine/Files.h"
#include "engine/Screen.h"
#include <memory>

// The main scene of a late role, drawn into memory, without a game server.
class LateScene {
public:
    LateScene();
    ~LateScene();

    // One frame, drawn.
    static void Frame();

private:
    std::unique_ptr<Screen> screen;
    TemporaryFolder home;
};
