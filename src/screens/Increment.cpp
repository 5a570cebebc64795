#include "screens/Increment.h"
#include "engine/Controls.h"
#include "engine/Numbers.h"
#include "engine/Random.h"
#include "engine/Resources.h"
#include "engine/Strings.h"
#include "model/Player.h"
#include "persistence/EncryptionCode.h"
#include "shell/UIManager.h"
#include "shell/ZederAvar.h"

namespace {
constexpr int FirstMan = 100, FirstWoman = 200;
}

std::string PortraitPath(int iconpath) {
    return (iconpath >= FirstWoman ? "icon/Girl/" : "icon/Boy/") + numbers::Text(iconpath);
}

std::string Increment::GetName() const {
    std::string names = EncryptionCode::Decrypt(Resources::Text("Config/Names"));
    auto list = Split(names, "^");
    return std::string(Trim(list[static_cast<std::size_t>(Random::Whole(0, static_cast<int>(list.size()) - 1))]));
}

void Increment::ChangeIcon(Player& role, const Item* portrait) const {
    int icon = portrait ? portrait->smalltype : role.sex ? FirstMan : FirstWoman;
    if ((icon < FirstWoman) != role.sex)
        return ZederAvar::instance->ShowRollTip("无法使用异性头像。。。");
    role.iconpath = icon;
    ShowIcon(role);
}

void Increment::ShowIcon(const Player& role) const {
    UIManager::instance->tran->At("Top/Icon").Get<Image>()->SetSprite(PortraitPath(role.iconpath));
    // pending: Partner/TopUI/Icon
}

void Increment::ResetSkill(Player& role) const {
    constexpr float FirstToldLevel = 11;
    role.heart1.skill1.use = true;
    role.skill.fill(std::make_shared<Skill>(role.heart1.skill1));
    if (role.level >= FirstToldLevel)
        ZederAvar::instance->ShowTip("技能已经重置");
}

void Increment::SpeInit(Player& role) const {
    enum Slot : std::size_t { Fashion = 8, Mount = 9, HiddenWeapon = 11 };
    auto level = [&](Slot slot) {
        return numbers::ToInt(role.equipmentlist[slot] ? role.equipmentlist[slot]->level : 0);
    };
    role.BaseEquipmentInit(false);
    role.BaseHiddenWeapon(level(HiddenWeapon));
    role.BaseMounts(level(Mount));
    role.BaseArmor(level(Fashion));
}
