/*
 * Holds the table of a guild's buildings and works out what a level gives, what the next one costs
 * and whether a building may rise. A row points at its level in GangBuild and at the function for
 * its bonus, so the same code serves them all. Upgrade checks, raises the level, takes the gold
 * and then calls NumPepole, because the guild stores caps that are derived from the levels.
 */
#include "guild/Buildings.h"
#include "engine/Numbers.h"
#include "engine/Strings.h"
#include "guild/Posts.h"
#include "model/NumberFormat.h"
#include "model/SharedLimits.h"
#include <algorithm>
#include <cmath>

namespace {
constexpr float Trillion = 1e12f;

// Level 0 allows 9999 members and level 10 allows 5 * 10 * 11 + 9999 = 10549.
int MemberCap(double level) {
    return numbers::ToInt(5 * level * (level + 1) + 9999);
}

// The gold up to which the treasury takes donations; a boss's gold may exceed it. It is worked out in floats, like the
// prices: every game must come to the same last digit.
float TreasuryCap(double level) {
    // Level 0 gives 101 trillion, and level 10 gives 100 + 1024 = 1124 trillion.
    return numbers::ToFloat(1e14f + numbers::ToFloat(std::pow(2, level)) * Trillion);
}

// The step is in tenths of a percent so that it can be an integer template argument: Percent<15>
// at level 3 gives 45 / 10 = 4.5.
template <int TenthsPerLevel>
std::string Percent(double level) {
    return numbers::Text(level * TenthsPerLevel / 10);
}

std::string Members(double level) {
    return numbers::Text(MemberCap(level));
}

std::string Coins(double level) {
    return ConvertNum2(TreasuryCap(level));
}

std::string EnergySaved(double level) {
    return numbers::Text(BattleCrySaving(numbers::ToInt(level)));
}

// A button is also the subject of an upgrade's Deed, and MarkIn finds the building by it, so
// buttons must stay distinct and a renamed one no longer matches a note that is still waiting.
constexpr Building AllBuildings[] = {
    {"Level", "帮会", &GangBuild::Level, "其他建筑等级不可超过帮会等级。", Members, "人",
     "\n当前总人数为：{now}\n下级总人数为：{next}"},
    {"Gold", "金库", &GangBuild::Gold,
     "金库，捐献的金币都会放在这里，但是不能超过上限，金库的资金用于提升帮会和其他建筑的等级。", Coins, "金币",
     "\n当前金库可存放{now}金币\n下级可存放：{next}金币"},
    {"Shop", "商店", &GangBuild::Shop, "商店会产出珍贵的道具，等级越高东西越多也就越珍贵"},
    {"Attack", "攻击", &GangBuild::Attack, "攻击，可提升成员的基础物理攻击，每级5%", Percent<50>},
    {"Defence", "防御", &GangBuild::Defence, "防御，可提升成员的基础物理防御，每级5%", Percent<50>, "%",
     "\n当前防御加成：{now}%\n下级加成：{next}%"},
    {"HP", "生命", &GangBuild::HP, "生命，可提升成员的生命上限，每级5%", Percent<50>, "%",
     "\n当前加成：{now}\n下级生命加成：{next}%"},
    {"Money", "金币", &GangBuild::Money, "金币，可提升成员获取金币的收益，每级25%", Percent<250>},
    {"Hitrate", "命中", &GangBuild::Hitrate, "命中，可提升成员的命中概率，每级1%，角色的总命中率上限为95%",
     Percent<10>},
    {"Dodge", "闪避", &GangBuild::Dodge, "闪避，可提升成员的闪避概率，每级1%，角色的总闪避率上限为95%", Percent<10>},
    {"Crit", "暴击", &GangBuild::Crit, "暴击，可提升成员的暴击概率，每级1%，角色的总暴击率上限为95%", Percent<10>},
    {"Exp", "经验", &GangBuild::EXP, "经验，可提升成员获取经验的收益，每级15%", Percent<150>},
    {"Reduce", "减伤", &GangBuild::Reduce, "减伤，可提升成员的减免伤害，每级1.5%", Percent<15>},
    {"CritValue", "暴伤", &GangBuild::CritValue, "暴伤，可提升成员的暴击伤害，每级10%", Percent<100>},
    {"FinalValue", "最终", &GangBuild::FinalValue, "最终，可提升成员的最终伤害，每级5%", Percent<50>},
    {"NoDie", "不死", &GangBuild::NoDie,
     "不死，可提升成员的不死之身技能触发概率，每级1%，此加成不受技能本身的限制且无上限", Percent<10>},
    {"GreenFire", "青炎", &GangBuild::GreenFire,
     "青炎，可提升成员的复活青炎技能触发概率，每级1%，此加成不受技能本身的限制且无上限", Percent<10>},
    {"BattleCry", "战吼", &GangBuild::BattleCry,
     "战吼，可降低襄阳活动的精力消耗，每级降低1点精力消耗，最多35点；超过52级后只降低10点", EnergySaved, "点精力",
     "\n当前加成：{now}\n下级加成：{next}"},
};
}

std::span<const Building> Buildings() {
    return AllBuildings;
}

std::string Building::Described(const Gang& gang) const {
    std::string text = std::string(description) + "\n\n\n当前等级：" + numbers::Text(LevelIn(gang));
    if (!bonus)
        return text + "\n当前加成：无\n下级加成：无";
    // Adding 1.0 shows the next level's bonus even for a building that is already at its highest
    // level.
    return text + Replace(Replace(outlook, "{now}", bonus(LevelIn(gang))), "{next}", bonus(LevelIn(gang) + 1.0));
}

double Building::UpgradeGold(const Gang& gang) const {
    // The first upgrade, from level 0, costs 1 trillion. From level 10 the guild pays 1024
    // trillion and another building about 117 trillion.
    return numbers::ToFloat(std::pow(IsTheGuild() ? 2.f : 1.61f, static_cast<float>(LevelIn(gang))) * Trillion);
}

bool Building::IsAtGuildLevel(const Gang& gang) const {
    // With the guild at level 8, another building may rise from 7 to 8 but not to 9. The guild
    // itself is exempt, or it could never rise.
    return !IsTheGuild() && LevelIn(gang) >= gang.gangBuild.Bounded().Level;
}

bool Building::IsAtHighestLevel(const Gang& gang) const {
    return LevelIn(gang) == shared_limits::HighestBuilding;
}

int BattleCrySaving(int level) {
    constexpr int Most = 35, LastFullLevel = 52, Afterwards = 10;
    // Levels 35 to 52 save 35, and from 53 on the saving falls to 10.
    return level > LastFullLevel ? Afterwards : std::min(level, Most);
}

void NumPepole(Gang& gang) {
    GangBuild levels = gang.gangBuild.Bounded();
    gang.gangMaxNumber = MemberCap(levels.Level);
    gang.gangGoldMax = TreasuryCap(levels.Gold);
}

std::string Upgrade(Gang& gang, const Building& building, std::string_view masterId) {
    // The price depends on the present level, so it is fixed before the level rises.
    double price = building.UpgradeGold(gang);
    if (!IsMaster(gang, masterId))
        return "没有权限";
    if (gang.gangGoldCurrent < price)
        return TreasuryShort;
    if (building.IsAtGuildLevel(gang))
        return "其他建筑不可高于帮会等级";
    if (building.IsAtHighestLevel(gang))
        return NoHigherLevel;
    // The new level counts from the bounded one, not from the raw field.
    gang.gangBuild.*building.level = building.LevelIn(gang) + 1;
    gang.gangGoldCurrent -= price;
    NumPepole(gang);
    return "";
}
