/*
 * Signs a role in on chosen dates and compares the bag, the role and the tips with what the game's
 * own tables should give. The room in the bag is set beforehand, because a sign-in that lacks
 * places is refused as a whole. Where one source of goods matters, a test fills a Payout from it
 * and settles that alone, so that no other source mixes in.
 */
#include "tests/Days.h"
#include "activities/DailyPay.h"
#include "activities/NewDay.h"
#include "activities/SignIn.h"
#include "activities/Streak.h"
#include "engine/Lists.h"
#include "model/BlackMarket.h"
#include "model/Calendar.h"
#include "model/MonthCard.h"

using testing::Contains;
using testing::HasSubstr;

class DaysTest : public Days {
protected:
    // Adds the sign-ins of that many days before `day`.
    void AddSignInsBefore(DateTime day, int times) {
        // Goes from the oldest day to the day before, so that the sign-ins are entered in order of
        // time. This puts nothing in the bag.
        for (int back = times; back > 0; back--)
            ResetDay(*role, DayKey(day - back * DateTime::Day));
    }
    std::string HallOfFame() override { return "剑道第一-白无痕-77-"; }
};

TEST_F(DaysTest, ASignInTurnsTheDayOnce) {
    role->logCopy.emplace_back().maptype = 2;
    role->logCopy[0].SetAlreadyCount(3);
    role->skycount = 0;

    LeavePlaces(4);
    EXPECT_FALSE(SignIn(*role, Monday));
    EXPECT_EQ(tips.back(), "背包空间不足\n至少需要5个格子才能领取");
    // Still 3: the room is checked before the day turns, so a refused player can make room and
    // sign in again.
    EXPECT_EQ(role->logCopy[0].AlreadyCount(), 3);
    LeavePlaces(5); // the bag takes five stacks more than it has places
    EXPECT_TRUE(SignIn(*role, Monday));
    EXPECT_EQ(bag.itemList.size(), 7U);
    EXPECT_EQ(role->logCopy[0].AlreadyCount(), 0);
    LeavePlaces(50);
    EXPECT_EQ(role->skycount, 10);
    EXPECT_FALSE(role->cdk) << "the welfare is paid with it";
    EXPECT_FALSE(SignIn(*role, Monday + DateTime::Hour));
    EXPECT_TRUE(SignIn(*role, Monday + DateTime::Day));

    role->level = 34;
    EXPECT_FALSE(SignIn(*role, Monday + 2 * DateTime::Day));
}

TEST_F(DaysTest, TheFirstSignInPaysItsListedGoods) {
    ASSERT_TRUE(SignIn(*role, Monday));
    // The 15 大魔石, the 19 玄星石 and 240 of the 257 notes equal what AddRankRewards pays for place 0.
    // One 鱼香肉丝 and both 10000元宝 are the new role's welfare.
    EXPECT_EQ(InBag(), (Counts{{"500元宝", 257},
                               {"大魔石", 15},
                               {"玄星石", 19},
                               {"神器の碎片", 10},
                               {"青椒肉丝", 1},
                               {"鱼香肉丝", 2},
                               {"10000元宝", 2}}));
    EXPECT_EQ(role->log->signCount, 2);
}

TEST_F(DaysTest, AKindAtItsLimitDoesNotHoldUpTheDay) {
    bag.AddItem(*GetItem("青椒肉丝", ByName), true, 1, 0);
    bag.itemList[0]->SetCount(Knapsack::LargestStack);
    auto day = SignIn(*role, Monday);
    ASSERT_TRUE(day);
    // The full kind is left out of the goods instead of refusing the sign-in, and a tip names it.
    EXPECT_FALSE(FindIn(day->goods, "青椒肉丝", &Reward::name));
    EXPECT_EQ(bag.Count("青椒肉丝"), Knapsack::LargestStack);
    EXPECT_EQ(bag.Count("鱼香肉丝"), 2);
    EXPECT_THAT(tips, Contains(testing::AllOf(HasSubstr("没有领到"), HasSubstr("青椒肉丝"))));
}

TEST_F(DaysTest, VipAndHolidayMultiplyTheFifthSignIn) {
    const DateTime holiday(2026, 4, 5, 9);
    AddSignInsBefore(holiday, 4);
    role->SetVip(5);
    // The ranks' pay isn't multiplied by the six: their 240 notes would become 1440, and the total
    // is 264.
    EXPECT_EQ(SignIn(*role, holiday).value().times, 6);
    for (auto [name, count] :
         Counts{{"天罚残页", 90}, {"500元宝", 264}, {"六级原石", 36}, {"青龙宝珠", 30}, {"青椒肉丝", 13}})
        EXPECT_EQ(bag.Count(name), count) << name;
}

TEST_F(DaysTest, TheThirdDaysFoodIsBread) {
    AddSignInsBefore(Monday, 3);
    SignIn(*role, Monday);
    EXPECT_EQ(bag.Count("面包"), 1);
}

