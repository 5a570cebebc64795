/*
 * Checks which activities the menu shows on a given day and what their pages pay. A page is built
 * from the role and the moment as a list of claims, and AddActiveProp pays one of them or refuses
 * it with a tip. What has been paid is remembered on the role, so a page must be built anew after
 * a payment to show what is left. Offerings work without a page: they take the stake and give back
 * a larger amount at once.
 */
#include "activities/Menu.h"
#include "activities/NewcomerPage.h"
#include "activities/Offerings.h"
#include "activities/WeeklyPages.h"
#include "model/Equipment.h"
#include "tests/Days.h"

using testing::ElementsAre;
using testing::HasSubstr;

namespace {
using Page = ClaimPage (*)(const Player&, DateTime);
// The order counts: the numbers that a test expects for the whole week are listed page by page in
// this order.
constexpr Page WeeklyPages[] = {PowerPage, HuntPage,   SpendingPage,   EndlessPage,
                                TowerPage, DivinePage, MembershipPage, VipPage};
}

class Activities : public Days {
protected:
    // Presses every card until none pays any more. Returns how many did.
    int ClaimAll(const std::function<ClaimPage()>& page) {
        // Starting at -1 lets the first pass run; a pass that pays nothing ends the loop. The
        // limit of 200 is looked at between passes and stops a page that would pay for ever.
        int paid = 0;
        for (int before = -1; paid > before && paid < 200;) {
            before = paid;
            // The page is built again in each pass, because a payment can bring up claims that
            // weren't listed before. Within a pass the loop keeps the temporary page alive.
            for (const Claim& claim : page().claims)
                paid += AddActiveProp(*role, claim);
        }
        return paid;
    }
    int ClaimAll(Page page, DateTime now = Monday) {
        return ClaimAll([&] { return page(*role, now); });
    }
    // Gives each slot a new piece of its own that has nothing but the name, which is what the
    // tests vary for the divine page.
    void Wear(const std::string& name) {
        for (auto& piece : role->equipmentlist)
            (piece = std::make_shared<Equipment>())->nickName = name;
    }
    // Two recorded saves are enough to tell one save from too many. A test that wants to count
    // again must clear saves first, or later ones go unseen.
    void SaveGame(bool cloud) override {
        if (saves.size() < 2)
            Days::SaveGame(cloud);
    }
};

TEST(Menu, TheCalendarAndTheSettingSayWhatIsShown) {
    auto shown = [](DateTime day, const char* opened = "") {
        std::vector<int> numbers;
        for (const MenuEntry& entry : MenuOf(day, opened))
            if (entry.shown)
                numbers.push_back(static_cast<int>(entry.activity));
        return numbers;
    };
    // 23 o'clock on October 7 still belongs to the holiday; a day later 0, 5 and 14 are gone.
    EXPECT_THAT(shown({2026, 10, 7, 23}), ElementsAre(0, 5, 11, 14, 15, 19, 20, 23)) << "a holiday, a Wednesday";
    EXPECT_THAT(shown({2026, 10, 8}), ElementsAre(11, 15, 19, 20, 23));
    // The setting is a list of numbers in which blanks, words and an empty end do no harm. It
    // brings up 9, but 0 and 8 stay hidden although they are named.
    EXPECT_THAT(shown({2026, 10, 12}, "0, 9,8,x,"), ElementsAre(9, 11, 15, 19, 20, 23));
    EXPECT_EQ(MenuOf({2026, 1, 31}, "").front().when, "【1月21日-1月27日】");
    EXPECT_EQ(shown({2026, 2, 27}).front(), 0);
    EXPECT_NE(shown({2026, 2, 28}).front(), 0);
}

TEST_F(Activities, OnlyTodaysMonthGiftIsPaid) {
    struct Case {
        int day;
        float level;
        double fragments;
    };
    for (auto [day, level, fragments] : {Case{24, 500, 10'500}, {1, 399, 1000}, {7, 999, 19'987}, {27, 1000, 7000}}) {
        role->level = level;
        bag.itemList.clear();
        // All the cards are pressed, in at least two passes, and just one may pay: those of other
        // days refuse, and today's doesn't pay twice.
        EXPECT_EQ(ClaimAll(MonthGiftPage, DateTime(2026, 3, day, 12)), 1);
        EXPECT_EQ(InBag(), (Counts{{"圣装碎片", fragments}, {"圣器碎片", fragments}})) << day;
    }
}

