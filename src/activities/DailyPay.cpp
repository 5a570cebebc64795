/*
 * Works out what a sign-in brings a role, from daily goods and month cards to prizes for rankings
 * and welfare. The Add and WaitCard functions each compute one share from the count of sign-ins,
 * the VIP level, the score or the places, and put it into the Payout they are given without
 * settling it. Where the role itself must change, they hand the payout a step through Then.
 * DayGift builds and settles a payout of its own, for the welfare alone.
 */
#include "activities/DailyPay.h"
#include "engine/Numbers.h"
#include "engine/Strings.h"
#include "model/Calendar.h"
#include "model/Player.h"
#include "model/QualityColor.h"
#include "model/World.h"
#include <algorithm>

using numbers::Text;

namespace {
constexpr int CycleDays = 30; // counted by sign-ins, not by the calendar
constexpr int WelfareSource = 12;
constexpr double Million = 1e6;
}

// ---- the day and the VIP level

void AddCycleGoods(Payout& pay, int before, int times) {
    // `before` counts sign-ins: 2 is day 1, 31 is day 30 and 32 is day 1 again. The first food
    // lasts to day 3 and the second to day 7; then it changes every three days, so day 8 has index
    // 2 and day 30 has index 9, the last.
    constexpr const char* Foods[] = {"面包", "汉堡",   "炒面",   "煎饼",     "烧鸡",
                                     "牛排", "蛋炒饭", "咖喱饭", "青椒肉丝", "鱼香肉丝"};
    // A new role begins with the last day.
    int day = (before - 1) % CycleDays == 0 ? CycleDays : (before - 1) % CycleDays;
    const char* food = Foods[day <= 3 ? 0 : 1 + std::max(day - 5, 0) / 3];
    pay.Give({{"青椒肉丝", times}, {food, times}, {"500元宝", times * (day / 2 + 2)}});
    // Days 4, 9, 14 and so on up to 29 add pages: with `times` 1, day 4 gives 15 and day 29 gives
    // 90.
    if (day % 5 != 4)
        return;
    int pages = times * (3 * day + 3);
    pay.Give({{"天罚残页", pages}});
    pay.Say("得到签到奖励*" + ColouredName("天罚残页") + Text(pages));
}

void AddVipGoods(Payout& pay, const Player& role, int times) {
    constexpr int Stones[] = {2, 6, 8, 4, 6, 8, 20, 30, 42, 54, 72, 90, 110}; // by VIP level
    constexpr int FirstWithBetterStones = 4;
    // Levels above 13 are treated as 13, for the stones as well as for the materials below.
    int level = std::min(role.Vip(), static_cast<int>(std::size(Stones)));
    if (level <= 0)
        return;
    Rewards goods{{level < FirstWithBetterStones ? "五级原石" : "六级原石", Stones[level - 1] * times}};
    for (const char* material : {"青龙宝珠", "朱雀宝珠", "白虎宝珠", "玄武宝珠", "龙鳞", "龙血石"})
        goods.push_back({material, level * times});
    pay.GiveAndLog(goods, "得到VIP奖励");
    pay.Say(role.xo->log ? "日志可在洞府中的设置中关闭" : "VIP奖励领取完毕，详细日志可在洞府中的设置开启");
}

void AddScoreCards(Payout& pay, Player& role, int before) {
    constexpr int Cards[] = {0, 30, 50, 100}; // by round of 30 sign-ins; the last one from then on
    // After 29 sign-ins the round is 0 and nothing is due; 30 make round 1 with 30 cards, and 120
    // make round 4, which still gives 100. The mark names the round, so the cards can come on a
    // later day of it if the first was missed.
    int round = before / CycleDays, cards = Cards[std::min(round, 3)];
    std::string mark = Text(round) + "-" + Text(cards) + "+";
    if (round == 0 || Contains(role.log->signvip, mark))
        return;
    pay.GiveAndTell({{"VIP积分卡", cards}}, "累计签到" + Text(before) + "天奖励");
    pay.Then([&role, mark] { role.log->signvip += mark; });
}

