/*
 * Turns the experience, books and materials that the player has gathered into lasting strength.
 * Cultivate tries the door first and then raises hearts, while Tend works through skills,
 * meridians and accessories until the bag or the player's state stops it. The fields counted and
 * owed carry over from one call to the next, so one Growing object has to last: a new one starts
 * from zero and would count the diary's whole experience again.
 */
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

// The skills that a disciple of 天山 fights with, in the order of the slots.
constexpr const char* Favourites[skills::Slots] = {"天罚", "乾坤一掷", "鬼雾水刃", "越战越勇", "飞雪龙闪"};
constexpr int SkillEntries = 36;

// The lowest of the hearts that the next breakthrough looks at: three up to the second, eight for the third, then all.
Heart& LowestHeart(Player& role) {
    int counting = role.rb < Rebirth::Two ? 3 : role.rb == Rebirth::Two ? 8 : HeartCount;
    Heart* lowest = &role.heart1;
    // Hearts are numbered from 1, and heart1 is the starting value. On a tie the lower number
    // wins: levels 4, 3, 3 give the second heart.
    for (int i = 2; i <= counting; i++)
        if (role.HeartAt(i).CurrentLevel() < lowest->CurrentLevel())
            lowest = &role.HeartAt(i);
    return *lowest;
}

}

void Growing::Cultivate() {
    // Comes first because passing a door changes what RaiseHearts works with: how many hearts
    // LowestHeart compares, and whether the limit of owed is lifted.
    BreakThrough();
    RaiseHearts();
    simulation.diary.BookPurses();
}

// Spends on the hearts what is owed to them. Before a door all his experience goes there, since it can't raise his
// level.
void Growing::RaiseHearts() {
    // The exchange moves counted up to the present, so no experience is shared out twice. With
    // counted at 1000 and the diary at 1500, owed grows by 150.
    owed += ShareOfHearts * (simulation.diary.experience - std::exchange(counted, simulation.diary.experience));
    float before = hearts::TotalLevel(role);
    while (role.heart1.use) {
        Heart& heart = LowestHeart(role);
        // With a scroll in hand the step is priced as an empty Cost, so neither his experience nor
        // owed holds it back.
        hearts::Cost cost = hearts::CountScrolls(role) >= 1 ? hearts::Cost{} : hearts::GetHeartExp(heart).value();
        if (cost.exp > role.Exp() || (cost.exp > owed && !realms::IsAtTheDoor(role)))
            break;
        // Noted before the attempt, so the diary learns the price even when the raise then fails.
        simulation.diary.NoteWantedPrice(Purse::Gold, cost.gold);
        if (!hearts::RaiseByOne(role, heart))
            break;
        // At a door a step may cost more than is owed. The debt then stops at zero, so later
        // hearts aren't charged for it.
        owed = std::max(owed - cost.exp, 0.);
    }
    if (hearts::TotalLevel(role) == before)
        return;
    simulation.diary.NoteOpening("心法");
    role.CalculateBaseAttribute();
}

void Growing::BreakThrough() {
    if (!realms::IsAtTheDoor(role))
        return;
    int level = numbers::ToInt(role.level);
    // try_emplace keeps the time of the first attempt at this level; later attempts find the same
    // door.
    Diary::Door& door = simulation.diary.doors.try_emplace(level, simulation.now).first->second;
    if (realms::Transfer(role)) {
        door.passed = simulation.now;
        return simulation.diary.NoteOpening("突破" + std::string(realms::NameOf(static_cast<int>(role.rb))));
    }
    // Overwrites the time on each failed attempt, so every need ends up with the last moment at
    // which it was still missing.
    for (const realms::Need& need : realms::Needs(role))
        if (!need.IsMet())
            door.lacked[need.name] = simulation.now;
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
            simulation.diary.NoteOpening(name + std::string("进阶"));
    while (accessories::MagicWeaponLV(role))
        simulation.diary.NoteOpening("法宝进阶");
}

void Growing::ChooseSkills() {
    for (int entry = 0; entry < SkillEntries; entry++) {
        const Skill& skill = skills::Entry(role, entry);
        if (!skill.use && simulation.Use("技能·" + skill.nickName))
            simulation.diary.NoteOpening(skill.nickName);
        // The place in Favourites is also the slot: 飞雪龙闪 is found at index 4 and goes into slot 4.
        auto slot = std::ranges::find(Favourites, skill.nickName);
        if (skill.use && slot != std::end(Favourites) && skills::MayEquip(role, skill))
            skills::SelectSkill(role, static_cast<int>(slot - Favourites), skill);
    }
}

void Growing::OpenMeridians() {
    while (!meridians::AllOpen(role)) {
        meridians::Step step = meridians::GetNum(role.Progress());
        // A step that ends a tier isn't held back by the herb count; any other waits until the bag
        // holds enough.
        if (!step.EndsTier() && simulation.bag.Count(meridians::HerbOf(role)) < step.need)
            return;
        meridians::Advance(role);
        simulation.diary.NoteOpening("筋脉" + numbers::Text(role.mo->jinmai + 1) + "重");
    }
}
