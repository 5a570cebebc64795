/*
 * Holds the rules for the skill slots and puts the chosen skills into them. A list entry is turned
 * into a heart and a place within it, and a fixed table tells which sect owns it. For the active
 * row the rules are split: MayEquip judges sect, repeats and passive skills, while SelectSkill
 * checks that the heart and the skill are learned, so MayEquip has to be asked first. For the
 * second row SelectExtraSkill makes all the checks itself.
 */
#include "progression/Skills.h"
#include "engine/Strings.h"
#include "model/ActiveSkills.h"
#include "model/ImmortalSkills.h"
#include "model/Sects.h"
#include "model/World.h"
#include <algorithm>

namespace skills {
namespace {

constexpr int SkillsPerHeart = 4;
constexpr auto PlainSword = "基本剑术"; // the one skill that may fill every slot

// The list entries of each sect, counted from 1.
constexpr int SectEntries[][3] = {{5, 11, 17}, {6, 30, 12}, {25, 13, 7}, {8, 14, 21}, {9, 15, 31}, {16, 10, 32}};

bool AnyIn(const auto& slots, auto test) {
    return std::ranges::any_of(slots, [&](const auto& held) { return held && test(held->nickName); });
}

// Goes by the description: a skill without 弟子可以学习 in it belongs to no sect here. For the others
// `targetCount` is compared with the number of the role's sect.
bool IsOfAnotherSect(const Player& role, const Skill& skill) {
    return skill.id != role.heart1.skill1.id && Contains(skill.introduce, "弟子可以学习") &&
           static_cast<int>(role.art) != skill.targetCount;
}

// All skills with 天罚 in their names count as the same one, so the row can take only one of them.
bool IsEquipped(const Player& role, const Skill& skill) {
    return skill.nickName != PlainSword && AnyIn(role.skill, [&](const std::string& held) {
               return held == skill.nickName || (Contains(held, "天罚") && Contains(skill.nickName, "天罚"));
           });
}

bool AreOfAKind(std::string_view one, std::string_view other) {
    return ForerunnerOf(one) == other || ForerunnerOf(other) == one;
}

bool Refuse(const std::string& why) {
    Game().ShowTip(why);
    return false;
}

}

Skill& Entry(Player& role, int entry) {
    // Entry 35 gives heart 35 / 4 + 1 = 9 and place 35 % 4 = 3, its fourth skill. The range isn't
    // checked here.
    return *role.HeartAt(entry / SkillsPerHeart + 1).Skills()[static_cast<std::size_t>(entry % SkillsPerHeart)];
}

std::optional<Art> SectOf(int entry) {
    // The row's position is the number of the sect, so the loop must refer to the rows and not
    // copy them. Entry 4 is sought as 5 and found in row 0.
    for (const auto& entries : SectEntries)
        if (std::ranges::count(entries, entry + 1))
            return static_cast<Art>(&entries - SectEntries);
    return std::nullopt;
}

bool IsOffered(Player& role, int entry) {
    auto sect = SectOf(entry);
    return sect ? *sect == role.art : Entry(role, entry).use;
}

bool IsPassive(const Skill& skill) {
    return Contains(skill.introduce, "被动");
}

bool MayEquip(const Player& role, const Skill& skill) {
    bool foreign = IsOfAnotherSect(role, skill), equipped = IsEquipped(role, skill);
    bool secret = IsKeptFrom(role.art, skill.nickName);
    if (foreign)
        Game().ShowRollTip("无法使用其他门派的技能");
    if (equipped)
        Game().ShowRollTip("技能列表已经有这个技能了");
    if (secret)
        Game().ShowTip("此技能根据全区全服职业最少的2个门派独有，会不定期根据情况变更为其他门派，"
                       "当前为慕容和少林专属特技");
    return !foreign && !equipped && !secret && !IsPassive(skill);
}

bool SelectSkill(Player& role, int slot, const Skill& skill) {
    // Must come first, as the index picks the heart just below.
    if (skill.heartIndex < 1 || skill.heartIndex > HeartCount) {
        Game().ShowRollTip("此技能书暂未开放");
        return false;
    }
    if (const Heart& heart = role.HeartAt(skill.heartIndex); !heart.use)
        return Refuse("只有学习了" + heart.nickName + "才可使用该技能");
    if (!skill.use)
        return Refuse("你还没有学会这个技能");
    role.skill[static_cast<std::size_t>(slot)] = std::make_shared<Skill>(skill);
    Game().ShowRollTip("更换技能成功");
    Game().SaveGame(false);
    return true;
}

bool SelectExtraSkill(Player& role, int slot, const Skill& skill) {
    auto& slots = role.mo->alreadySkill;
    if (skill.nickName != PlainSword) {
        // The slot to be filled is compared, too, so a skill can't directly replace one of its own
        // kind.
        if (AnyIn(slots, [&](const std::string& held) { return held == skill.nickName; }))
            return Refuse("不能装备相同的技能");
        if (AnyIn(slots, [&](const std::string& held) { return AreOfAKind(held, skill.nickName); }))
            return Refuse("不能装备同类型的技能");
    }
    // The list may be shorter than the row of slots.
    while (std::ssize(slots) < Slots)
        slots.push_back(std::make_shared<Skill>());
    slots[static_cast<std::size_t>(slot)] = std::make_shared<Skill>(skill);
    return true;
}

}
