/*
 * Runs the login screen from the first progress message to the loading of the main scene. After
 * login, LoggedIn either starts the game at once or, when the server has offered another copy of
 * the role, shows both copies and waits for a choice. GoOnWith then settles the choice and goes
 * the same way through startGame.
 */
#include "shell/Loading.h"
#include "engine/Application.h"
#include "engine/Controls.h"
#include "engine/Numbers.h"
#include "engine/Scene.h"
#include "model/Player.h"
#include "model/Tags.h"
#include "model/World.h"
#include "persistence/EncryptionCode.h"
#include "persistence/PlayerInfo.h"
#include "shell/CaptureScreenshotMgr.h"
#include "shell/ZederAvar.h"

namespace {
const Registered<Loading> registered{"Loading"};
}

void Loading::Destroyed() {
    // Another Loading may have made itself current by now, and must stay so.
    if (current == this)
        current = nullptr;
}

void Loading::LoggedIn() {
    SetText("Version", LoginRole::GetVersion());
    // A failed check ends the way into the game here, before any copy is offered.
    if (!ZederAvar::instance->CheckVersion())
        return;
    if (LoginRole::instance->offeredCopy)
        AskWhichCopy();
    else
        startGame();
}

// Asks on the screen itself, not in a dialog, which the next one would replace: the game can't go on without an answer.
void Loading::AskWhichCopy() {
    // Both buttons are filled before the group is shown, so neither can be seen with old values.
    OfferCopy("Copies/Servers", LoginRole::Copy::Servers, LoginRole::instance->offeredCopy->playerData1);
    OfferCopy("Copies/Devices", LoginRole::Copy::Devices, PlayerInfo::player);
    Show("Copies/Devices/Damaged", PlayerInfo::damaged);
    Show("Copies");
}

void Loading::OfferCopy(const std::string& button, LoginRole::Copy copy, const std::string& role) {
    auto stored = Unpack<Player>(role);
    // Counted in minutes: 135 is shown as 2 hours and 15 minutes.
    int minutes = stored->pc.log.alltime;
    At(button + "/Played")
        .SetText(numbers::WholeText(stored->level) + "级，玩了" + numbers::Text(minutes / 60) + "小时" +
                 numbers::Text(minutes % 60) + "分钟\n最后保存于 " + Untagged(stored->log->exittime));
    // The copy is captured by value because the click comes long after this method has returned.
    At(button).SetOnClick([this, copy] { Run(GoOnWith(copy)); });
}

Task Loading::GoOnWith(LoginRole::Copy chosen) {
    // On failure the choice stays on the screen, so the player can free some space and press
    // again, or take the other copy.
    if (!LoginRole::instance->GoOnWith(chosen))
        co_return Game().ShowTip("设备没有空间留下另一份存档\n请清理一些空间再选，或者选云端的存档");
    Hide("Copies");
    co_await LoginRole::instance->FetchTime(); // the answer may have taken hours
    startGame();
}

void Loading::startGame() {
    ShowProgress("正在进入游戏……", 1);
    Scene::Load(loadName);
}

void Loading::ShowProgress(const std::string& what, float part) {
    // The button of an earlier failure must go, or it could start a second attempt while this one
    // is running.
    Hide("Again");
    SetText("Progress", what);
    At("Bar").SetFill(part);
}

void Loading::ShowFailure(const std::string& reason, std::function<void()> again) {
    SetText("Progress", reason);
    Button& button = *At("Again").Get<Button>();
    // The action is set before the button is shown, so a press can't run the one of an earlier
    // failure.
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

// Shows a new account and keeps a picture of it. By the name on it, whoever runs the server can bring the role to
// another device.
void Loading::ShowNewAccount(const std::string& account, const std::string& password) {
    At("Login/Account").Get<InputField>()->Set(account);
    At("Login/Password").Get<InputField>()->Set(password);
    Show("Login");
    // The component sits on LoginRole's node, not on this screen, and one that is already there is
    // used again.
    Object& kept = LoginRole::instance->node;
    auto* camera = kept.Get<CaptureScreenshotMgr>();
    (camera ? *camera : kept.Add<CaptureScreenshotMgr>()).CaptureScreenshot();
}
