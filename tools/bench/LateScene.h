#pragma once
#include "engine/Files.h"
#include "engine/Screen.h"
#include "game_server/GameServer.h"
#include <memory>

// A game that is drawn into memory and has a server of its own, before its first scene.
class Stage {
public:
    Stage();
    ~Stage();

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
    Stage stage;
};

// Plays until nothing lies over the main scene and nothing moves: what is drawn under a dialog costs several times more.
void Settle();
// Fights on an easy map, with energy for hours.
void BeginFights();
