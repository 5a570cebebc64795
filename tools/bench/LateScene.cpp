#include "LateScene.h"
#include "Bench.h"
#include "engine/Application.h"
#include "engine/Scene.h"
#include "persistence/PlayerInfo.h"
#include "server/LoginRole.h"
#include "shell/SdkMng.h"
#include "tools/late_game/LateGame.h"

LateScene::LateScene() : screen(Screen::InMemory(540, 960)) {
    WriteLateGame(home.path);
    Application::Set("sound", "off");
    Object& sdk = Scene::Create("sdk");
    sdk.Hide();
    sdk.Add<SdkMng>().Init();
    LoginRole::instance = &sdk.Add<LoginRole>();
    LoginRole::instance->ParseTime(1'767'600'000); // without a clock no role is let in
    PlayerInfo::ReadGame(true);
    Scene::Load("Start 2");
    Frame();
}

LateScene::~LateScene() {
    Scene::Close();
}
