#include "screens/Increment.h"
#include "engine/Application.h"
#include "engine/Controls.h"
#include "engine/Numbers.h"
#include "engine/Random.h"
#include "engine/Resources.h"
#include "engine/Strings.h"
#include "model/Batch.h"
#include "model/GameConfig.h"
#include "model/Player.h"
#include "model/Portraits.h"
#include "model/World.h"
#include "persistence/EncryptionCode.h"
#include "screens/AreaSwitch.h"
#include "screens/StartGame.h"
#include "server/LoginRole.h"
#include "server/SharedRecord.h"
#include "shell/Panel.h"
#include "shell/TextEntry.h"
#include "shell/UIManager.h"
#include "shop/GiftCode.h"

namespace {
bool alreadyNextCDK = true; // no code is on its way

Task Redeem(std::string code) {
    bool redeemed = co_await Increment::GetCDK(code);
    if (redeemed)
        TextEntry::Close();
}
}

std::string Increment::GetName() const {
    std::string names = EncryptionCode::Decrypt(Resources::Text("Config/Names"));
    auto list = Split(names, "^");
    return std::string(Trim(list[static_cast<std::size_t>(Random::Whole(0, static_cast<int>(list.size()) - 1))]));
}

void Increment::ChangenickName(std::function<bool()> pay) const {
    auto rename = [pay = std::move(pay)](const std::string& typed) {
        std::string name(Trim(typed));
        if (std::string refusal = NameRefusal(name); !refusal.empty())
            return Game().ShowTip(refusal);
        if (!pay())
            return;
        Player& role = *Player::current;
        role.nickName = name;
        role.mo->nickList += name + "^";
        TextEntry::Close();
        Game().ShowRollTip("修改成功");
        Game().UpdateTopUI(false, false);
        Game().SaveGame(false);
    };
    TextEntry::Open(
        {"更名换姓", "请输入新的昵称", "确认修改", std::move(rename), [] { return Increment().GetName(); }});
}

void Increment::CDK() const {
    constexpr int LongestPasted = 99;
    std::string copied = Application::Clipboard();
    if (CountCharacters(copied) > LongestPasted)
        copied.clear();
    auto redeem = [](const std::string& typed) { LoginRole::instance->Run(Redeem(std::string(Trim(typed)))); };
    TextEntry::Open({"激活码兑换", "请输入激活码", "确认兑换", redeem, {}, copied});
    if (!GameConfig::EditorVersion())
        Game().ShowTip("CDK以群里的机器人回复为主\n大多礼包都是有时间限制的\n每天都会有低保福利不要错过哦");
}

TaskOf<bool> Increment::GetCDK(std::string code) {
    constexpr int ShortestCode = 5;
    if (code == AreaSwitch::AreaPhrase) {
        Game().ShowTip("换区将清空所有数据\n找回需要联系客服\n如确定要换区再回到刚刚的页面换区即可\n请谨慎操作");
        co_return false;
    }
    if (CountCharacters(code) < ShortestCode) {
        Game().ShowTip(std::string("在群里回复“") + (code.empty() ? "礼包" : "CDK") + "”即可得到CDK...");
        co_return false;
    }
    if (!alreadyNextCDK) {
        Game().ShowRollTip("还没有准备好。。。");
        Game().ShowRollTip("长时间无反应需要重启游戏");
        co_return false;
    }
    Switched asking(alreadyNextCDK, false);
    int area = LoginRole::Merge(LoginRole::instance->pdd.areaId);
    SharedRecord<CDKList> gifts({.name = "CDKAccount", .area = area});
    auto codes = co_await gifts.Read();
    // Back in the login scene there is no bag; the code stays good.
    bool redeemed =
        codes && UIManager::instance && ParseCDK(*Player::current, *codes, code, LoginRole::instance->nowtime);
    co_return redeemed;
}

void Increment::ChangeSex(Player& role) const {
    role.sex = !role.sex;
    Game().ShowTip("更换性别成功");
    ChangeIcon(role, nullptr);
    Game().UpdateTopUI(false, false);
    Game().SaveGame(false);
}

bool Increment::FitsPortrait(const Player& role, int portrait) const {
    bool fits = (portrait < FirstWoman) == role.sex;
    if (!fits)
        Game().ShowRollTip("无法使用异性头像。。。");
    return fits;
}

void Increment::ChangeIcon(Player& role, const Item* portrait) const {
    int icon = portrait ? portrait->smalltype : role.sex ? FirstMan : FirstWoman;
    if (!FitsPortrait(role, icon))
        return;
    role.iconpath = icon;
    ShowIcon(role);
}

void Increment::ShowIcon(const Player& role) const {
    OnCanvas("Top/Icon").Get<Image>()->SetSprite(PortraitPath(role.iconpath));
}

void Increment::ResetSkill(Player& role) const {
    constexpr float FirstToldLevel = 11;
    role.heart1.skill1.use = true;
    role.skill.fill(std::make_shared<Skill>(role.heart1.skill1));
    if (role.level >= FirstToldLevel)
        Game().ShowRollTip("技能已经重置");
}

void Increment::SpeInit(Player& role) const {
    auto level = [&](Equipment::Place place) {
        return numbers::ToInt(role.equipmentlist[place] ? role.equipmentlist[place]->level : 0);
    };
    role.BaseEquipmentInit(false);
    role.BaseHiddenWeapon(level(Equipment::HiddenWeapon));
    role.BaseMounts(level(Equipment::Mount));
    role.BaseArmor(level(Equipment::Fashion));
}
