/*
 * Holds the festival's reward steps and pays them out. A claim works out the card's state, lets
 * Give check it and hand over the goods, then writes the mark, and Praise saves the game. Daily
 * steps share the single mark GDay, while monthly steps each add their own to the string GActive.
 * Nothing is marked if Give returns false.
 */
#include "guild/PowerRewards.h"
#include "engine/Numbers.h"
#include "engine/Strings.h"
#include "model/Player.h"
#include "model/World.h"

namespace {
constexpr int SignIns = 7, Source = 1;
constexpr auto NotYet = "不满足领取条件";

std::string MarkOf(const PowerStep& step) {
    return "+" + numbers::Text(step.power);
}

// Puts the step's goods into the bag, or says why not.
bool Give(const Player& role, const PowerStep& step, CardState state, int power) {
    // Sign-ins are checked first, so a role with fewer than seven gets that refusal whatever the
    // card shows.
    if (role.log->signCount < SignIns)
        Game().ShowTip(NotYet);
    else if (state == CardState::Taken)
        Game().ShowTip("已经领取过了");
    else if (state == CardState::Locked)
        Game().ShowTip(NotYet + numbers::Text(power) + "/" + numbers::Text(step.power));
    else if (step.rewards.empty())
        Game().ShowTip("活动已经过期");
    else
        return GiftOf(step.rewards).Settle(Source);
    return false;
}

void Praise(const PowerStep& step) {
    Game().ShowTip("获得" + RewardsText(step.rewards, "\n获得"));
    Game().SaveGame(true);
}
}

std::span<const PowerStep> DailyPowerSteps() {
    // Static, because the span returned and the references kept by the pages outlive this call.
    static const PowerStep steps[] = {{100, {{"蛋炒饭", 100}, {"咖喱饭", 100}}},
                                      {200, {{"神壕礼包", 10}, {"神级宝石精华", 3}}},
                                      {300, {{"神器の碎片", 188}, {"青椒肉丝", 288}}}};
    return steps;
}

CardState DailyCardState(const Player& role, const PowerStep& step) {
    // Reaching the goal is enough: a power of exactly 200 opens the step for 200.
    return role.mo->GDay != 0 ? CardState::Taken : role.mo->GWL1 < step.power ? CardState::Locked : CardState::Open;
}

void RegisterGangActive_Day(Player& role, const PowerStep& step) {
    if (!Give(role, step, DailyCardState(role, step), role.mo->GWL1))
        return;
    // With GDay set, every daily step reads as taken.
    role.mo->GWL1 = role.mo->GDay = 1;
    Praise(step);
}

std::span<const PowerStep> MonthlyPowerSteps() {
    static const PowerStep steps[] = {{233, {{"蛋炒饭", 288}}},       {365, {{"咖喱饭", 288}}},
                                      {666, {{"青椒肉丝", 288}}},     {888, {{"神器の碎片", 288}}},
                                      {1088, {{"咖喱饭", 2022}}},     {1688, {{"青椒肉丝", 2022}}},
                                      {2022, {{"神器の碎片", 2022}}}, {8888, {}}};
    return steps;
}

CardState MonthlyCardState(const Player& role, const PowerStep& step) {
    // The plus at the end closes the number. Without it, the mark +888 would also be found in
    // +8888.
    if (Contains(role.mo->GActive + "+", MarkOf(step) + "+"))
        return CardState::Taken;
    // The monthly goal must be exceeded: 233 leaves the first step locked, and 234 opens it.
    return role.mo->AGWL1 > step.power ? CardState::Open : CardState::Locked;
}

void RegisterGangActive_LongDay(Player& role, const PowerStep& step) {
    if (!Give(role, step, MonthlyCardState(role, step), role.mo->AGWL1))
        return;
    // Appended, so after the steps for 233 and 365 the string has gained +233+365.
    role.mo->GActive += MarkOf(step);
    Praise(step);
}
