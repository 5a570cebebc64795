#pragma once
#include "Dialogs.h"
#include "engine/Controls.h"
#include "engine/Driver.h"
#include "engine/Scene.h"
#include "model/Player.h"
#include "model/World.h"
#include "persistence/PlayerInfo.h"
#include "tests/TestServer.h"
#include <gtest/gtest.h>

// A device with a game and a home folder of its own. Only one device plays at a time.
class Device {
public:
    ~Device() { Quit(); }

    // Starts the game and plays until the main scene or the end of the login is reached.
    void Start() {
        Quit();
        Application::Set("home", home.path);
        Scene::Load("Start");
        Driver::Play(1);
    }
    void StartWithRole(const std::string& name) {
        Start();
        Driver::Play(2); // the button waits a moment
        Scene::Find("Canvas/StartGame/SureNickname/InputFieldName")->Get<InputField>()->Set(name);
        Scene::Find("Canvas/StartGame/Enter")->Get<Button>()->Press();
        Driver::Play(1);
        ASSERT_EQ(Player::current->nickName, name);
    }
    void StartWithUploadedRole(const std::string& name, float level) {
        StartWithRole(name);
        Player::current->level = level;
        Game().SaveGame(true);
        Driver::Play(1);
    }
    void Quit() {
        Scene::Close();
        // The next device of this process has a game of its own.
        PlayerInfo::Reset();
        Player::current = nullptr;
        World::save = true;
        Application::Quit(false);
    }

    Home home;
};