TEST_F(Activities, ARoleThatHasDoneEverythingIsPaidOnceAWeek) {
    role->level = 400;
    role->ce = 12'800'000;
    role->SetKillcount(1'250'000);
    for (const auto& map : LoadConfig::instance->map)
        if (map->maptype == 2) {
            // 35 wins is what the page asks for in each copy, as its message in the next test
            // shows.
            role->logCopy.emplace_back().id = map->id;
            role->logCopy.back().addcount = 35;
        }
    role->MB = -88'880'000;
    role->AnswerScore2 = 6900;
    role->SetSky3(2'130'000);
    role->SetVip(13);
    role->xo->vip = 5;
    role->pc.log.goldCard = role->pc.log.GemCard = role->pc.log.MaxCard = 1;
    Wear("乾坤剑");
    auto week = [&](DateTime now) {
        std::vector<int> paid;
        for (Page page : WeeklyPages)
            paid.push_back(ClaimAll(page, now));
        return paid;
    };
    // In the order of WeeklyPages: the 100 belongs to the tower and stays below the limit of
    // ClaimAll.
    const std::vector all{8, 9, 10, 9, 100, 37, 8, 10};
    EXPECT_EQ(week(Monday), all);
    // The bag is counted before the next week is claimed, since that week pays into the same bag.
    EXPECT_EQ(bag.Count("心法直升卷"), 185);
    EXPECT_TRUE(bag.FindItem("心法直升卷")->lockItem);
    EXPECT_EQ(role->shtc, 30 + 10);
    // The tower's 100 claims: eight each at 3 to 8 pieces make 48 claims and 264 pieces, and 52
    // more at 9 make 468, together 732.
    EXPECT_EQ(bag.Count("蛋炒饭"), 8 * (3 + 4 + 5 + 6 + 7 + 8) + 52 * 9);
    // Six days after Monday is Sunday, still the same week; the seventh day opens everything
    // again.
    EXPECT_EQ(week(Monday + 6 * DateTime::Day), std::vector(all.size(), 0));
    EXPECT_EQ(week(Monday + 7 * DateTime::Day), all);
    EXPECT_EQ(role->xo->gmtime, "2026/01/05");
}

TEST_F(Activities, ARoleThatHasDoneNothingIsToldWhatItLacks) {
    Wear("铁剑");
    for (Page page : WeeklyPages)
        EXPECT_EQ(ClaimAll(page), 0);
    // One copy has more than enough wins, one lacks a single win, and the third has no entry and
    // must read as 0. The claim needs all three.
    for (auto [id, wins] : {std::pair{"5070063", 99.F}, {"5070062", 34.F}}) {
        role->logCopy.emplace_back().id = id;
        role->logCopy.back().addcount = wins;
    }
    const Claim copies = HuntPage(*role, Monday).claims[3];
    EXPECT_FALSE(AddActiveProp(*role, copies));
    EXPECT_EQ(copies.title, "通关70、80和90副本");
    EXPECT_EQ(tips.back(), "指定副本需要通关35次才可以领取\n当前已经完成：\n70副本99/35\n80副本34/35\n90副本0/35");
}

