/*
 * Turns gems, gem points and essence into experience for the commander, and experience into
 * levels. FeedCommander opens the raw stones first, so that the gems they held are in the bag when
 * its stacks are copied for the meal. Each food is settled as a Trade before Gain adds its
 * experience, so a refused trade brings none. Feeding raises no level by itself: that takes a call
 * of LevelUP.
 */
#include "pets/Commander.h"
#include "engine/Numbers.h"
#include "inventory/ItemUse.h"
#include "model/Batch.h"
#include "model/Gems.h"
#include "model/LoadConfig.h"
#include "model/NumberFormat.h"
#include "model/QualityColor.h"
#include <algorithm>

namespace {
constexpr double ExpPerLevel = 5e9;
// The need stops growing at level 100, where 100 * 5e9 reaches this limit.
constexpr float MostExpPerLevel = 5e11F;
// The experience that a gem brings, by its quality from 1 on.
constexpr float GemExp[] = {7,       36,        180,        882,          4234,          19'898, 91'530,
                            457'652, 2'288'261, 11'441'304, 34'323'912.F, 102'971'736.F, 3e8F,   1.5e9F,
                            7.5e9F,  2e10F,     3.8e10F,    1e11F,        5e11F,         1.5e12F};
constexpr const char* RawStones[] = {"五级原石", "六级原石", "七级原石", "八级原石", "九级原石"};
constexpr int StonesAtOnce = 100'000; // all of them hold the same gem

constexpr auto Essence = "神级宝石精华";
constexpr float EssenceExp = 61'500'000;
constexpr double EssenceVipScore = 1'000'000, MostEssenceLeftAlone = 5;
constexpr int FedSource = 1;

// Whether the stack isn't locked. If it is, tells the player.
bool MayFeed(const Item& stack) {
    if (stack.lockItem)
        Game().ShowRollTip(GetQualityColor(stack) + "为锁定状态，解锁后可喂养宠物");
    return !stack.lockItem;
}

void Gain(PetInfo& commander, const std::string& eaten, float exp) {
    commander.petExp += exp;
    Game().ShowRollTip("消耗" + eaten + "，宠物成功增加<color=red>" + ConvertNum2(exp) + "</color>点经验");
}

// Opens all raw stones of a stack. Returns false if the bag has no room for what they hold.
bool OpenAll(const std::shared_ptr<Item>& stones) {
    ScopedSwitch muted(World::noshowtip, true);
    // One use may leave part of the stack, so the count is read again for each round. A use that
    // opens nothing must end the loop, or it would never finish.
    while (stones->Count() >= 1) {
        ItemUse use(stones, numbers::ToInt(stones->Count()), StonesAtOnce);
        AllItemEffects().at(stones->nickName)(use);
        if (use.Used() == 0)
            return false;
    }
    return true;
}

bool Eat(Player& role, const Item& stack, int count, float expEach) {
    // Read before the trade settles, so that the message doesn't depend on what the trade does to
    // the stack.
    std::string name = GetQualityColor(stack);
    Trade meal;
    meal.Take(stack.nickName, count);
    if (count < 1 || !meal.Settle(FedSource))
        return false;
    int eaten = Knapsack::MovedCount(count);
    Gain(role.mo->petinfo, name + "*" + numbers::Text(eaten), expEach * static_cast<float>(eaten));
    return true;
}

float ExpOf(const Item& gem) {
    int quality = numbers::ToInt(gem.quality);
    // Quality 1 finds the first entry, 7, and quality 20 the last, 1.5e12. Any other quality
    // brings 0 instead of reading outside the table.
    return quality >= 1 && quality <= std::ssize(GemExp) ? GemExp[quality - 1] : 0;
}

bool EatGemPoints(Player& role) {
    double points = role.log->GemstoneScore();
    Trade meal;
    meal.Take(Currency::GemPoints, points);
    if (points <= 1 || !meal.Settle(FedSource))
        return false;
    float exp = numbers::ToFloat(points);
    Gain(role.mo->petinfo, ConvertNum2(exp) + "宝石积分", exp);
    return true;
}

// The essence that is fed unless it is locked, or null.
std::shared_ptr<Item> EssenceToFeed(const Player& role) {
    auto essence = role.bag.FindItem(Essence);
    // The limit decides about the stack as a whole: five are left alone, but of six all are
    // offered, not just the sixth.
    bool fed = role.Vipscore2() >= EssenceVipScore && essence && essence->Count() > MostEssenceLeftAlone;
    return fed ? essence : nullptr;
}

bool EatEssence(Player& role) {
    auto essence = EssenceToFeed(role);
    return essence && MayFeed(*essence) && Eat(role, *essence, numbers::ToInt(essence->Count()), EssenceExp);
}
}

float GetPetInfo(const PetInfo& commander) {
    return std::min(numbers::ToFloat(commander.petLV * ExpPerLevel), MostExpPerLevel);
}

bool CanLevelUP(const PetInfo& commander) {
    // Exactly the needed experience isn't enough, so a level-up always leaves some over.
    return commander.petExp > GetPetInfo(commander);
}

void LevelUP(PetInfo& commander) {
    if (!CanLevelUP(commander))
        return;
    // Must come before the level changes, since the cost depends on it: going from level 2 to 3
    // costs 1e10, not 1.5e10.
    commander.petExp -= GetPetInfo(commander);
    commander.petLV++;
}

std::string MealBesidesGems(const Player& role) {
    double points = role.log->GemstoneScore();
    std::string meal = points > 1 ? ConvertNum2(points) + "宝石积分" : "";
    // Tests the lock itself because MayFeed would show a toast, and this only describes the meal.
    if (auto essence = EssenceToFeed(role); essence && !essence->lockItem)
        meal += (meal.empty() ? "" : "、") + GetQualityColor(*essence) + "*" +
                numbers::Text(Knapsack::MovedCount(numbers::ToInt(essence->Count())));
    return meal;
}

int FeedCommander(Player& role) {
    for (const char* name : RawStones)
        if (auto stones = role.bag.FindItem(name); stones && MayFeed(*stones) && !OpenAll(stones))
            Game().ShowRollTip("背包放不下了，" + GetQualityColor(*stones) + "没有全部打开");
    int fed = 0;
    auto stacks = role.bag.itemList; // the bag changes on the way
    // The type is tested first, so that locked stacks of other things cause no toast. Each stack
    // that was eaten adds 1.
    for (const auto& gem : stacks)
        fed += gem->bigtype == GemBigType && MayFeed(*gem) && Eat(role, *gem, LimitCount(*gem), ExpOf(*gem));
    fed += EatGemPoints(role);
    fed += EatEssence(role);
    return fed;
}
