#include "shell/Loading.h"
#include "engine/Application.h"
#include "engine/Controls.h"
#include "engine/Scene.h"
#include "model/World.h"
#include "server/LoginRole.h"
#include "shell/CaptureScreenshotMgr.h"
#include "shell/ZederAvar.h"

namespace {
const Registered<Loading> registered{"Loading"};
}

void Loading::Destroyed() {
    if (current == this)
        current = nullptr;
}

void Loading::LoggedIn() {
    SetText("Version", LoginRole::GetVersion());
    if (ZederAvar::instance->CheckVersion())
        startGame();
}

void Loading::startGame() {
    ShowProgress("正在进入游戏……", 1);
    Scene::Load(loadName);
}

void Loading::ShowProgress(const std::string& what, float part) {
    Hide("Again");
    SetText("Progress", what);
    At("Bar").SetFill(part);
}

void Loading::ShowFailure(const std::string& reason, std::function<void()> again) {
    SetText("Progress", reason);
    Button& button = *At("Again").Get<Button>();
    button.onClick.Set(std::move(again));
    button.node.Show();
}

void Loading::ShowAccount(const std::string& account) {
    SetText("Button (2)", account);
    At("Button (2)").SetOnClick([account] {
        Application::SetClipboard("如果游戏进不去就复制给群主解决\n" + account);
        Game().ShowTip("复制成功。\n如果游戏进不去就复制给群主解决");
    });
}

// For a moment, so that the picture kept of it can bring the role back on another device.
void Loading::ShowNewAccount(const std::string& account, const std::string& password) {
    At("Login/Account").Get<InputField>()->Set(account);
    At("Login/Password").Get<InputField>()->Set(password);
    Show("Login");
    Object& kept = LoginRole::instance->node;
    auto* camera = kept.Get<CaptureScreenshotMgr>();
    (camera ? *camera : kept.Add<CaptureScreenshotMgr>()).CaptureScreenshot();
}
