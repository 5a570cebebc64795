#include "screens/GameOptions.h"
#include "engine/Controls.h"
#include "engine/Numbers.h"
#include "engine/Preferences.h"
#include "model/Player.h"
#include "model/World.h"
#include "shell/ZederAvar.h"
#include <algorithm>

namespace {
constexpr auto Resolution = "Resolution2";
constexpr int Narrowest = 650, Widest = 1000, Usual = 720;
constexpr int FewestLines = 30, MostLines = 512;

std::string Path(const std::string& option, const char* control) {
    return "Viewport/Content/" + option + "/" + control;
}

struct RoleSwitch {
    const char* option;
    bool LogSetting::*value;
    const char *on, *off; // what it does, told after a change
};
constexpr RoleSwitch RoleSwitches[] = {
    {"Fam", &LogSetting::famup, "秘境地图按等级降序排列", "秘境地图按等级升序排列"},
    {"Filter", &LogSetting::mapfilter, "普通关卡将不显示太低的地图", "普通关卡将显示所有可挑战地图"},
    {"AutoUseYB", &LogSetting::autoyb, "得到的元宝票会自动使用", "得到的元宝票不会自动使用"},
};
// Named like their preferences.
constexpr const char* DeviceSwitches[] = {"AddALLCount", "AutoEjectRefreshBoss", "AutoEjectRefreshCopy",
                                          "AutoEjectRefreshFam"};

const Registered<GameOptions> registered{"GameOptions"};
}

void GameOptions::Start() {
    for (const RoleSwitch& one : RoleSwitches)
        At(Path(one.option, "Toggle")).Get<Toggle>()->onChange.Add([one](bool on) {
            (*Player::current->log).*one.value = on;
            Game().ShowRollTip("设置成功");
            Game().ShowRollTip(on ? one.on : one.off);
            Game().SaveGame(false);
        });
    for (const char* key : DeviceSwitches)
        At(Path(key, "Toggle")).Get<Toggle>()->onChange.Add([key](bool on) { Preferences::SetInt(key, on); });
    auto edited = [this](const char* option, auto handler) {
        At(Path(option, "InputField")).Get<InputField>()->onEndEdit.Add([this, handler](const std::string& typed) {
            (this->*handler)(typed);
        });
    };
    edited("SetResolution", &GameOptions::SetResolution);
    edited("LogCount", &GameOptions::SetLogCount);
}

void GameOptions::Shown() {
    const LogSetting& log = *Player::current->log;
    for (const RoleSwitch& one : RoleSwitches)
        At(Path(one.option, "Toggle")).Get<Toggle>()->SetQuietly(log.*one.value);
    for (const char* key : DeviceSwitches)
        At(Path(key, "Toggle")).Get<Toggle>()->SetQuietly(Preferences::GetInt(key) == 1);
    At(Path("SetResolution", "InputField"))
        .Get<InputField>()
        ->Set(numbers::Text(Preferences::GetInt(Resolution, Usual)));
    At(Path("LogCount", "InputField")).Get<InputField>()->Set(numbers::Text(log.maxlogcount));
}

void GameOptions::SetResolution(const std::string& typed) {
    int width = numbers::ParseInt(typed);
    if (width < Narrowest || width > Widest)
        return At(Path("SetResolution", "InputField")).Get<InputField>()->Set(numbers::Text(Usual));
    Preferences::SetInt(Resolution, width);
    ZederAvar::instance->SetResolution();
    Game().ShowRollTip("设置成功当前分辨率为" + typed + "\n可在洞府>设置中调整");
}

void GameOptions::SetLogCount(const std::string& typed) {
    int lines = std::clamp(numbers::ParseInt(typed), FewestLines, MostLines);
    Player::current->log->maxlogcount = lines;
    At(Path("LogCount", "InputField")).Get<InputField>()->Set(numbers::Text(lines));
    Game().ShowRollTip("设置成功");
    Game().ShowRollTip("战斗记录最多将显示" + numbers::Text(lines) + "条");
    Game().SaveGame(false);
}
