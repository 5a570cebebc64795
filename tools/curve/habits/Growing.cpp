#include "Growing.h"
#include "engine/Numbers.h"
#include "model/ActiveSkills.h"
#include "model/Gates.h"
#include "progression/Accessories.h"
#include "progression/Hearts.h"
#include "progression/MeridianSteps.h"
#include "progression/Realms.h"
#include "progression/Skills.h"
#include <algorithm>
#include <utility>

namespace {

constexpr double ShareOfHearts = 0.3; // of the experience won by playing

// What a disciple of 天山 strikes with, in the order of the slots.
constexpr const char* Favourites[skills::Slots] = {"天罚", "乾坤一掷", "鬼雾水刃", "越战越勇", "飞雪龙闪"};
constexpr int SkillEntries = 36;

// The second breakthrough asks for three hearts, the third for eight.
Heart& LowestHeart(Player& role) {
    int counting = role.rb < Rebirth::Two ? 3 : role.rb == Rebirth::Two ? 8 : HeartCount;
    Heart* lowest = &role.heart1;
    for (int i = 2; i <= counting; i++)
        if (role.HeartAt(i).CurrentLevel() < lowest->CurrentLevel())
            lowest = &role.HeartAt(i);
    return *lowest;
}

}

void Growing::Cultivate() {
    BreakThrough();
    RaiseHearts();
    life.diary.Count();
}

// Before a door all his experience goes there: it can't become levels.
void Growing::RaiseHearts() {
    owed += ShareOfHearts * (life.diary.experience - std::exchange(counted, life.diary.experience));
    float before = hearts::TotalLevel(role);
    while (role.heart1.use) {
        Heart& heart = LowestHeart(role);
        hearts::Cost cost = hearts::Scrolls(role) >= 1 ? hearts::Cost{} : hearts::GetHeartExp(heart).value();
        if (cost.exp > role.Exp() || (cost.exp > owed && !realms::AtTheDoor(role)))
            break;
        life.diary.Lacks(Purse::Gold, cost.gold);
        if (!hearts::RaiseByOne(role, heart))
            break;
        owed = std::max(owed - cost.exp, 0.);
    }
    if (hearts::TotalLevel(role) == before)
        return;
    life.diary.Opens("心法");
    role.CalculateBaseAttribute();
}

void Growing::BreakThrough() {
    if (!realms::AtTheDoor(role))
        return;
    int level = numbers::ToInt(role.level);
    Diary::Door& door = life.diary.doors.try_emplace(level, life.now).first->second;
    if (realms::Transfer(role)) {
        door.passed = life.now;
        return life.diary.Opens("突破" + std::string(realms::NameOf(static_cast<int>(role.rb))));
    }
    for (const realms::Need& need : realms::Needs(role))
        if (!need.Met())
            door.lacked[need.name] = life.now;
}

void Growing::Tend() {
    ChooseSkills();
    OpenMeridians();
    if (role.level >= gates::Home)
        AdvanceAccessories();
    role.CalculateBaseAttribute();
}

void Growing::AdvanceAccessories() {
    for (auto [track, name] :
         {std::pair{accessories::HiddenWeapon, "暗器"}, {accessories::Fashion, "时装"}, {accessories::Mount, "坐骑"}})
        while (accessories::Advance(role, track))
            life.diary.Opens(name + std::string("进阶"));
    while (accessories::MagicWeaponLV(role))
        life.diary.Opens("法宝进阶");
}

void Growing::ChooseSkills() {
    for (int entry = 0; entry < SkillEntries; entry++) {
        const Skill& skill = skills::Entry(role, entry);
        if (!skill.use && life.Use("技能·" + skill.nickName))
            life.diary.Opens(skill.nickName);
        auto slot = std::ranges::find(Favourites, skill.nickName);
        if (skill.use && slot != std::end(Favourites) && skills::MayEquip(role, skill))
            skills::SelectSkill(role, static_cast<int>(slot - Favourites), skill);
    }
}

void Growing::OpenMeridians() {
    while (!meridians::Finished(role)) {
        meridians::Step step = meridians::GetNum(role.Progress());
        if (!step.EndsTier() && life.bag.Count(meridians::HerbOf(role)) < step.need)
            return;
        meridians::Advance(role);
        life.diary.Opens("筋脉" + numbers::Text(role.mo->jinmai + 1) + "重");
    }
}
