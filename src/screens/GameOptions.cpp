/*
 * Ties the toggles and fields of a settings page to the values behind them. Start binds the
 * handlers, Shown loads the current values into the controls, and a handler writes a change
 * straight back: role values into the player, followed by a save, and device switches into
 * Preferences. The table of role switches is built anew for each use, because it refers into the
 * current role.
 */
#include "screens/GameOptions.h"
#include "engine/Controls.h"
#include "engine/Numbers.h"
#include "engine/Preferences.h"
#include "equipment/Reforging.h"
#include "model/Player.h"
#include "model/World.h"
#include "shell/ScreenWidth.h"
#include "shell/TypedNumber.h"
#include "shell/ZederAvar.h"
#include <algorithm>

namespace {
constexpr int FewestLines = 30, MostLines = 512;

constexpr int AllAttributesToggle = 22;

std::string HiddenMaps(const Player& role) {
    constexpr float Behind = 25, Highest = 255;
    // Level 210 gives 185. Level 10 would give -15 and is raised to 0, and from level 280 on the
    // result stays at 255.
    int level = numbers::ToInt(std::clamp(role.level - Behind, 0.f, Highest));
    return "普通关卡将不显示" + numbers::Text(level) + "级以下的地图";
}

// The switches that belong to the device, named like their preferences.
constexpr const char* DeviceSwitches[] = {"AddALLCount", "AutoEjectRefreshBoss", "AutoEjectRefreshCopy",
                                          "AutoEjectRefreshFam"};

const Registered<GameOptions> registered{"GameOptions"};
}

// One switch with the flag it controls. The flag is a reference into the current player's data, so
// an entry mustn't be kept beyond the moment of use.
struct GameOptions::RoleSwitch {
    const char* option;
    bool& value;
    std::string on, off; // the effect of each state, told after a change
    bool inDialog = false;
};

std::vector<GameOptions::RoleSwitch> GameOptions::RoleSwitches() {
    Player& role = *Player::current;
    return {
        {"Fam", role.log->famup, "秘境地图按等级降序排列", "秘境地图按等级升序排列"},
        {"Filter", role.log->mapfilter, HiddenMaps(role), "普通关卡将显示所有可挑战地图"},
        {"AutoUseYB", role.log->autoyb, "得到的元宝票会自动使用", "得到的元宝票不会自动使用"},
        {"LogSwitch", role.xo->log, "设置成功，签到日志会完全显示", "设置成功，签到日志会简化描述", true},
        {"SVIP", role.xo->suona, "设置成功，冠名大佬上线会广播",
         "设置成功，已经屏蔽冠名大佬上线的广播\n这个屏蔽是双向的，如果自己也是冠名大佬，则其他玩家也不会收到自己的上线"
         "广播",
         true},
    };
}

Toggle& GameOptions::Switch(const std::string& option) {
    return *At("Viewport/Content/" + option).GetBelow<Toggle>();
}

InputField& GameOptions::Field(const std::string& option) {
    return *At("Viewport/Content/" + option).GetBelow<InputField>();
}

Toggle& GameOptions::Attribute(std::size_t number) {
    return Switch("ReMakeEquipment/RemakeToggle (" + std::to_string(number) + ")");
}

void GameOptions::Start() {
    auto switches = RoleSwitches();
    // The handler keeps the index, not the entry, and fetches a new table when it runs, so it
    // reaches the role that is current then. This needs the table to have the same order in each
    // call.
    for (std::size_t i = 0; i < switches.size(); i++)
        Switch(switches[i].option).onChange.Add([this, i](bool on) { Change(RoleSwitches()[i], on); });
    for (const char* key : DeviceSwitches)
        Switch(key).onChange.Add([key](bool on) { Preferences::SetInt(key, on); });
    Field("SetResolution").onEndEdit.Add([this](const std::string& typed) { SetResolution(typed); });
    Field("LogCount").onEndEdit.Add([this](const std::string& typed) { SetLogCount(typed); });
    for (const ReforgeCriterion& criterion : ReforgeCriteria) {
        Object& toggle = Attribute(criterion.toggle).node;
        toggle.SetText(criterion.label);
        toggle.Show();
    }
    Attribute(AllAttributesToggle).onChange.Add([this](bool on) { SelectAll(on); });
}

void GameOptions::Shown() {
    selectC++;
    ZederAvar::instance->notifier->Introduce("这里的选项都是系统根据条件自动调用，请谨慎选择...");
    // Set quietly, so that filling the page doesn't run Change with its tips and its save.
    for (const RoleSwitch& one : RoleSwitches())
        Switch(one.option).SetQuietly(one.value);
    for (const char* key : DeviceSwitches)
        Switch(key).SetQuietly(Preferences::GetInt(key) == 1);
    auto width = ScreenWidth::Stored();
    Field("SetResolution").Set(width ? numbers::Text(*width) : "");
    Field("LogCount").Set(numbers::Text(Player::current->log->maxlogcount));
}

void GameOptions::Change(const RoleSwitch& one, bool on) {
    // Writes through the reference into the role, which the const of the entry doesn't prevent.
    one.value = on;
    const std::string& effect = on ? one.on : one.off;
    // Switches outside the dialog tell their effect each time. The others are silent during the
    // first opening, when selectC is 1, and speak from the second on.
    if (!one.inDialog) {
        Game().ShowRollTip("设置成功");
        Game().ShowRollTip(effect);
    } else if (selectC > 1) {
        Game().ShowTipALL(effect);
    }
    Game().SaveGame(false);
}

void GameOptions::SelectAll(bool state) {
    for (const ReforgeCriterion& criterion : ReforgeCriteria)
        Attribute(criterion.toggle).Set(state);
}

void GameOptions::SetResolution(const std::string& typed) {
    // A width that Choose refuses brings no message; the field just goes back to the usual width.
    if (ScreenWidth::Choose(TypedCount(typed)))
        Game().ShowRollTip("设置成功当前分辨率为" + typed + "\n可在洞府>设置中调整");
    else
        Field("SetResolution").Set(numbers::Text(ScreenWidth::Usual));
}

void GameOptions::SetLogCount(const std::string& typed) {
    // Typing 5 gives 30 and typing 9999 gives 512. The field is rewritten below, so the player
    // sees the number that was kept.
    int lines = std::clamp(TypedCount(typed), FewestLines, MostLines);
    Player::current->log->maxlogcount = lines;
    Field("LogCount").Set(numbers::Text(lines));
    Game().ShowRollTip("设置成功");
    Game().ShowRollTip("战斗记录最多将显示" + numbers::Text(lines) + "条");
    Game().SaveGame(false);
}
