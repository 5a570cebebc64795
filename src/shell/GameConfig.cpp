/*
 * Answers platform and SDK questions from the application's settings; androidHaveSdk combines the
 * others, so it holds only on Android with a tapVersion other than 3.
 */
#include "shell/GameConfig.h"
#include "engine/Application.h"
#include "engine/Numbers.h"

namespace {
constexpr int WithoutSdk = 3;
}

int GameConfig::tapVersion() {
    return numbers::ParseInt(Application::Setting("tapVersion"), WithoutSdk);
}

bool GameConfig::isAndroid() {
    return Application::RunsOn() == Application::Platform::Android;
}

bool GameConfig::isIos() {
    return Application::RunsOn() == Application::Platform::IPhone;
}

bool GameConfig::androidHaveSdk() {
    return isAndroid() && tapVersion() != WithoutSdk;
}
