/*
 * Holds the table of skills and the rules for naming, raising, ordering and learning them. Lookups
 * go through Find, which turns an unknown id into the plain blow. RaiseSkill and SwapSkills change
 * the partner's list and save it, while Learn only writes the slot and leaves saving to its
 * caller.
 */
#include "partner/Skills.h"
#include "engine/Lists.h"
#include "engine/Strings.h"
#include "partner/Words.h"

namespace partner {
namespace {

// The sword art's names by level, starting from 0, which nobody has.
constexpr auto SwordSkills =
    "基本剑术 狂风剑法 追风剑法 回风剑法 霜寒剑法 龙吟剑法 破空剑法 落花剑法 无极剑法 烈火剑法 独孤剑法 "
    "龙腾剑法 倚天剑法 狂龙剑法 九天剑法 破灭剑法 天罡剑法 天魔剑法 紫电剑法 无双剑法 万剑归宗 "
    "破云剑法 雷霆剑法 幻影剑法 碧水剑法 玄冰剑法 烈焰剑法 玄冥剑法 雪影剑法 星火剑法 破浪剑法 "
    "星陨剑法 雪魂剑法 星辰剑法 风雷剑法 破魂剑法 雪魄剑法 斩月剑法 龙翔剑法 影舞剑法 星光剑法 "
    "虎啸剑法 星河剑法 九曜剑法 雪羽剑法 幻风剑法 玄月剑法 碧波剑法 幻梦剑法 紫薇剑法 雷神剑法";

struct SkillRow {
    std::string_view id;
    const char *name, *material;
    int lastLevel;
};
// The sword art has no name here because SkillName picks one by level.
constexpr SkillRow Skills[] = {
    {SwordArt, "", "62131", 50}, {Wrath, "天罚", "62132", 30}, {Frenzy, "越战越勇", "62133", 50}};

// Returns a copy, since the fallback row is made on the spot.
SkillRow Find(std::string_view id) {
    const SkillRow* known = FindIn(Skills, id, &SkillRow::id);
    return known ? *known : SkillRow{PlainBlow, "普通攻击", "", 0};
}

// Levels 1 to 20 read the table, and lower ones cost as level 1. Level 25 costs 1000 + 300 * 5 =
// 2500, and level 35 costs 4000 + 500 * 5 = 6500; the two formulas meet at level 30 with 4000.
int CostAt(int level) {
    constexpr int First[] = {10,  20,  30,  40,  50,  70,  90,  110, 130, 150,
                             200, 250, 310, 380, 460, 550, 650, 760, 880, 1010};
    if (level <= std::ssize(First))
        return First[std::max(level, 1) - 1];
    return level <= 30 ? 1000 + 300 * (level - 20) : 4000 + 500 * (level - 30);
}

}

std::string SkillName(const SkillInfo& skill) {
    static const auto swordSkills3 = Words(SwordSkills);
    return skill.id == SwordArt ? std::string(NearestRow(swordSkills3, skill.level)) : Find(skill.id).name;
}

std::string GetSkillNick(const SkillInfo& skill) {
    return (Find(skill.id).id == PlainBlow ? "" : Lv(skill.level)) + SkillName(skill);
}

std::string GetSkillIntroduce(const SkillInfo& skill) {
    if (Find(skill.id).id == PlainBlow)
        return "普通的一次攻击";
    return Lv(skill.level) + "<color=orange>" + SkillName(skill) + "</color>\n" + CatalogueItem(skill.id).introduce;
}

bool Knows(const PlayerCopy& pc, std::string_view skill) {
    return Has(pc.skilllist, skill, &SkillInfo::id);
}

std::string MaterialOf(std::string_view skill) {
    return Find(skill).material;
}

// The plain blow's last level is 0, so it has no price at level 0 or above.
std::optional<int> SkillCost(const SkillInfo& skill) {
    if (skill.level >= Find(skill.id).lastLevel)
        return std::nullopt;
    return CostAt(skill.level);
}

// `slot` isn't checked and must be a valid index. A missing price has two causes, told apart by
// whether the skill has a material.
void RaiseSkill(Partner& p, std::size_t slot) {
    SkillInfo& skill = p.pc.skilllist[slot];
    std::string material = MaterialOf(skill.id);
    auto cost = SkillCost(skill);
    if (!cost)
        return p.world.ShowTip(material.empty() ? "普通攻击不能升级" : "该技能已经达到满级");
    if (std::int64_t held = p.bag.Count(material); held < *cost)
        return p.world.ShowTip("材料不足，需要" + GetQualityColor(CatalogueItem(material)) + "*" + Text(held) + "/" +
                               Text(*cost));
    p.bag.AddItem(material, -*cost);
    skill.level++;
    p.world.ShowToast("技能升级成功");
    p.RefreshAndSave();
}

void SwapSkills(Partner& p, std::size_t slot, std::size_t other) {
    std::swap(p.pc.skilllist[slot], p.pc.skilllist[other]);
    p.world.ShowToast("更换技能顺序成功");
    p.RefreshAndSave();
}

// Doesn't test whether the skill is known already; Knows answers that. Among equally weak slots
// the first one is replaced.
bool Learn(Partner& p, const std::string& skill) {
    constexpr int Kept = 99; // above every level
    auto& slots = p.pc.skilllist;
    auto strength = [](const SkillInfo& slot) { return slot.id == Wrath || slot.id == Frenzy ? Kept : slot.level; };
    auto slot = skill == SwordArt ? std::ranges::find(slots, PlainBlow, &SkillInfo::id)
                                  : std::ranges::min_element(slots, {}, strength);
    // An end iterator must be refused before `slot` is used. The search for the weakest skill
    // gives one only when the list is empty.
    if (p.Refuses(slot == slots.end() ? "已经学会此技能\n五个技能位都满了" : ""))
        return false;
    slot->id = skill;
    slot->level = 1;
    return true;
}

}
