#include "shell/Loading.h"
#include "engine/Controls.h"
#include "engine/Scene.h"

namespace {
const Registered<Loading> registered{"Loading"};
}

void Loading::startGame() {
    ShowProgress("正在进入游戏……", 1);
    Scene::Load(loadName);
}

void Loading::ShowProgress(const std::string& what, float part) {
    Hide("Again");
    SetText("Progress", what);
    At("Bar").Get<Image>()->SetFill(part);
}

void Loading::ShowFailure(const std::string& reason, std::function<void()> again) {
    SetText("Progress", reason);
    Button& button = *At("Again").Get<Button>();
    button.onClick.Set(std::move(again));
    button.node.Show();
}
