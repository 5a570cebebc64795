/*
 * Changes a role's name, sex and portrait, and sets up its skill slots and special equipment
 * again. The class holds no state, so callers use a temporary object and pass the role in, except
 * for renaming, which works on the current player. ChangeSex relies on ChangeIcon for a fitting
 * portrait, and ChangeIcon on FitsPortrait.
 */
#include "screens/Increment.h"
#include "engine/Numbers.h"
#include "engine/Object.h"
#include "engine/Random.h"
#include "engine/Resources.h"
#include "engine/Strings.h"
#include "model/Player.h"
#include "model/Portraits.h"
#include "model/World.h"
#include "persistence/EncryptionCode.h"
#include "shell/Names.h"
#include "shell/Panel.h"
#include "shell/TextEntry.h"

namespace {
std::string DefaultNames() {
    return EncryptionCode::Decrypt(Resources::Text("Config/Names"));
}
}

bool Increment::ContainDefaultName(const std::string& nick) const {
    return Contains(DefaultNames(), nick);
}

std::string Increment::GetName() const {
    std::string names = DefaultNames();
    auto list = Split(names, "^");
    return std::string(Trim(Random::OneOf(list)));
}

void Increment::ChangenickName(std::function<bool()> pay) const {
    auto rename = [pay = std::move(pay)](const std::string& typed) {
        std::string name(Trim(typed));
        if (std::string refusal = NameRefusal(name); !refusal.empty())
            return FaultOf(name, "") == NameFault::Length ? Game().ShowRollTip(refusal) : Game().ShowTip(refusal);
        Player& role = *Player::current;
        if (name == role.nickName)
            return Game().ShowTip(SameName);
        // Payment comes after every check, so a refused or unchanged name costs nothing. If it
        // fails, the name stays and the entry window isn't closed here.
        if (!pay())
            return;
        role.nickName = name;
        // Each new name is appended with its own separator, so two changes add "A^B^".
        role.mo->nickList += name + "^";
        TextEntry::Close();
        Game().ShowRollTip("修改成功");
        Game().UpdateTopUI(false, false);
        Game().SaveGame(false);
    };
    TextEntry::Open(
        {"更名换姓", "请输入新的昵称", "确认修改", std::move(rename), [] { return Increment().GetName(); }});
}

void Increment::ChangeSex(Player& role) const {
    role.sex = !role.sex;
    Game().ShowTip("更换性别成功");
    // The sex must be flipped before this call, since a null portrait selects the first one of the
    // role's present sex.
    ChangeIcon(role, nullptr);
    Game().UpdateTopUI(false, false);
    Game().SaveGame(false);
}

bool Increment::FitsPortrait(const Player& role, int portrait) const {
    return (portrait < FirstWoman) == role.sex;
}

void Increment::ChangeIcon(Player& role, const Item* portrait) const {
    int icon = portrait ? portrait->smalltype : role.sex ? FirstMan : FirstWoman;
    // A portrait of the other sex leaves iconpath and the top bar as they were.
    if (!FitsPortrait(role, icon))
        return Game().ShowRollTip("无法使用异性头像。。。");
    role.iconpath = icon;
    ShowIcon(role);
}

void Increment::ShowIcon(const Player& role) const {
    OnCanvas("Top/Icon").SetSprite(PortraitPath(role.iconpath));
}

void Increment::ResetSkill(Player& role) const {
    constexpr float FirstToldLevel = 11;
    role.heart1.skill1.use = true;
    // The skill is copied once and every slot points to that one copy. It is marked as usable
    // beforehand so that the copy is too.
    role.skill.fill(std::make_shared<Skill>(role.heart1.skill1));
    if (role.level >= FirstToldLevel)
        Game().ShowRollTip("技能已经重置");
}

void Increment::SpeInit(Player& role) const {
    auto level = [&](Equipment::Place place) {
        // An empty place counts as level 0.
        return numbers::ToInt(role.equipmentlist[place] ? role.equipmentlist[place]->level : 0);
    };
    role.BaseEquipmentInit(false);
    role.BaseHiddenWeapon(level(Equipment::HiddenWeapon));
    role.BaseMounts(level(Equipment::Mount));
    role.BaseArmor(level(Equipment::Fashion));
}