// ---- month cards

namespace {
struct MonthCard {
    // The references lead into the role, so that the steps made in AddCardDay can change it after
    // this object is gone.
    std::string name;
    bool& active;
    std::string& paid; // the date up to which the card has paid
    const std::string& end;
    Rewards goods, extras;
    Currency bonus;
    int bonusAmount;
};

void AddCardDay(Payout& pay, Player& role, const MonthCard& card) {
    if (!card.active)
        return;
    auto paid = DateTime::Parse(card.paid), end = DateTime::Parse(card.end);
    // The date moves on by one day per payout, whatever today is. Paid up to the 10th with the end
    // on the 12th, a card pays twice, and the third call switches it off. A date that can't be
    // read ends the card as well.
    if (paid)
        pay.Then([&date = card.paid, next = DayKey(*paid + DateTime::Day)] { date = next; });
    if (!paid || !end || *paid >= *end) {
        pay.Then([&active = card.active] { active = false; });
        return pay.Say(card.name + "已经到期");
    }
    pay.GiveAndLog(card.goods, "得到" + card.name + "奖励");
    pay.GiveAndLog(card.extras, "得到<color=#FF00DB>" + card.name + "追加</color>奖励");
    pay.Then([&role, bonus = card.bonus, amount = card.bonusAmount] { AddToBalance(role, bonus, amount, 0); });
    pay.Say("获得" + card.name + "每日福利：" + Text(card.bonusAmount) + std::string(NameOf(card.bonus)));
}
}

