#pragma once
#include "Dialogs.h"
#include "engine/Application.h"
#include "engine/Controls.h"
#include "engine/Scene.h"
#include "model/Player.h"
#include "model/World.h"
#include "persistence/PlayerInfo.h"
#include "server/LoginRole.h"
#include "shell/Panel.h"
#include "shell/SdkMng.h"
#include "shell/UIManager.h"
#include "tests/Home.h"
#include <gtest/gtest.h>

// The real main scene with an empty home folder and no game server: the game's client is there, but does nothing.
class MainScene : public testing::Test {
protected:
    MainScene() {
        Application::Set("server", "http://127.0.0.1:1/"); // not the server of this machine's players
        Open();
    }
    ~MainScene() override {
        Scene::Close();
        PlayerInfo::Reset();
        Player::current = nullptr;
        World::Set(nullptr);
    }

    void Open() {
        Object& sdk = Scene::Create("sdk");
        sdk.Hide();
        sdk.Add<SdkMng>().Init();
        LoginRole::instance = &sdk.Add<LoginRole>();
        LoginRole::instance->ParseTime(1'700'000'000); // 2023-11-15 06:13:20
        PlayerInfo::ReadGame(true);
        Scene::Load("Start 2");
        Frames(1);
    }
    // Quits the game and starts it again on the same folder.
    void Restart() {
        Scene::Close();
        PlayerInfo::Reset();
        home.Reopen();
        Open();
    }
    // Restarts the game, and plays until the role has entered.
    void Reload() {
        Restart();
        Frames(UntilEntered);
    }

    void Frames(int count) {
        for (int i = 0; i < count; i++)
            Scene::Advance(1.0 / 60);
    }
    Object& At(std::string_view path) { return OnCanvas(path); }
    void Press(std::string_view path) { At(path).Get<Button>()->Press(); }
    // Chooses a tab in the bottom bar, then a page by its button in the tab's own bar.
    void OpenPage(const std::string& tab, const std::string& button) {
        Press("DownFunction/" + tab);
        Press("UpFunction/FunctionBar_" + tab + "/" + button);
        Frames(1);
    }
    void NameRole(const std::string& name) {
        Frames(UntilEntered);
        At("StartGame/SureNickname/InputFieldName").Get<InputField>()->Set(name);
        Press("StartGame/Enter");
        Frames(1);
    }

    static constexpr int UntilEntered = 100; // frames
    Home home;
};
