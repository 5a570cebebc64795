/*
 * Sets up what the other components of a scene rely on: the controller, the World and the kept
 * services. The controller is renewed with each scene, while the services are made once and found
 * again through SdkMng::Instance.
 */
#include "shell/SelectServer.h"
#include "engine/Resources.h"
#include "engine/Scene.h"
#include "model/GameConfig.h"
#include "model/World.h"
#include "server/LoginRole.h"
#include "shell/BackgroundMusic.h"
#include "shell/GameWorld.h"
#include "shell/SdkMng.h"
#include "shell/Writer.h"
#include "shell/ZederAvar.h"

namespace {
const Registered<SelectServer> registered{"SelectServer"};

void CreateServices() {
    // Static, because World keeps being used after this call and across scenes.
    static GameWorld world;
    World::Set(&world);
    // Init has set the instance and kept its object across scenes, so in a later scene everything
    // below is already there.
    if (SdkMng::Instance)
        return;
    Object& sdk = Scene::Create("sdk");
    sdk.Add<SdkMng>().Init();
    if (GameConfig::EditorVersion())
        Writer::WR();
    BackgroundMusic::Prepare();
    LoginRole::instance = &sdk.Add<LoginRole>();
}
}

void SelectServer::Created() {
    ZederAvar& controller = *node.Get<ZederAvar>();
    ZederAvar::instance = &controller;
    controller.Init();
    if (GameConfig::EditorVersion())
        Writer::AddOne("resetCounter");
    CreateServices();
    controller.op = OtherPlat::Read(Resources::Text(GameConfig::isIos() ? "T14" : "T2"));
}
