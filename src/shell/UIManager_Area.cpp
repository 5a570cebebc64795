/*
 * Moves the player to another area, or ends the automatic login on this device. For an area,
 * CClose checks the phrase left in the text field and offers a list, SelectArea takes the choice,
 * and SwitchArea uploads the role, empties the local save and quits. For the account, CClose2 asks
 * for the phrase and ChangeAccount judges it; only the preferences are erased then, and the game
 * goes on.
 */
#include "engine/Application.h"
#include "engine/Controls.h"
#include "engine/Numbers.h"
#include "engine/Preferences.h"
#include "model/Player.h"
#include "persistence/PlayerInfo.h"
#include "screens/Increment.h"
#include "server/LoginRole.h"
#include "shell/Batch.h"
#include "shell/TextEntry.h"
#include "shell/UIManager.h"

// Leaving the area, or this device's account. Both ask for a typed phrase: they can't be taken back.

namespace {
constexpr auto AccountPhrase = "eyxt";

void ForgetPreferences(int area) {
    // Comes first, as it would also delete the values set below.
    Preferences::DeleteAll();
    Preferences::SetInt("SERVER", area);
    Preferences::SetInt("MYAREA", area);
    Preferences::SetText("ACCOUNTING", "");
    Preferences::SetText("PASSWORDING", "");
}
}

void UIManager::CClose() {
    if (TextEntry::Typed() != AreaPhrase && !ZederAvar::EditorVersion()) {
        // What the hint speaks of waits behind it.
        Increment().CDK();
        ZederAvar::instance->ShowTip("为防止错误操作\n需要在CDK兑换界面填写“altq”这四个字，然后再点击这里更行更换");
        return;
    }
    // The prompt takes index 0, so that each area's index equals its number. SelectArea ignores 0.
    std::vector<std::string> areas{"请选择"};
    for (int area = 1; area <= LoginRole::instance->MaxArea; area++)
        areas.push_back(numbers::Text(area) + "区");
    Dropdown& list = *At("TopPanel/Dropdown").Get<Dropdown>();
    list.SetOptions(std::move(areas));
    list.SetQuietly(0);
    list.onChange.Set([this](int area) { SelectArea(area); });
    Show("TopPanel/Dropdown");
    Run(CloseSele());
}

Task UIManager::CloseSele() {
    co_await Seconds(30);
    Hide("TopPanel/Dropdown");
}

void UIManager::SelectArea(int area) {
    if (area >= 1)
        LoginRole::instance->Run(SwitchArea(area));
}

// The save of the old area leaves this device only when the server has it.
Task UIManager::SwitchArea(int area) {
    InputBlocked blocked;
    SaveStrings texts = GetSaveInfo();
    bool stored = co_await LoginRole::instance->Upload(texts.player, texts.equipment, texts.bag, true);
    if (!stored) {
        ZederAvar::instance->ShowTip("存档没有上传成功，暂时不能换区\n请检查网络后再试");
        co_return;
    }
    // Turned off before the local save is emptied; a later save, such as the one on leaving, would
    // write the old role back.
    save = false;
    PlayerInfo::SaveGame("", "", "");
    ForgetPreferences(area);
    ZederAvar::instance->ShowTip("已经切换到" + numbers::Text(area) + "区，请重进游戏");
    // Leaves the player time to read the message before the game closes.
    co_await RealSeconds(2);
    Application::Quit();
}

void UIManager::CClose2() {
    TextEntry::Open({"eyxt", "请输入“eyxt”", "确认更换", [this](const std::string& typed) { ChangeAccount(typed); }});
}

void UIManager::ChangeAccount(const std::string& typed) {
    ZederAvar& voice = *ZederAvar::instance;
    if (typed.empty())
        return voice.ShowTip("再考虑一下吧");
    if (typed != AccountPhrase && !ZederAvar::EditorVersion())
        return voice.ShowTip("为防止错误操作\n需要填写“eyxt”这四个字");
    ForgetPreferences(0);
    TextEntry::Close();
    voice.ShowTip("取消自动登陆成功");
}
