#include "engine/Numbers.h"
#include "engine/Strings.h"
#include "model/Calendar.h"
#include "model/Currency.h"
#include "model/GameConfig.h"
#include "model/LoadConfig.h"
#include "model/Player.h"
#include "model/QualityColor.h"
#include "model/World.h"
#include "server/LoginRole.h"
#include "shell/UIManager.h"
#include "shell/ZederAvar.h"
#include <algorithm>

// Repairs of saves that older versions have written.

namespace {
const std::vector LastUnrepairedVersion = {1, 0, 0};
constexpr int FirstGiftedVip = 8;

struct Outgrown {
    float level; // the last at which the item is of use
    const char* item;
};
constexpr Outgrown Pills[] = {
    {59, "筑基丹"}, {89, "昊元丹"}, {119, "培婴丹"}, {149, "化神丹"}, {179, "造化丹"}, {209, "虚灵丹"},
};

// The number of months since June 2022.
int MonthIndex(const DateTime& day) {
    return (day.Year() - 2022) * 12 + day.Month() - 6;
}

int CountInBag(const char* name) {
    return numbers::ToInt(Player::current->bag.Count(name));
}
}

void UIManager::CheckVersion() {
    Player& role = *Player::current;
    const DateTime& now = LoginRole::instance->nowtime;
    // Noted for a new role, too. Otherwise its second start would reset what it has bought and claimed this month.
    auto& months = role.xo->oldAcTime;
    if (std::find(months.begin(), months.end(), MonthIndex(now)) == months.end()) {
        months.push_back(MonthIndex(now));
        role.ResetAct();
    }
    if (role.log->version.empty())
        return Game().SaveGame(false);
    oldversion = VersionParts(role.log->version);
    if (!GameConfig::IOS() && Contains(role.log->exittime, "1970"))
        role.log->exittime = now.Format(LogSetting::timeformat);

    if (oldversion > LastUnrepairedVersion) {
        for (const auto& [level, item] : Pills)
            if (role.level > level)
                RecoveryProp(item);
        if (role.Vip() >= FirstGiftedVip)
            TeachGiftedSkills(role);
    }
    constexpr std::size_t MostRewards = 300;
    if (role.active.size() > MostRewards)
        ForgetPastWeeks(role.active, now);
    SaveGame(false);
}

// Teaches the skills that come with a high VIP level, and takes back the books that have become useless. Below
// FirstGiftedVip "技能·真·天罚" is still of use: it turns a learned "天罚" into "真·天罚".
void UIManager::TeachGiftedSkills(Player& role) {
    role.heart7.skill4.use = role.heart8.skill1.use = true;
    RecoveryProp("技能·真·天罚");
    if (role.heart9.skill1.use)
        RecoveryProp("技能·不死之身");
}

void UIManager::RecoveryProp(const std::string& nick) {
    constexpr int RecoverySource = 202;
    auto stack = Player::current->bag.FindItem(nick);
    if (!stack)
        return;
    // The dialogs wait for the one about the time away, and come one by one.
    ZederAvar::instance->notifier->ShowInTurn({GetQualityColor(*stack) + "已经对你没什么用处了\n系统已经自动回收"});
    Player::current->bag.AddItem(*stack, false, numbers::ToInt(stack->Count()), RecoverySource);
}

// Takes over the role's contribution from the guild's record, the only place where an older version kept it.
void UIManager::InheritGX(std::optional<int> contribution) {
    const std::vector lastOld = GameConfig::IOS() ? std::vector{1, 0, 6} : std::vector{2, 1, 86};
    if (oldversion.empty() || oldversion > lastOld || !contribution)
        return;
    oldversion.clear(); // only once: doing it again would give back what has been spent since
    Player::current->log->gx = 0;
    AddToBalance(*Player::current, Currency::Contribution, std::max(*contribution, 0), 0);
}

namespace {
// A reward that each misused card brought, and that is now taken back.
struct Recovered {
    const char* item;
    int perCard;
    int source;
};
using Recovery = std::vector<Recovered>;
const Recovery Legends{{"帝级宝石精华", 7, 1}, {"龙珠盲盒", 10, 2}, {"神器の碎片", 2022, 3}};
const Recovery Days{
    {"真级宝石精华", 7, 1}, {"神壕礼包", 66, 2}, {"咖喱饭", 2022, 3}, {"神器の碎片", 2022, 4}, {"心法直升卷", 200, 5}};
const Recovery Epics{
    {"蛮级宝石精华", 3, 1}, {"龙珠盲盒", 10, 2}, {"神器の碎片", 2022, 3}, {"神壕礼包", 100, 4}, {"青椒肉丝", 2022, 5}};

std::string TakeBack(const char* name, int count, int source) {
    auto item = GetItem(name, ByName);
    if (!item || count <= 0)
        return "";
    Player::current->bag.AddItem(*item, false, count, source);
    return GetQualityColor(*item) + "*" + numbers::Text(count) + " ";
}

void TakeAllBack(int cards, const Recovery& rewards, const char* exclusive = nullptr, int exclusives = 0,
                 int source = 0) {
    if (cards <= 0)
        return;
    std::string text;
    for (const auto& [item, perCard, slot] : rewards)
        text += TakeBack(item, perCard * cards, slot);
    if (exclusive)
        text += TakeBack(exclusive, exclusives, source);
    Game().ShowRollTip("资源回收：" + text);
}
}

void UIManager::NewMethod4() {
    constexpr auto SignCard = "签到重置卡", Legend = "虎年专属[传说]", Epic = "虎年专属[史诗]";
    auto& mo = *Player::current->mo;
    int cards = CountInBag(SignCard);
    int legends = mo.HN2 + CountInBag(Legend);
    int epicItems = mo.HN3 + CountInBag(Epic);
    int epics = 2 * epicItems;
    int days = mo.LJDAY + cards - legends - epics;
    if (legends <= 0 && epics <= 0 && days <= 0)
        return Game().ShowRollTip("挂机游戏，打不过就睡觉");

    mo.LJDAY3 = MMOrpg::TakingBack;
    mo.LJDAY2 = mo.LJDAY;
    TakeAllBack(legends, Legends, Legend, legends, 5);
    TakeAllBack(days, Days);
    TakeAllBack(epics, Epics, Epic, epicItems, 6);
    if (cards > 0)
        Game().ShowRollTip("资源回收" + TakeBack(SignCard, cards, 4));
    mo.HN2 = mo.HN3 = mo.LJDAY = 0;
    mo.LJDAY3 = MMOrpg::TakenBack;
    SaveGame(true);
}
