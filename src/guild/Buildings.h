#pragma once
#include "guild/Gang.h"
#include <span>

// One of a guild's seventeen buildings.
struct Building {
    std::string_view button, name;
    int GangBuild::*level;
    std::string_view description;
    // What the building gives at a level; null for one that gives nothing.
    std::string (*bonus)(double level) = nullptr;
    std::string_view unit = "%";
    std::string_view outlook = "\n当前加成：{now}%\n下级加成：{next}%";

    bool IsTheGuild() const { return level == &GangBuild::Level; }
    bool IsTreasury() const { return level == &GangBuild::Gold; }
    int LevelIn(const Gang& gang) const { return gang.gangBuild.Bounded().*level; }
    std::string Described(const Gang& gang) const; // with its level, and what that and the next give
    double UpgradeGold(const Gang& gang) const;    // the price of its next level
    bool IsAtGuildLevel(const Gang& gang) const;   // it can't rise before the guild does
    bool IsAtHighestLevel(const Gang& gang) const;
};

std::span<const Building> Buildings(); // the guild itself first, then the treasury

// The energy that 战吼 of that level saves on each kill at Xiangyang.
int BattleCrySaving(int level);

// Works out the caps of members and treasury from the levels.
void NumPepole(Gang& gang);

constexpr auto TreasuryShort = "金库资金不足", NoHigherLevel = "已达最高等级";
// Raises the building and pays for it from the treasury. Returns why not, or "".
std::string Upgrade(Gang& gang, const Building& building, std::string_view masterId);
