/*
 * Prices and carries out the raising of hearts. GetHeartExp reads a level's cost from the level
 * table, PriceOf turns it into a scroll or into gold and experience, and Refusal tells what stands
 * in the way. Raise checks once, repeats RaiseByOne with saving switched off, then reports,
 * refreshes the display and saves. Paying experience can also raise the role's own level, which is
 * why room for gifts is checked before paying.
 */
#include "progression/Hearts.h"
#include "engine/Numbers.h"
#include "engine/Strings.h"
#include "model/ActiveSkills.h"
#include "model/Batch.h"
#include "model/ItemNames.h"
#include "model/LoadConfig.h"
#include "model/QualityColor.h"
#include "model/Trade.h"
#include <cmath>

namespace hearts {
namespace {

constexpr int PaidForHeart = 124;

constexpr float LastPricedLevel = 1024; // levels above it cost as much as this one, times a factor
constexpr float PriceRisePerLevel = 0.005f;
constexpr float SteepAbove = 4096, Steepness = 3.84f;

constexpr float LevelForHighYinYang = 350;
constexpr int HeartLevelsPerSkillLevel = 10;

struct Columns {
    float LevelUp::*exp;
    float LevelUp::*gold;
};

// Hearts 1, 4 and 7 take the default columns.
Columns ColumnsOf(const Heart& heart) {
    switch (heart.heartIndex) {
    case 2:
    case 5:
        return {&LevelUp::book135, &LevelUp::book135gold};
    case 3:
    case 6:
    case 8:
        return {&LevelUp::book246, &LevelUp::book246gold};
    case 9:
        return {&LevelUp::book9, &LevelUp::book9gold};
    default:
        return {&LevelUp::book789, &LevelUp::book789gold};
    }
}

float FactorOf(const Heart& heart) {
    float level = heart.CurrentLevel();
    if (level < LastPricedLevel || level >= heart.maxLevel)
        return 1;
    // Level 2024 costs 1 + 1000 * 0.005 = 6 times the last priced level. Level 4096 gives 16.36
    // and isn't steep yet; level 5024 gives 21 * 3.84 = 80.64.
    float factor = 1 + (level - LastPricedLevel) * PriceRisePerLevel;
    return level > SteepAbove ? factor * Steepness : factor;
}

Trade PriceOf(const Player& role, Cost cost) {
    Trade trade;
    // One scroll pays for a whole level, whatever it costs.
    if (CountScrolls(role) >= 1)
        trade.Take(HeartScroll, 1);
    else {
        trade.Take(Currency::Gold, std::trunc(cost.gold));
        trade.Take(Currency::Experience, std::trunc(cost.exp));
    }
    return trade;
}

// Why the bag can't hold the gifts of the level that the role would gain by paying; "" when it can, or when there
// is no such level.
std::string LackOfRoom(const Player& role, Cost cost) {
    constexpr int MostGifts = 5;
    if (!PayingRaisesRole(role, cost) || role.bag.FreeStacks() >= MostGifts)
        return "";
    return "背包空间不足\n角色会随之升级，至少需要" + numbers::Text(MostGifts) + "个格子放升级奖励";
}

void ApplyNextLevel(Player& role, Heart& heart) {
    heart.SetCurrentLevel(heart.CurrentLevel() + 1);
    // Heart level 57 gives skill level 6. 乾坤一掷 reaches 19 at heart level 180 and stays there,
    // since 20 levels of 5% would take all of the enemy's defence.
    int skillLevel = numbers::ToInt(heart.CurrentLevel()) / HeartLevelsPerSkillLevel + 1;
    for (Skill* skill : heart.Skills())
        skill->SetLevel(skill->nickName == "乾坤一掷" ? std::min(skillLevel, HighestThrowSkillLevel) : skillLevel);
    role.SetArtivalMax();
    RefreshActiveSkills(role);
}

// The heart can still rise from 4096 to 4097; only from then on must the role have level 350.
bool WaitsForRole(const Player& role, const Heart& heart) {
    return Contains(heart.nickName, "阴阳") && heart.CurrentLevel() > SteepAbove && role.level < LevelForHighYinYang;
}

void RaiseUnsaved(Player& role, Heart& heart, int levels) {
    // Each payment of experience may bring the role a level, which would save the game.
    ScopedSwitch unsaved(World::save, false);
    // For several levels the tips of each step are muted, so Raise sums them up afterwards. Tips
    // that were already muted stay so.
    ScopedSwitch muted(World::noshowtip, World::noshowtip || levels > 1);
    for (int step = 0; step < levels && RaiseByOne(role, heart); step++)
        ;
}

}

std::optional<Cost> GetHeartExp(const Heart& heart) {
    // At heart level 1 this asks for level 3 of the table, and from 1024 on for 1026, so beyond
    // that only the factor makes the cost grow.
    const LevelUp* row =
        LoadConfig::instance->Level(numbers::ToInt(std::min(heart.CurrentLevel(), LastPricedLevel)) + 2);
    if (!row)
        return std::nullopt;
    auto [exp, gold] = ColumnsOf(heart);
    float factor = FactorOf(heart);
    return Cost{row->*exp * factor, row->*gold * factor};
}

// The heart is taken by value: the loop raises a copy and leaves the role's own untouched.
Cost CostOfLevels(Heart heart, int levels) {
    Cost sum;
    for (; levels > 0 && heart.CurrentLevel() < heart.maxLevel; levels--) {
        Cost next = GetHeartExp(heart).value_or(Cost{});
        sum = {sum.exp + next.exp, sum.gold + next.gold};
        heart.SetCurrentLevel(heart.CurrentLevel() + 1);
    }
    return sum;
}

double CountScrolls(const Player& role) {
    auto stack = role.bag.FindItem(HeartScroll);
    // A locked stack counts as no scrolls, so experience and gold are used instead.
    return stack && !stack->lockItem ? stack->Count() : 0;
}

bool PayingRaisesRole(const Player& role, Cost cost) {
    // With a scroll no experience is paid, so the role can't rise by it.
    return CountScrolls(role) < 1 && role.level < role.LevelCap() && role.Exp() - cost.exp >= role.maxExp;
}

std::string Refusal(const Player& role, const Heart& heart) {
    auto cost = GetHeartExp(heart);
    if (!cost)
        return "此等级尚未开放";
    // A maxLevel below 1024 doesn't stop the heart here: with 500 it is refused from 1024 on.
    if (heart.CurrentLevel() >= std::max(heart.maxLevel, LastPricedLevel))
        return "已经是最高等级！276级开放上限\n已经升级了的可以重启游戏试试";
    std::string unpaid = PriceOf(role, *cost).Refusal();
    return unpaid.empty() ? LackOfRoom(role, *cost) : unpaid;
}

bool CanRaise(const Player& role, const Heart& heart) {
    return heart.use && !WaitsForRole(role, heart) && Refusal(role, heart).empty();
}

bool RaiseByOne(Player& role, Heart& heart) {
    if (Game().Refuses(Refusal(role, heart)))
        return false;
    // Looked up before paying, because after the last scroll is spent CountScrolls no longer tells
    // how the level was paid.
    auto scroll = CountScrolls(role) >= 1 ? role.bag.FindItem(HeartScroll) : nullptr;
    // The cost surely exists here, as Refusal gives a reason when it doesn't.
    if (!PriceOf(role, *GetHeartExp(heart)).Settle(PaidForHeart))
        return false;
    if (scroll)
        Game().ShowTip("升级成功！\n" + GetQualityColor(*scroll) + "剩余*" + numbers::Text(scroll->Count()));
    ApplyNextLevel(role, heart);
    return true;
}

void Raise(Player& role, Heart& heart, int levels) {
    World& world = Game();
    if (WaitsForRole(role, heart))
        return world.ShowTip("角色等级需要达到350才能继续升级此心法");
    if (world.Refuses(Refusal(role, heart)))
        return;

    // Taken before paying, to see afterwards whether the role rose too.
    float roleBefore = role.level;
    RaiseUnsaved(role, heart, levels);
    world.ShowRollTip(heart.nickName + "已经提升至" + numbers::WholeText(heart.CurrentLevel()) + "级");
    if (levels > 1 && role.level > roleBefore)
        world.ShowRollTip("角色升到了" + numbers::Text(role.level) + "级，升级奖励已放入背包");
    // A lack of room may have ended the muted steps early, so it is told now.
    if (levels > 1)
        world.Refuses(LackOfRoom(role, GetHeartExp(heart).value_or(Cost{})));
    world.UpdateTopUI(true, true);
    world.SaveGame(role.HasLevelToUpload(roleBefore));
}

float TotalLevel(const Player& role) {
    float total = 0;
    for (int index = 1; index <= HeartCount; index++)
        total += role.HeartAt(index).CurrentLevel();
    return total;
}

}