void WaitCardA(Payout& pay, Player& role, int times) {
    // Here `times` multiplies the goods but not the extras or the bonus. The flag is `cardlv`;
    // that of the other card differs only in case.
    AddCardDay(pay, role,
               {.name = "黄金月卡",
                .active = role.cardlv,
                .paid = role.log->vipstartdate30,
                .end = role.log->vipenddate30,
                .goods = {{"10000元宝", 5 * times}, {"龙鳞", 10 * times}, {"龙血石", 10 * times}, {"咖喱饭", times}},
                .extras = {{"青椒肉丝", 5}, {"玄星石", 10}, {"极冰石胆", 2}, {"龙纹黑金", 1}, {"神器の碎片", 2}},
                .bonus = Currency::Souls,
                .bonusAmount = 50'000});
}

void WaitCardB(Payout& pay, Player& role, int times) {
    AddCardDay(pay, role,
               {.name = "钻石月卡",
                .active = role.cardLV,
                .paid = role.log->vipstartdate60,
                .end = role.log->vipenddate60,
                .goods = {{"10000元宝", 12 * times},
                          {"青龙宝珠", 10 * times},
                          {"朱雀宝珠", 10 * times},
                          {"白虎宝珠", 10 * times},
                          {"玄武宝珠", 10 * times},
                          {"青椒肉丝", times}},
                .extras = {{"青椒肉丝", 10}, {"玄星石", 30}, {"极冰石胆", 6}, {"龙纹黑金", 2}, {"神器の碎片", 6}},
                .bonus = Currency::DemonCores,
                .bonusAmount = 100});
}

// ---- gifts for patrons and members

namespace {
void AddHallOfFameGift(Payout& pay, const Player& role) {
    // The dashes make the whole id match: without them "12" would be found in "-123-".
    if (role.id.empty() || !Contains(Game().HallOfFame(), "-" + role.id + "-"))
        return;
    Rewards gift{{"青椒肉丝", 500}};
    pay.Give(gift);
    pay.Say("<color=red>\n获得鸣人堂奖励" + RewardsText(gift) + "</color>");
}

void AddPatronsGift(Payout& pay, const Player& role) {
    constexpr double LeastScore = 500'000;
    constexpr int MostMillions = 98;
    if (role.Vipscore2() <= LeastScore)
        return;
    // A score of 2 million gives 2 * 50 + 100 = 200 dishes and 20 of the packs. The cap of 98
    // holds them at 5000 and 500.
    int dishes = std::min(numbers::ToInt(role.Vipscore2() / Million), MostMillions) * 50 + 100;
    Rewards gift{{"青椒肉丝", dishes}, {"神壕礼包", dishes / 10}};
    pay.Give(gift);
    pay.Say("<color=red>获得SVIP七天签到奖励" + RewardsText(gift, "") + "</color>\n");
}

void AddMembersGift(Payout& pay, const Player& role) {
    struct Gift {
        int gold, boxes, food;
    };
    constexpr Gift Tiers[] = {{10, 1, 600}, {20, 2, 1200}, {30, 3, 1800}, {50, 5, 3000}, {80, 8, 5000}};
    int tier = role.xo->vip;
    if (tier < 1 || tier > std::ssize(Tiers))
        return;
    const Gift& gift = Tiers[tier - 1];
    Rewards goods{{"龙纹黑金", gift.gold}, {"龙珠盲盒", gift.boxes}};
    for (const char* food : {"牛排", "蛋炒饭", "咖喱饭", "青椒肉丝", "鱼香肉丝"})
        goods.push_back({food, gift.food});
    pay.GiveAndTell(goods, "获得会员七天签到奖励");
}
}

void AddSeventhDayGifts(Payout& pay, const Player& role, int days) {
    if (days % 7 != 0)
        return;
    AddHallOfFameGift(pay, role);
    AddPatronsGift(pay, role);
    AddMembersGift(pay, role);
}

void AddFragments(Payout& pay, const Player& role) {
    double score = role.Vipscore2();
    // Up to a million there are 10; above it, three more for each 500,000 of the score, so 2
    // million give 10 + 12 = 22.
    Rewards fragments{{"神器の碎片", numbers::ToInt(10 + (score > Million ? score / 500'000 * 3 : 0))}};
    pay.Give(fragments);
    pay.Say("<color=blue>获得签到奖励" + RewardsText(fragments) + "</color>\n");
}

void AddEssences(Payout& pay, const Player& role, int days) {
    constexpr int FirstLevel = 8, Highest = 13, EssencesToSand = 5;
    int level = role.Vip();
    if (level < FirstLevel || level > Highest)
        return;
    // Level 8 waits 5 days and level 12 one. The minimum keeps level 13 from a period of 0, by
    // which no remainder can be taken.
    int period = std::max(Highest - level, 1);
    std::string lead = "<color=#FF00DB>当前是<color=red>vip" + Text(level) + "</color>\n";
    if (days % period != 0)
        return pay.Say(lead + "再签到<color=blue>" + Text(period - days % period) +
                       "天</color>可领取1个</color><color=orange>神级宝石精华和10个青椒肉丝</color>");

    // Only the highest level counts its score: 15 million give 16 essences, 160 dishes and, every
    // fifth period, 6 of the sand. The levels below get 1, 10 and 1.
    double millions = level == Highest ? role.Vipscore2() / Million : 0;
    int essences = numbers::ToInt(millions + 1), dishes = numbers::ToInt(10.0 * essences);
    pay.Give({{"神级宝石精华", essences}, {"青椒肉丝", dishes}});
    if (days % (EssencesToSand * period) == 0)
        pay.Give({{"星河紫砂", numbers::ToInt(millions / 3 + 1)}});
    pay.Say(lead + "每<color=blue>" + (period > 1 ? Text(period) : "") + "天</color>可领取" + Text(essences) +
            "个</color>" + ColouredName("神级宝石精华") + "、" + Text(dishes) + "个" + ColouredName("青椒肉丝") +
            "<已经发放至背包-材料>");
    if (level == Highest)
        pay.Say("<color=#FF00DB>vip达到13以上时，每100万积分可多领取一个<已经发放至背包-材料></color>");
}

// ---- rankings

namespace {
struct Prize {
    int firstPlace; // the first place that gets this prize
    int notes, stones;
};
// Must stay in ascending order of place for the binary search in PrizeOf. Each entry holds until
// the next one begins.
constexpr Prize Prizes[] = {{1, 600, 63},  {2, 564, 61},  {3, 528, 59},  {4, 492, 57},  {5, 456, 55},  {6, 420, 53},
                            {7, 396, 51},  {8, 372, 49},  {9, 348, 47},  {10, 324, 45}, {11, 300, 42}, {12, 282, 41},
                            {13, 264, 40}, {14, 246, 39}, {15, 228, 38}, {16, 210, 37}, {17, 192, 36}, {18, 174, 35},
                            {19, 156, 34}, {20, 156, 30}, {25, 144, 27}, {30, 132, 24}, {35, 120, 21}, {40, 108, 18},
                            {45, 96, 15},  {50, 84, 13},  {60, 72, 11},  {70, 66, 9},   {80, 60, 7},   {90, 54, 5},
                            {100, 48, 3}};

// The prize for a place in a ranking. Unranked roles have place 100 or a higher one, and get the last prize, as does an
// impossible place below 1.
const Prize& PrizeOf(int place) {
    // Finds the first prize that begins after the place and steps back one: place 22 finds 25 and
    // gets the prize of 20. Place 0 finds the beginning, so it steps back from the end instead.
    auto next = std::ranges::upper_bound(Prizes, place, {}, &Prize::firstPlace);
    return *std::prev(next == std::begin(Prizes) ? std::end(Prizes) : next);
}

constexpr std::pair<const char*, int LogSetting::*> Rankings[] = {{"等级榜", &LogSetting::lv},
                                                                  {"战力榜", &LogSetting::ce},
                                                                  {"通天塔", &LogSetting::sky},
                                                                  {"幻境", &LogSetting::end},
                                                                  {"无尽榜", &LogSetting::ans}};
}

void AddRankRewards(Payout& pay, const Player& role) {
    for (auto [name, stored] : Rankings) {
        // The first * applies to `log`, so this is (*role.log).*stored.
        int place = *role.log.*stored;
        const Prize& prize = PrizeOf(place);
        Rewards goods{{"500元宝", prize.notes}, {"大魔石", prize.stones}};
        std::string lead = std::string("获得") + name + "第" + Text(place) + "名奖励:";
        pay.Give(goods);
        if (place == LogSetting::NeverRanked)
            pay.Say("需要点击对应的排行榜然后更新才会上传自己的排名");
        pay.Log(lead + RewardsText(goods, ""));
        // This ranking alone adds 玄星石: 63 + 16 = 79 for the first place, 3 + 16 = 19 with the last
        // prize.
        if (stored == &LogSetting::ans)
            pay.GiveAndLog({{"玄星石", prize.stones + 16}}, lead);
    }
}

// ---- welfare

std::string AddWelfare(Payout& pay, Player& role, int days) {
    std::string told;
    auto give = [&](const std::string& lead, const Rewards& goods) {
        pay.Give(goods);
        told += (told.empty() ? "" : "\n") + lead + RewardsText(goods, "\n" + lead);
    };
    pay.Then([&role] { role.cdk = false; });
    give("得到每日福利", {{"10000元宝", 2}, {"鱼香肉丝", 1}});
    if (days % 3 == 0) {
        told += "\n每签到三天可获取一份大礼包";
        give("获得 ", {{"神行の散", 3}, {"青椒肉丝", 7}, {"10000元宝", 10}});
    }
    if (days % 7 == 0) {
        give("每签到七天获得", {{"玄星石", 100}, {"极冰石胆", 20}});
        pay.Then([&role] {
            role.xo->mobai = false;
            role.active.push_back(role.log->signlist.back() + "签到神装");
        });
    }
    return told;
}

void DayGift(Player& role) {
    // `cdk` is true while the welfare is unclaimed; the step from AddWelfare clears it, so a
    // second call ends here.
    if (!role.cdk)
        return Game().ShowRollTip("签到时候会自动领取，注意看签到的日志");
    Payout pay;
    std::string told = AddWelfare(pay, role, role.GetSignt());
    if (!pay.Settle(WelfareSource))
        return;
    Game().ShowTip(told);
    Game().SaveGame(false);
}
