#pragma once
#include "engine/Files.h"
#include "engine/Screen.h"
#include <memory>

// The main scene of a late role, drawn into memory, without a game server.
class LateScene {
public:
    LateScene();
    ~LateScene();

private:
    std::unique_ptr<Screen> screen;
    TemporaryFolder home;
};
