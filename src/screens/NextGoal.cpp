#include "screens/NextGoal.h"
#include "battle/Stages.h"
#include "engine/Numbers.h"
#include "model/Gates.h"
#include "model/NumberFormat.h"
#include "model/Player.h"
#include "progression/Realms.h"
#include <algorithm>

namespace {
constexpr float FarOff = 10; // levels; a goal beyond them gives way to the next copy

struct Opening {
    int level;
    const char* what;
};
constexpr Opening Openings[] = {
    {10, "加入门派"},
    {15, "学会九部心法"},
    {gates::Bosses, "挑战BOSS"},
    {30, "村长送一套宝石"},
    {gates::SignIn, "每日签到"},
    {40, "换上40级装备"},
    {gates::Home, "洞府和活动"},
    {gates::Reforging, "重铸装备"},
    {gates::SecretRealms, "秘境"},
    {gates::Partner, "伙伴"},
    {gates::MagicWeapon, "法宝进阶"},
    {gates::Rankings, "登上排行榜"},
    {gates::GodSets[0], "第一件神装和襄阳之战"},
    {gates::Suits, "制作套装"},
    {gates::Guild, "帮派"},
    {gates::Twilight, "黄昏BOSS"},
    {gates::GodSets[1], "沧溟神装"},
    {gates::Tower, "外域通天塔"},
    {gates::GodSets[2], "神舞神装"},
    {gates::ImmortalRealm, "仙界"},
    {gates::City, "外城"},
    {gates::DreamRealms, "幻境"},
    {gates::Teams, "组队副本"},
    {gates::Dragon, "召唤神龙"},
    {gates::Pets, "宠物"},
    {gates::Nobility, "爵位"},
};

static_assert(gates::Activities == gates::Home && gates::Xiangyang == gates::GodSets[0], "they share a line above");

std::string LackingForTheDoor(const Player& role) {
    for (const realms::Need& need : realms::Needs(role))
        if (!need.Met() && !realms::PillOf(role))
            return "突破还差" + need.name + " " + ConvertNum2(need.owned) + "/" + ConvertNum2(need.needed);
    return "突破到" + std::string(realms::NameOf(static_cast<int>(role.rb) + 1));
}

std::shared_ptr<Map> NextCopy(const Player& role) {
    Maps copies = MapsInReach(role, MapType::Copy);
    auto next = std::ranges::find_if(copies, [&](const auto& copy) {
        const LogCopy* stage = FindLogCopy(role, copy->id);
        return copy->level > role.level && !(stage && stage->die);
    });
    return next == copies.end() ? nullptr : *next;
}
}

std::string NextGoal(const Player& role) {
    if (realms::AtTheDoor(role) && realms::HasNext(role))
        return LackingForTheDoor(role);
    auto next = std::ranges::find_if(Openings, [&](const Opening& one) { return role.level < one.level; });
    bool opens = next != std::end(Openings) && next->level <= role.LevelCap();
    auto level = static_cast<float>(opens ? next->level : role.LevelCap());
    if (auto copy = NextCopy(role); copy && copy->level < level && level > role.level + FarOff)
        return numbers::Text(copy->level) + "级：打通副本" + copy->nickName;
    if (opens)
        return numbers::Text(level) + "级：" + next->what;
    return realms::HasNext(role) ? numbers::Text(level) + "级：" + LackingForTheDoor(role) : "";
}
