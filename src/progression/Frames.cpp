/*
 * Keeps the frames' rules in one table, Groups: twelve groups of five consecutive ids, each with a
 * counter function, five rising thresholds and the texts around them. The functions here first
 * turn a frame id into its group, then compare or print the counter and the threshold. Offer is
 * the entry for a press; through a question it leads to Unlock, which adds the id to the role's
 * sidelist, or to UseNewIcon, which puts it in iconside. Both of these save the game.
 */
#include "progression/Frames.h"
#include "engine/Numbers.h"
#include "model/Brief.h"
#include "model/NumberFormat.h"
#include "model/World.h"
#include <algorithm>
#include <cmath>

namespace frames {
namespace {

constexpr int FramesPerGroup = 5;
constexpr float PowerScale = 1e-8f; // power is counted in 亿

// One function is made for each counter, so that the table can hold plain function pointers beside
// Vip, Power and Level.
template <int BaseItem::*counter>
double Hits(const Player& role) {
    return role.*counter;
}
double LastBlows(const Player& role) {
    return role.lastOv;
}
double Vip(const Player& role) {
    return role.Vip();
}
double Power(const Player& role) {
    return role.ce * PowerScale;
}
// A level of 254.9 counts as 254 and doesn't earn the frame for 255.
double Level(const Player& role) {
    return std::trunc(role.level);
}

struct Group {
    std::string_view name;
    double (*counter)(const Player&);
    std::array<int, FramesPerGroup> thresholds;
    const char *before, *unit = "", *slash = "/";
};

// The order fixes which ids belong to a group, so moving a row gives unlocked ids another meaning.
constexpr Group Groups[Count / FramesPerGroup] = {
    {"触发天罚", Hits<&Player::tfhit>, {1, 5, 25, 125, 625}, "<color=red>黄昏和帮派boss触发天罚技能</color>达到", "次"},
    {"触发越战越勇",
     Hits<&Player::yzyyhit>,
     {1, 5, 25, 125, 625},
     "<color=red>黄昏和帮派boss触发越战越勇技能</color>达到",
     "次"},
    {"触发独孤九剑",
     Hits<&Player::dgjjhit>,
     {1, 2, 4, 8, 16},
     "<color=red>黄昏和帮派boss触发独孤九剑技能</color>达到",
     "次"},
    {"给BOSS加血",
     Hits<&Player::xxhit>,
     {1, 6, 36, 216, 1296},
     "<color=red>给黄昏和帮派boss加血次数</color>达到",
     "次"},
    {"击杀BOSS", LastBlows, {1, 2, 4, 8, 16}, "<color=red>击杀黄昏和帮派boss</color>达到", "次"},
    {"被BOSS击杀", Hits<&Player::diehit>, {1, 2, 4, 8, 16}, "<color=red>被黄昏和帮派boss击杀</color>达到", "次"},
    {"世界BOSS回合", Hits<&Player::htc>, {210, 600, 1800, 5400, 10800}, "参与世界Boss<color=red>总回合</color>达到"},
    {"世界BOSS伤害",
     Hits<&Player::allhit>,
     {10'000, 100'000, 1'000'000, 10'000'000, 100'000'000},
     "参与世界Boss\n<color=red>总伤害</color>达到",
     "亿",
     "亿/"},
    {"VIP 4至8", Vip, {4, 5, 6, 7, 8}, "<color=red>VIP等级</color>达到"},
    {"VIP 9至13", Vip, {9, 10, 11, 12, 13}, "<color=red>VIP等级</color>达到"},
    {"角色战力", Power, {100, 500, 2500, 12500, 62500}, "<color=red>角色战力</color>达到", "亿"},
    {"角色等级", Level, {255, 299, 349, 399, 449}, "<color=red>角色等级</color>达到"},
};

// Id 800'008 gives 7 / 5 = 1, the second group, and in GetStand 7 % 5 = 2, its threshold 25. The
// id must be a frame's, since nothing here checks the index.
const Group& GroupWith(int id) {
    return Groups[(id - FirstId) / FramesPerGroup];
}

// Groups in 亿 are scaled back to the full number before shortening: a threshold of 12500 becomes
// 1.25e12.
std::string Label(const Group& group, double count) {
    return std::string_view(group.unit) == "亿" ? BriefText(count / PowerScale) : BriefText(count) + group.unit;
}

void Unlock(Player& role, int id) {
    // Checked again when the question is answered, since a second entry in sidelist would count as
    // one more unlocked frame.
    if (IsUnlocked(role, id))
        return Game().ShowTip("已经拥有该物品");
    role.log->sidelist.push_back(id);
    Game().UpdateTopUI(false, true);
    Game().SaveGame(false);
}

void UseNewIcon(Player& role, int id) {
    role.iconside = id;
    Game().UpdateTopUI(true, false);
    Game().SaveGame(false);
}

}

int GetStand(int id) {
    return id >= FirstId && id < FirstId + Count
               ? GroupWith(id).thresholds[static_cast<std::size_t>((id - FirstId) % FramesPerGroup)]
               : 0;
}

std::string_view GroupName(int id) {
    return GroupWith(id).name;
}

std::string RequirementLabel(int id) {
    return Label(GroupWith(id), GetStand(id));
}

std::string ProgressLabel(const Player& role, int id) {
    return Label(GroupWith(id), GroupWith(id).counter(role));
}

bool IsEarned(const Player& role, int id) {
    return GroupWith(id).counter(role) >= GetStand(id);
}

// Looks only at the saved list, so a frame stays unlocked even if its counter falls.
bool IsUnlocked(const Player& role, int id) {
    return std::ranges::count(role.log->sidelist, id) > 0;
}

std::string ConditionOf(const Player& role, int id) {
    const Group& group = GroupWith(id);
    // Power is printed from the full ce, not in 亿. World boss damage is already counted in 亿, so
    // its slash carries the unit: 3亿/10000亿.
    std::string reached = group.counter == Power ? ConvertNum2(role.ce) : numbers::Fixed(group.counter(role), 0);
    return group.before + reached + group.slash + numbers::Text(GetStand(id)) + group.unit;
}

// The answers keep a reference to the role, which must still exist when the player chooses.
void Offer(Player& role, int id) {
    std::string condition = ConditionOf(role, id);
    if (IsUnlocked(role, id))
        Game().Confirm(
            condition + "\n已经解锁当前头像框,是否要使用", [&role, id] { UseNewIcon(role, id); }, "使用");
    else if (IsEarned(role, id))
        Game().Confirm(
            condition + "\n已经满足解锁条件\n解锁后增加全属性10000点,是否要解锁", [&role, id] { Unlock(role, id); },
            "解锁");
    else
        Game().ShowTip("当前头像框未解锁\n解锁条件：\n" + condition);
}

}
