#include "model/GameConfig.h"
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

// The development environment passes for an iPhone when the version has the short form of that store.
bool GameConfig::IOS() {
    constexpr std::size_t ShortForm = 5;
    return isIos() || (EditorVersion() && Application::Version().size() == ShortForm);
}

bool GameConfig::EditorVersion() {
    return Application::DevelopmentEnvironment();
}

bool GameConfig::TestVersion() {
    std::string name = Application::ProductName(), marker = Application::Setting("testBuildMarker");
    return name.find("测试") != name.npos || (!marker.empty() && name.find(marker) != name.npos);
}
