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
bool Give(const Player& role, const PowerStep& step, Offer offer, int power) {
    if (role.log->signCount < SignIns)
        Game().ShowTip(NotYet);
    else if (offer == Offer::Taken)
        Game().ShowTip("已经领取过了");
    else if (offer == Offer::Locked)
        Game().ShowTip(NotYet + numbers::Text(power) + "/" + numbers::Text(step.power));
    else if (step.rewards.empty())
        Game().ShowTip("活动已经过期");
    else
        return GiftOf(step.rewards).Settle(Source);
    return false;
}

void Praise(const PowerStep& step) {
    Game().ShowTip("获得" + Listed(step.rewards, "\n获得"));
    Game().SaveGame(true);
}
}

std::span<const PowerStep> DailyPowerSteps() {
    static const PowerStep steps[] = {{100, {{"蛋炒饭", 100}, {"咖喱饭", 100}}},
                                      {200, {{"神壕礼包", 10}, {"神级宝石精华", 3}}},
                                      {300, {{"神器の碎片", 188}, {"青椒肉丝", 288}}}};
    return steps;
}

Offer DailyOffer(const Player& role, const PowerStep& step) {
    return role.mo->GDay != 0 ? Offer::Taken : role.mo->GWL1 < step.power ? Offer::Locked : Offer::Open;
}

void RegisterGangActive_Day(Player& role, const PowerStep& step) {
    if (!Give(role, step, DailyOffer(role, step), role.mo->GWL1))
        return;
    role.mo->GWL1 = role.mo->GDay = 1;
    Praise(step);
}

std::span<const PowerStep> LongPowerSteps() {
    static const PowerStep steps[] = {{233, {{"蛋炒饭", 288}}},       {365, {{"咖喱饭", 288}}},
                                      {666, {{"青椒肉丝", 288}}},     {888, {{"神器の碎片", 288}}},
                                      {1088, {{"咖喱饭", 2022}}},     {1688, {{"青椒肉丝", 2022}}},
                                      {2022, {{"神器の碎片", 2022}}}, {8888, {}}};
    return steps;
}

Offer LongOffer(const Player& role, const PowerStep& step) {
    if (Contains(role.mo->GActive + "+", MarkOf(step) + "+"))
        return Offer::Taken;
    return role.mo->AGWL1 > step.power ? Offer::Open : Offer::Locked;
}

void RegisterGangActive_LongDay(Player& role, const PowerStep& step) {
    if (!Give(role, step, LongOffer(role, step), role.mo->AGWL1))
        return;
    role.mo->GActive += MarkOf(step);
    Praise(step);
}
