/*
 * Applies the effect of an item from the bag and decides whether the item is spent. A map, built
 * once at the first use, leads from item names to functions. UseProp checks for a refusal, runs
 * the function on a small state object, and then reads from that object whether to take the item
 * and what the screen has to do next. An effect that refuses or opens a window leaves the item in
 * the bag; a rename is completed by a second call that takes the card.
 */
#include "partner/ItemUse2.h"
#include "partner/Goods.h"
#include "partner/Growth.h"
#include "partner/Skills.h"
#include "partner/Standing.h"
#include "partner/Words.h"
#include <map>

namespace partner {
namespace {

constexpr auto DayPill = "藏天丹";

// The state of one use. The item is spent unless the effect decides otherwise, so an effect that
// can fail must call Refuse or set spent itself.
struct Use {
    Partner& p;
    const Item2& item;
    bool spent = true;
    FollowUp sequel = {};

    void Refuse(const std::string& reason) {
        p.world.ShowTip(reason);
        spent = false;
    }
    void Open(FollowUp::Window window) {
        sequel.window = window;
        spent = false;
    }
};
using Effects = std::map<std::string, std::function<void(Use&)>, std::less<>>;

// The message counts in units of 10,000: 600,000 coins are shown as 60万KB.
std::string Recharge(Partner& p, int coins) {
    AddLingshi(p.pc, static_cast<float>(coins));
    return "获得" + Text(coins / 10'000) + "万KB！";
}

void StartMonthCard(Use& use, const MonthCard2& card) {
    // A reference into the partner's log, so assigning to it below is what starts the card.
    int& days = use.p.pc.log.*card.daysLeft;
    if (days >= 1)
        return use.Refuse(std::string("当前") + card.name + "还有" + Text(days) + "天\n请到期之后再使用");
    days = card.days;
    use.p.world.ShowTip(Recharge(use.p, card.atOnce) + "\n" + card.name + "天数增加" + Text(days) + "天");
}

void AddMoney(Effects& effects) {
    constexpr std::pair<int, int> Cards[] = {{6, 600'000},      {29, 3'000'000},   {57, 6'000'000},
                                             {122, 13'000'000}, {330, 36'000'000}, {650, 72'000'000}};
    // The amount is copied into each function, because Cards ends with this call while the map
    // lives on.
    for (const auto& card : Cards)
        effects[Text(card.first) + "R充值卡"] = [coins = card.second](Use& use) {
            use.p.world.ShowTip(Recharge(use.p, coins));
        };
    for (const char* note : {"10万KB", "20万KB", "50万KB", "100万KB"})
        effects[note] = [](Use& use) { AddLingshi(use.p.pc, static_cast<float>(use.item.LSprice)); };
    // These functions refer to the entries of MonthCards, so that table must last as long as the
    // map.
    for (const MonthCard2& card : MonthCards)
        effects[card.name] = [&card](Use& use) { StartMonthCard(use, card); };
}

void AddSpeeds(Effects& effects) {
    // Each speed comes in three lengths: 20倍界王拳 runs for 30 seconds, 20倍界王拳R for 300 and 20倍界王拳S
    // for 900.
    constexpr std::pair<const char*, int> Lengths[] = {{"", 30}, {"R", 300}, {"S", 900}};
    for (int speed : {5, 10, 20, 50, 100})
        for (auto [letter, seconds] : Lengths) {
            std::string times = speed == 100 && *letter ? "百" : Text(speed); // 百倍界王拳R, but 100倍界王拳
            effects[times + "倍界王拳" + letter] = [sequel = FollowUp{.speed = speed, .seconds = seconds}](Use& use) {
                use.sequel = sequel;
                use.p.world.ShowToast(GetQualityColor(use.item) + "正在释放中");
            };
        }
}

void ChooseJob(Use& use) {
    // ApplyJob gives 10% per step of quality, so a quality of 0 would leave the new job without a
    // bonus.
    use.p.pc.jobQuality = std::max(use.p.pc.jobQuality, 1);
    use.Open(FollowUp::Window::SelectJob);
}

void BecomeDragonSpeaker(Use& use) {
    if (use.p.pc.jobs == DragonSpeaker)
        return use.Refuse(SameJobRefusal(use.p.pc));
    use.p.pc.jobs = DragonSpeaker;
    use.p.pc.jobQuality = std::max(use.p.pc.jobQuality, 1);
    use.p.world.ShowTip("恭喜你转职成为 " + use.p.pc.jobs);
}

void ChangeSex(Use& use) {
    bool& boy = use.p.pc.sex;
    boy = !boy;
    use.p.world.ShowToast(std::string("性别转换成功！你当前是一个") + (boy ? "男孩子" : "女孩子") + "！");
}

void HideADay(Use& use) {
    constexpr int FirstLevel = 60, LevelsPerPill = 20;
    // Each pill already spent raises the need by 20 levels: after 3 of them it is 60 + 20 * 3 =
    // 120. The pill in use isn't counted yet, since UseProp takes it after the effect.
    int needed = FirstLevel + LevelsPerPill * use.p.bag.CountSpent(DayPill);
    if (use.p.pc.level < needed)
        return use.Refuse("你已经吃了很多藏天丹了，下次需要伙伴等级达到" + Text(needed) + "级");
    // The first day stays, since the role's age is counted from it, and so does the last, or today's sign-in would pay
    // again.
    auto& days = use.p.role.log->signlist;
    if (days.size() < 3)
        return use.Refuse("角色签到满3天才能使用");
    // With 3 days this removes index 1 and with 10 days index 3. From 3 days on it is neither the
    // first nor the last, but with 2 it would be the first.
    days.erase(days.begin() + std::ssize(days) / 3);
    use.p.world.ShowTip("角色的签到天数成功减少一天，返回角色界面可查看");
}

Effects AllEffects() {
    Effects effects{{"狂风剑法", [](Use& use) { use.spent = Learn(use.p, SwordArt); }},
                    {"天罚", [](Use& use) { use.spent = Learn(use.p, Wrath); }},
                    {"越战越勇", [](Use& use) { use.spent = Learn(use.p, Frenzy); }},
                    {"转职凭证", ChooseJob},
                    {"龙之证明", BecomeDragonSpeaker},
                    {"转性丹", ChangeSex},
                    {"宝石转换符", [](Use& use) { use.Open(FollowUp::Window::GemChange); }},
                    {"改名卡", [](Use& use) { use.Open(FollowUp::Window::Rename); }},
                    {DayPill, HideADay}};
    AddMoney(effects);
    AddSpeeds(effects);
    return effects;
}

std::string Refusal(const Partner& p, const Stack& stack) {
    // While speedIn is set, every item is refused, not just those that speed up the game.
    if (p.speedIn)
        return "同类道具正在生效中，请等待效果结束再尝试";
    // Must precede the checks below, which look into the stack.
    if (!stack)
        return "无效物品";
    // The two books are exempt, because the shop can sell them below their own useLevel.
    if (p.pc.level < stack->useLevel && !IsSoldOnce(*stack))
        return "物品等级过高无法使用";
    return stack->lockItem ? "请解锁物品再使用" : "";
}

}

bool IsSpeedItem(const Item2& item) {
    return item.smallType == "加速";
}

FollowUp UseProp(Partner& p, const std::string& id) {
    static const Effects effects = AllEffects();
    // Held until the end of the call, because the effect works on a reference to this item.
    Stack stack = p.bag.GetBagItem(id);
    if (p.Refuses(Refusal(p, stack)))
        return {};
    Use use{p, *stack};
    if (auto effect = effects.find(stack->nick); effect != effects.end())
        effect->second(use);
    // The effect runs first, as its outcome decides whether the item is taken.
    if (use.spent) {
        p.bag.AddItem(id, -1);
        p.RefreshAndSave();
    }
    return use.sequel;
}

void UseRenameCard(Partner& p, const std::string& id, const std::string& name) {
    // Checked again, since UseProp left the card in the bag when it opened the window.
    if (p.Refuses(Refusal(p, p.bag.GetBagItem(id))))
        return;
    p.bag.AddItem(id, -1);
    p.Rename(name);
    p.world.ShowToast("修改成功");
    p.RefreshAndSave();
}

}
