/*
 * Connects the buttons of the settings window with the actions behind them. Reading from and
 * saving to the cloud pass through PressedTwice, which compares the button with the one recorded
 * in `previousExitState`. A confirmed upload stays open in `uploading` and `waitNote` until
 * Uploaded brings the answer.
 */
#include "screens/Setting.h"
#include "activities/GetNetTime.h"
#include "model/GameConfig.h"
#include "model/Player.h"
#include "model/World.h"
#include "persistence/PlayerInfo.h"
#include "screens/Strategy.h"
#include "server/LoginRole.h"
#include "shell/BackgroundMusic.h"
#include "shell/TextEntry.h"
#include "shell/UIManager.h"
#include "shell/ZederAvar.h"

namespace {
// Both texts in ClearAll spell this phrase out, so they must change with it.
constexpr auto ResetPhrase = "sxmo";
constexpr float FirstUploadedLevel = 20;
const Registered<Setting> registered{"Setting"};
}

void Setting::Enter() {
    OnCanvas("Top/SettingPanel").OnClick([this] { node.Show(); });
    OnClick("Mute", [this] {
        BackgroundMusic::MuteMusic(true);
        // The button's title is set only in Shown, which must run again after the switch.
        Shown();
    });
    OnClick("Sign", [this] { Sign(); });
    OnClick("Help", [this] { Help(); });
    OnClick("ReadToCloud", [this] { ReadToCloud(); });
    OnClick("SaveToCloud", [this] { SaveToCloud(); });
    OnClick("Exit", [] { ZederAvar::instance->BtnQuitClick(true); });
    OnClick("ClearAll", [this] { ClearAll(); });
}

void Setting::Shown() {
    SetText("Mute/Title", Player::current->log->music ? "音乐：关" : "音乐：开");
}

bool Setting::PressedTwice(const std::string& button) {
    // The exchange records this button and yields the one before it. The first press on
    // "SaveToCloud" finds "a" and gives false, the second finds "SaveToCloud" and gives true.
    // Sign, Help and ClearAll record themselves too, so using one of them in between means
    // starting over.
    bool twice = std::exchange(previousExitState, button) == button;
    if (!twice && !GameConfig::EditorVersion())
        Game().ShowTip("为防止错误点击，请再点击一次");
    return twice;
}

void Setting::Sign() {
    previousExitState = "Sign";
    node.Hide();
    GetNetTime::instance->Sign();
}

void Setting::Help() {
    previousExitState = "Help";
    OnCanvas("DragPanel2/Introduction").Get<Strategy>()->ShowBeginning();
}

void Setting::ReadToCloud() {
    if (!PressedTwice("ReadToCloud"))
        return;
    // Reading again must be confirmed again.
    previousExitState.clear();
    LoginRole::instance->Run(LoginRole::instance->GetRoleInfoRead());
}

void Setting::SaveToCloud() {
    if (!PressedTwice("SaveToCloud"))
        return;
    // SaveGame stands first in the condition, so it runs at any level. At level 19 `uploading`
    // becomes false, and the tip appears at once.
    uploading = UIManager::instance->SaveGame(true) && Player::current->level >= FirstUploadedLevel;
    if (uploading)
        waitNote.emplace(true);
    else
        Game().ShowTip(PlayerInfo::unwritten ? "没有保存" : "已保存到本机\n20级以后才能保存到云端");
}

void Setting::Uploaded(bool taken) {
    waitNote.reset();
    // The exchange comes first so that the flag is cleared whatever the answer. Success is told
    // only if the upload was confirmed here and no other recorded button was pressed since. After
    // a failure the recorded button stays, so a single press tries again.
    if (!std::exchange(uploading, false) || !taken || previousExitState != "SaveToCloud")
        return;
    previousExitState.clear();
    Game().ShowTip("保存成功");
}

void Setting::ClearAll() {
    previousExitState = "ClearAll";
    TextEntry::Open({"清号重来", "请输入“sxmo”", "确认清号", [](const std::string& typed) {
                         if (typed.empty())
                             Game().ShowTip("再考虑一下吧");
                         else if (typed == ResetPhrase)
                             LoginRole::instance->ResetGame();
                         else
                             Game().ShowTip(
                                 "为防止错误操作\n需要填写“sxmo”这四个字\n清号之后所有数据都将删除，包括角色数据、充值"
                                 "数据、缓存数据，此操作不可逆转，务必想清楚再操作");
                     }});
}