TEST_F(Activities, TheTowersListMovesUp) {
    role->SetSky3(45'000);
    auto claims = TowerPage(*role, Monday).claims;
    EXPECT_EQ(claims.back().title, "通天达成15000");
    EXPECT_TRUE(AddActiveProp(*role, claims.front()));
    EXPECT_EQ(InBag(), (Counts{{"蛋炒饭", 3}, {"龙鳞", 210}, {"龙血石", 210}, {"空冥石", 210}}));
    EXPECT_THAT(role->active, ElementsAre("通天达成100_105660"));
    // With the first claim paid, the list drops it and takes in the next goal at its end, from
    // 15000 to 20000.
    EXPECT_EQ(TowerPage(*role, Monday).claims.back().title, "通天达成20000");
}

TEST_F(Activities, EightDivinePiecesCount) {
    Wear("天仙剑");
    // The name decides how far the page pays: 11 claims here, 37 for 乾坤剑 and none for 铁剑 in the
    // tests above.
    EXPECT_EQ(ClaimAll(DivinePage), 11);
    EXPECT_EQ(InBag(), (Counts{{"玄星石", 2350}, {"极冰石胆", 470}, {"龙纹黑金", 22}}));
}

TEST_F(Activities, AClaimIsWholeOrNothing) {
    role->xo->vip = 3;
    LeavePlaces(-4); // room for one of the two kinds
    EXPECT_EQ(ClaimAll(MembershipPage), 0);
    // The refused claim leaves neither items nor a record of itself, so it can be made later, when
    // there is room.
    EXPECT_TRUE(bag.itemList.empty() && role->active.empty() && role->xo->gmc == 0);

    LeavePlaces(2);
    // The single claim must be checked for its one save before ClaimAll makes more of them.
    saves.clear();
    EXPECT_TRUE(AddActiveProp(*role, MembershipPage(*role, Monday).claims.front()));
    ExpectOneSaveOfAll();
    EXPECT_EQ(ClaimAll(MembershipPage), 2);
    EXPECT_EQ(InBag(), (Counts{{"圣装碎片", 60'000}, {"圣器碎片", 60'000}}));
    EXPECT_EQ(role->xo->szsp, 60'000);
}

TEST_F(Activities, AHoarderIsWarnedAndPaid) {
    role->SetSky3(200);
    bag.AddItem(*GetItem("蛋炒饭", ByName), true, 100'000, 0);
    // The amount held before the payment decides: exactly 100'000 brings no warning, and what the
    // first claim adds brings it with the second. Both are paid.
    for (bool warned : {false, true}) {
        EXPECT_TRUE(AddActiveProp(*role, TowerPage(*role, Monday).claims.front()));
        EXPECT_EQ(tips.back().ends_with("数量超过100000，请及时清理背包"), warned);
    }
}

TEST_F(Activities, NewcomersGetWhatTheirLevelAndTheNoticeAllow) {
    struct Case {
        float level;
        Newcomers server;
        Counts paid;
        const char* created = "2026-01-04 09:00";
    };
    for (const Case& c : {Case{59, {"155"}, {{"筑基丹", 1}, {"昊元丹", 1}}},
                          {60, {""}, {{"昊元丹", 1}}},
                          {155, {"155"}, {{"玄星石", 1200}, {"极冰石胆", 240}}},
                          {155, {"105"}, {{"玄星石", 800}, {"极冰石胆", 160}}},
                          {351, {"155"}, {{"神壕礼包", 4}}},
                          {195, {"0", 10, 12}, {}},
                          {195, {"0", 11, 12}, {{"神壕礼包", 4}}},
                          {210, {"0", 1, 12}, {{"神壕礼包", 3}}, "2019-07-01 00:00"}}) {
        role->level = c.level;
        // The first entry of signlist serves as the time when the role was created.
        role->log->signlist = {c.created};
        role->lr.clear();
        bag.itemList.clear();
        ClaimAll([&] { return NewcomerPage(*role, c.server); });
        EXPECT_EQ(InBag(), c.paid) << c.level;
    }
    EXPECT_THAT(role->lr, ElementsAre("256"));
}

TEST_F(Activities, TheGodOfWealthGivesBackMore) {
    role->SetyB(18'887);
    EXPECT_FALSE(MakeOffering(*role, IngotOffering));
    EXPECT_EQ(tips.back(), "元宝不足，当前元宝为：18887");
    for (int round = 0; round < 200; round++) {
        // Put back in each round, so that 200 offerings don't run into the limit that the end of
        // this test reaches.
        role->activity.godreachPercent = 1;
        role->SetyB(18'888);
        double returned = MakeOffering(*role, IngotOffering).value().amount;
        ASSERT_EQ(role->yB(), returned);
        // The return is drawn by chance, hence the many rounds. It lies between 1.05 and 1.61
        // times the stake: 18'888 gives 19'832 to 30'409. The purse held just the stake, so it
        // must now hold just the return.
        ASSERT_TRUE(returned >= 19'832 && returned <= 30'409) << returned;
        if (round == 0)
            ExpectOneSaveOfAll();
    }

    role->speGold = 2;
    role->SetGold(1e12);
    double returned = MakeOffering(*role, GoldOffering).value().amount;
    // With speGold at 2, a return that was paid like other income would leave about twice the
    // amount. The tolerance is a millionth of the stake.
    EXPECT_NEAR(role->Gold(), returned, 1e6) << "no bonus on top";
    role->SetGold(1e18);
    // Starts at 1 for the gold offering above. Eight more go through, and the next is refused
    // because the rewards are used up, not for lack of gold.
    int made = 1;
    while (made < 20 && MakeOffering(*role, GoldOffering))
        made++;
    EXPECT_EQ(made, 9);
    EXPECT_THAT(tips.back(), HasSubstr("已经领取了所有的奖励"));
}