TEST_F(DaysTest, TheRichestDayAsksForAllItsRoomAndIsSavedWhole) {
    AddSignInsBefore(Monday, 208); // today is the 210th, a third, fifth, seventh and thirtieth
    role->id = "77";
    role->SetVip(13);
    role->SetVipscore2(7'500'000);
    role->xo->vip = 5;
    role->cardlv = role->cardLV = true;
    RenewMonthCard(role->log->vipstartdate30, role->log->vipenddate30, Monday);
    RenewMonthCard(role->log->vipstartdate60, role->log->vipenddate60, Monday);
    role->mo->normalLV = role->mo->copy3 = role->mo->copy5 = {1};

    const std::string before = ToJson(*role);
    float size = role->log->maxItemBagCount;
    int places = 5;
    // Frees one place more until the sign-in agrees, so places ends as the smallest room that is
    // enough. LeavePlaces changes the role too, so the old size is put back before comparing. The
    // 50 ends the loop if the sign-in never agrees.
    for (LeavePlaces(places); !SignIn(*role, Monday) && places < 50; LeavePlaces(++places)) {
        role->log->maxItemBagCount = size;
        ASSERT_TRUE(ToJson(*role) == before && bag.itemList.empty()) << "a refusal changes nothing";
    }
    // The bag is full up to its five extra stacks, so no place was asked for in vain.
    EXPECT_EQ(std::ssize(bag.itemList), places + 5);
    EXPECT_THAT(tips, Contains("背包空间不足\n至少需要" + std::to_string(places) + "个格子才能领取"));
    ExpectOneSaveOfAll();

    // The day 6, cards 5 + 6 + 10, hall of fame 500, patron 450, member 5000, welfare 7, essences 80.
    EXPECT_EQ(bag.Count("青椒肉丝"), 6 + 6 + 21 + 500 + 450 + 5000 + 7 + 80) << "it is the day's food too";
    // 210 is 30 times 7, so VIP 13 gets the same eight essences as on day 7 in
    // EssencesComeEverySoManyDays.
    for (auto [name, count] : Counts{{"神级宝石精华", 8},
                                     {"星河紫砂", 3},
                                     {"神壕礼包", 45},
                                     {"VIP积分卡", 100},
                                     {"神器の碎片", 55 + 2 + 6},
                                     {"天晶石", 5},
                                     {"龙珠盲盒", 8}})
        EXPECT_EQ(bag.Count(name), count) << name;
    EXPECT_EQ(role->Killcount(), 50'000);
    EXPECT_EQ(role->Killbosscount(), 100);
    EXPECT_GT(role->kkb(), 0) << "the member's coins";
}

TEST_F(DaysTest, WhateverWasWonInTheImmortalRealmIsSwept) {
    DateTime day = Monday;
    ASSERT_TRUE(SignIn(*role, day));
    EXPECT_THAT(tips, testing::Not(Contains(HasSubstr("扫荡仙界"))));
    // One list is filled at a time and emptied again, so each gain of 1, 3 and 2 stones comes from
    // that list alone.
    for (auto [won, stones] : {std::pair{&MMOrpg::normalLV, 1}, {&MMOrpg::boss, 3}, {&MMOrpg::copy1, 2}}) {
        (*role->mo).*won = {1};
        int before = role->LingShi();
        ASSERT_TRUE(SignIn(*role, day = day + DateTime::Day));
        EXPECT_EQ(role->LingShi(), before + stones);
        ((*role->mo).*won).clear();
    }
}

TEST_F(DaysTest, AGoldCardPaysThirtyOneSignInsWhateverLiesBetween) {
    const DateTime used(2024, 3, 1, 12);
    role->cardlv = true;
    RenewMonthCard(role->log->vipstartdate30, role->log->vipenddate30, used);
    EXPECT_EQ(role->log->vipenddate30, "2024-04-01");
    // Every other day, 32 sign-ins take 64 days, far past the end date, yet the card lasts: it
    // pays 31 times, as many as the days from 1 March to 1 April. It is still held before the 32nd
    // sign-in, which ends it without paying.
    for (int count = 1; count <= 32; count++) {
        ASSERT_TRUE(role->cardlv) << count;
        ASSERT_TRUE(SignIn(*role, used + 2 * count * DateTime::Day));
    }
    EXPECT_FALSE(role->cardlv);
    EXPECT_EQ(bag.Count("龙纹黑金"), 31);
    EXPECT_EQ(bag.Count("VIP积分卡"), 30) << "once, with the thirtieth";
    EXPECT_THAT(tips, Contains("黄金月卡已经到期"));
}

TEST_F(DaysTest, APlacePaysByItsRow) {
    struct Case {
        int place, notes, stones;
    };
    LogSetting& log = *role->log;
    for (auto [place, notes, stones] : {Case{1, 600, 63}, {19, 156, 34}, {24, 156, 30}, {99, 54, 5}, {0, 48, 3}}) {
        // Five rankings share the place, hence the factor 5 below. Place 1 gives 3000 notes and
        // 315 大魔石, but only 63 + 16 = 79 玄星石.
        log.lv = log.ce = log.sky = log.end = log.ans = place;
        bag.itemList.clear();
        Payout pay;
        AddRankRewards(pay, *role);
        pay.Settle(0);
        EXPECT_EQ(InBag(), (Counts{{"500元宝", 5 * notes}, {"大魔石", 5 * stones}, {"玄星石", stones + 16}})) << place;
    }
}

TEST_F(DaysTest, EssencesComeEverySoManyDays) {
    struct Case {
        int vip, days;
        Counts paid;
    };
    role->SetVipscore2(7'500'000);
    for (const auto& [vip, days, paid] : {Case{7, 30, {}},
                                          {8, 26, {}},
                                          {8, 25, {{"神级宝石精华", 1}, {"青椒肉丝", 10}, {"星河紫砂", 1}}},
                                          {12, 7, {{"神级宝石精华", 1}, {"青椒肉丝", 10}}},
                                          {13, 7, {{"神级宝石精华", 8}, {"青椒肉丝", 80}}}}) {
        role->SetVip(vip);
        bag.itemList.clear();
        Payout pay;
        AddEssences(pay, *role, days);
        pay.Settle(0);
        EXPECT_EQ(InBag(), paid) << vip << " " << days;
    }
    EXPECT_THAT(tips, Contains(HasSubstr("再签到<color=blue>4天")));
}

TEST_F(DaysTest, ANewRolesWelfareWaitsForRoomAndIsPaidOnce) {
    // A limit of -4 and the five extra stacks leave room for one, but the welfare has two kinds,
    // so it waits whole and cdk stays set.
    LeavePlaces(-4);
    DayGift(*role);
    EXPECT_TRUE(role->cdk);
    LeavePlaces(5);
    DayGift(*role);
    DayGift(*role);
    EXPECT_EQ(InBag(), (Counts{{"鱼香肉丝", 1}, {"10000元宝", 2}}));
}

TEST_F(DaysTest, SundayRefillsTheBlackMarketUpToItsLimit) {
    // The limits run from 49 to 82. The 40 lies below them all, so the refill on Sunday shows,
    // while Monday leaves it alone.
    for (auto [score, limit] : {std::pair{0, 49}, {400'000, 49}, {4'000'000, 66}, {8'000'000, 82}, {90'000'000, 82}}) {
        role->SetVipscore2(score);
        role->shtc = 40;
        EXPECT_EQ(BlackMarketCap(*role), limit);
        ResetCount(*role, Monday);
        EXPECT_EQ(role->shtc, 40);
        ResetCount(*role, Monday - DateTime::Day);
        EXPECT_EQ(role->shtc, limit) << score;
    }
}

TEST_F(DaysTest, SevenDaysInARowPayAndBeginAnew) {
    std::vector<int> runs, paidOn;
    for (int day = 1; day <= 18; day++) {
        if (day == 4)
            continue;
        ASSERT_TRUE(SignIn(*role, DateTime(2026, 12, 24, 8) + day * DateTime::Day));
        runs.push_back(StreakOf(*role).days);
        for (int press = 0; press < 2; press++)
            if (AddActiveProp(*role, StreakOf(*role).claim))
                paidOn.push_back(day);
    }
    // Missing day 4 starts the run again on day 5, so its seventh days are 11 and 18.
    EXPECT_EQ(runs, (std::vector{1, 2, 3, 1, 2, 3, 4, 5, 6, 7, 1, 2, 3, 4, 5, 6, 7}));
    EXPECT_EQ(paidOn, (std::vector{11, 18}));
    // The 17 sign-ins take the count from 2 to 18, past 7 and 14, hence the second pair of 20.
    EXPECT_EQ(bag.Count("极冰石胆"), 2 * 20 + 2 * 20) << "beside the welfare of every seventh count";
}

TEST(Calendar, WeeksAndHolidays) {
    // Weeks begin on Monday and count from 0001-01-01, also a Monday: 1 January 2024 is 738885
    // days later, and 738885 / 7 = 105555.
    EXPECT_EQ(WeekSuffix(DateTime(2023, 12, 31, 23, 59, 59)), "_105554");
    EXPECT_EQ(WeekSuffix(DateTime(2024, 1, 1)), "_105555");
    EXPECT_EQ(HolidayRate(DateTime(2026, 5, 20)), 6);
    EXPECT_EQ(HolidayRate(DateTime(2026, 10, 7)), 3);
    EXPECT_EQ(HolidayRate(DateTime(2026, 10, 8)), 0);
    std::string twilight, puzzle;
    for (int day = 1; day <= 7; day++) { // from Monday on
        twilight += WorldBoss(DateTime(2024, 1, day)) ? 'x' : '.';
        puzzle += FiveChessPass(DateTime(2024, 1, day)) ? 'x' : '.';
    }
    // Tuesday, Wednesday, Saturday and Sunday; the puzzle below has Monday, Wednesday and Friday.
    EXPECT_EQ(twilight, ".xx..xx");
    EXPECT_EQ(puzzle, "x.x.x..");
}
