/*
 * Sets up the late game that the benchmarks draw. One class provides server and screen, the other
 * adds a late role and loads the first scene, and the functions play on until the main scene is at
 * rest or start fights in it.
 */
#include "LateScene.h"
#include "Bench.h"
#include "engine/Application.h"
#include "engine/Controls.h"
#include "engine/Driver.h"
#include "engine/Scene.h"
#include "model/Player.h"
#include "shell/Panel.h"
#include "shell/ZederAvar.h"
#include "tools/late_game/LateGame.h"
#include <chrono>
#include <thread>

GameInMemory::GameInMemory() : server({"127.0.0.1", 0, data.path, ""}), screen(Screen::InMemory(540, 960)) {
    Application::Set("server", server.Address());
    Application::Set("sound", "off");
}

// Runs before the members are destroyed, so the scene closes while screen, server and data folder
// still exist.
GameInMemory::~GameInMemory() {
    Scene::Close();
}

LateScene::LateScene() {
    WriteLateGame(home.path);
    Scene::Load("Start");
    Settle();
}

void Settle() {
    Driver::Play(10);
    OnCanvas("Notice").Hide();
    for (Notifier& notifier = *ZederAvar::instance->notifier; notifier.OpenDialog(); Frame())
        notifier.CloseDialog();
    Frame();
    // Gives up after 3600 frames, in case something never stops moving.
    for (int frame = 0; frame < 3600 && Screen::Current()->Paint(); frame++) {
        Scene::Advance(FrameLength);
        std::this_thread::sleep_for(std::chrono::milliseconds(1)); // lands are painted on another thread
    }
}

void BeginFights() {
    Player::current->SetEnergy(1e6f);
    OnCanvas("Fight/NormalLevel/NormalLevelItem9").Get<Button>()->Press();
    OnCanvas("Fight/Tip/Sure").Get<Button>()->Press();
}
