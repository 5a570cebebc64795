#include "activities/SignIn.h"
#include "engine/Numbers.h"
#include "model/LoadConfig.h"
#include "model/Player.h"
#include "model/QualityColor.h"
#include "model/World.h"
#include <algorithm>

namespace {
constexpr float FirstLevel = 35;
constexpr int Cycle = 30; // days
// Sources of what the day pays.
enum Source { Dish = 81, DayItem, Notes, Page, VipStone, FirstPearl, ScoreCards = 80 };

struct Stone {
    const char* name;
    int count;
};
constexpr Stone VipStones[] = {{"五级原石", 2},  {"五级原石", 6},  {"五级原石", 8},  {"六级原石", 4},  {"六级原石", 6},
                               {"六级原石", 8},  {"六级原石", 20}, {"六级原石", 30}, {"六级原石", 42}, {"六级原石", 54},
                               {"六级原石", 72}, {"六级原石", 90}, {"六级原石", 110}};
constexpr const char* VipPearls[] = {"青龙宝珠", "朱雀宝珠", "白虎宝珠", "玄武宝珠", "龙鳞", "龙血石"};

// Says what was given, unless its list is long and the player doesn't want it.
void Give(const std::shared_ptr<Item>& item, int count, int source, const std::string& lead, bool tell = true) {
    if (item && Player::current->bag.AddItem(*item, true, count, source) && tell)
        Game().ShowRollTip(lead + GetQualityColor(*item) + "*" + numbers::Text(count));
}

// The food of a day: a better one every three days.
std::string FoodOf(int day) {
    constexpr int First = 6001394;
    return numbers::Text(day <= 3 ? First : First + 1 + (day - 5) / 3);
}

void PayDay(int day, int times) {
    Give(GetItem("青椒肉丝", 0), times, Dish, "得到签到奖励");
    Give(GetItem(FoodOf(day), 1), times, DayItem, "得到签到奖励");
    Give(GetItem("6001336", 1), times * (day / 2 + 2), Notes, "得到签到奖励");
    if (day % 5 == 4)
        Give(GetItem("天罚残页", 0), times * (3 * day + 3), Page, "得到签到奖励");
}

void PayVip(const Player& role, int times) {
    int level = std::min(role.Vip(), static_cast<int>(std::size(VipStones)));
    if (level <= 0)
        return;
    bool tell = role.xo->log;
    const Stone& stone = VipStones[level - 1];
    Give(GetItem(stone.name, 0), stone.count * times, VipStone, "得到VIP奖励", tell);
    int source = FirstPearl;
    for (const char* pearl : VipPearls)
        Give(GetItem(pearl, 0), level * times, source++, "得到VIP奖励", tell);
    Game().ShowRollTip(tell ? "日志可在洞府中的设置中关闭" : "VIP奖励领取完毕，详细日志可在洞府中的设置开启");
}

// Every thirty days, once each.
void PayScoreCards(Player& role, int days) {
    int round = days / Cycle, cards = round == 0 ? 0 : round == 1 ? 30 : round == 2 ? 50 : 100;
    std::string mark = numbers::Text(round) + "-" + numbers::Text(cards) + "+";
    if (round == 0 || role.log->signvip.find(mark) != std::string::npos)
        return;
    role.log->signvip += mark;
    Give(GetItem("6001362", 1), cards, ScoreCards, "累计签到" + numbers::Text(days) + "天奖励");
}

std::string Refusal(const Player& role, const std::string& today, int freePlaces) {
    constexpr int NeededPlaces = 5;
    const auto& days = role.log->signlist;
    if (role.level < FirstLevel)
        return "签到会重置所有日常，为确保最大收益，建议等级升高，副本、boss和秘境打完再签到\n当前需要35级才可以签到";
    if (role.GetSignt() < 1)
        return "签到异常";
    if (std::find(days.begin(), days.end(), today) != days.end())
        return "你已经签到过了";
    if (freePlaces < NeededPlaces)
        return "背包空间不足\n至少需要5个格子才能领取";
    return "";
}
}

bool SignIn(Player& role, DateTime now, int freePlaces) {
    std::string today = now.Format("yyyy-MM-dd");
    if (std::string refusal = Refusal(role, today, freePlaces); !refusal.empty()) {
        Game().ShowTip(refusal);
        return false;
    }
    int days = role.GetSignt(), day = (days - 1) % Cycle == 0 ? Cycle : (days - 1) % Cycle;
    int times = role.Vip() > 0 ? role.Vip() / 3 + 2 : 1;
    role.ResetDay(today);
    Game().ShowRollTip("<color=blue>开始发放每日签到奖励</color>");
    PayDay(day, times);
    PayVip(role, times);
    PayScoreCards(role, days);
    role.ResetCount(now);
    role.DayGift();
    return true;
}
