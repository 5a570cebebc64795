#pragma once
#include "engine/Files.h"
#include "engine/Screen.h"
#include "game_server/GameServer.h"
#include <memory>

// A game that is drawn into memory and has a server of its own, but no scene yet.
class GameInMemory {
public:
    GameInMemory();
    ~GameInMemory();

private:
    TemporaryFolder data;
    GameServer server;
    std::unique_ptr<Screen> screen;
};

// The main scene of a late role, at rest.
class LateScene {
public:
    LateScene();

private:
    TemporaryFolder home;
    GameInMemory game;
};

// Plays until nothing lies over the main scene and nothing moves, since drawing under a dialog costs several times
// more.
void Settle();
// Starts fights on an easy map, with energy for hours.
void BeginFights();
