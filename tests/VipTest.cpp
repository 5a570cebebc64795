/*
 * Checks the VIP score: the level it gives, the gifts it pays and the cards that raise it. The
 * score runs through rounds, each with its own gifts, and vl records which were taken. From 40
 * million on no gifts are paid, so many tests start just below that score and step over it. Role()
 * is called afresh each time, because a restart replaces the role.
 */
#include "shop/Vip.h"
#include "inventory/KnapsackPanel.h"
#include "shop/ScoreCards.h"
#include "tests/Customer.h"

class VipTest : public Customer {
protected:
    // UpdateVIP has to follow the new score, so that what is derived from it matches before a test
    // looks.
    static void Score(double score) {
        Role().SetVipscore2(score);
        Role().UpdateVIP();
    }
};

TEST_F(VipTest, TheScoreSaysTheLevelAndWhatTheNextCosts) {
    struct Case {
        double score;
        const char *info, *next;
    };
    // The price is rounded up to whole yuan: at 99.99 only 0.01 is missing, and that still costs
    // ￥1. The highest level has no next score, so it shows ∞.
    for (auto [score, info, next] : {Case{99.99, "VIP:0(99.99/100)", "还需要￥1升级"},
                                     {100, "VIP:1(100/3000)", "还需要￥18升级"},
                                     {4000, "VIP:2(4000/5000)", "还需要￥7升级"},
                                     {1e6, "VIP:13(1000000/∞)", "已满级"}}) {
        Score(score);
        EXPECT_EQ(GetVIPInfo(Role()), info + std::string("[签到获得]0"));
        EXPECT_TRUE(NextVipText(Role()).starts_with(next)) << score;
    }
    for (auto [days, score] : {std::pair{29, 0}, {30, 3000}, {60, 8000}, {120, 28'000}})
        EXPECT_EQ(SignVIPScore(days), score);
}

TEST_F(VipTest, EachRoundOfTheScorePaysAPageOnce) {
    struct Case {
        double score;
        int page;
        const char* pack;
        int packs;
    };
    // Each page is asked four times, more often than it can pay. At 2,500,000 page 5 pays for two
    // rounds, while page 0 pays a third time for the round just begun. A score of 2999 is one
    // short of level 2, so page 2 pays nothing.
    for (auto [score, page, pack, packs] : {Case{0, 0, "首充礼包", 1},
                                            {2999, 2, "VIP2礼包", 0},
                                            {2'500'000, 5, "VIP5礼包", 2},
                                            {2'500'000, 0, "首充礼包", 3},
                                            {500'000, 12, "10000元宝", 17'000},
                                            {4e7, 1, "VIP1礼包", 0}}) {
        // Without this, gifts taken in an earlier case would count as taken here too.
        Role().vl.clear();
        Role().bag.itemList.clear();
        Score(score);
        for (int i = 0; i < 4; i++)
            GetGift(Role(), page);
        EXPECT_EQ(Count(pack), packs) << score << " " << page;
        EXPECT_FALSE(HasVipGift(Role(), page));
    }
}

TEST_F(VipTest, AGiftThatTheScoreHasPassedIsNotCalledTaken) {
    Score(4e7 - 1);
    EXPECT_EQ(MissedGift(Role(), 1), "");
    // The limit of 100 is well above the rounds to be paid, and ends the loop if the gifts never
    // run out.
    for (int round = 0; round < 100 && HasVipGift(Role(), 2); round++)
        GetGift(Role(), 2);
    Score(4e7);
    EXPECT_EQ(MissedGift(Role(), 1), "VIP积分4000万起不再发放");
    EXPECT_EQ(MissedGift(Role(), 2), "");
}

TEST_F(VipTest, CardsThatWouldCostGiftsAreUsedOnlyWhenThePlayerSaysSo) {
    Score(4e7 - 250);
    // 39 gifts on each of 13 pages and one more on page 0 make 508, the number that the dialog
    // must name.
    EXPECT_EQ(UntakenGifts(Role()), 39 * 13 + 1);
    Put("VIP积分卡", 3);
    const Item& cards = *Role().bag.FindItem("VIP积分卡");
    // A card adds 100 points. Two cards end 50 below the limit, but the third would pass it and
    // forfeit the gifts.
    EXPECT_EQ(UsableUnasked(cards), 2);
    KnapsackPanel::instance->UseItem(cards, 3);
    EXPECT_TRUE(Says("508")) << Dialog();
    // The question alone uses no card, not even the two that could be used unasked. All three go
    // after the answer.
    EXPECT_EQ(Count("VIP积分卡"), 3);
    Answer();
    EXPECT_EQ(Count("VIP积分卡"), 0);
    EXPECT_EQ(Role().Vipscore2(), 4e7 + 50);
    EXPECT_EQ(UntakenGifts(Role()), 0) << "there is nothing left to lose";
    Put("VIP积分卡", 3);
    EXPECT_EQ(UsableUnasked(*Role().bag.FindItem("VIP积分卡")), 3);
}

TEST_F(VipTest, WhoHasTakenAllGiftsPassesTheirEndUnasked) {
    Score(4e7 - 1);
    // The bag must have room for all of this: a gift that doesn't fit stays available, and the
    // inner loop would never end.
    for (int page = 0; page <= LastGiftPage; page++)
        while (HasVipGift(Role(), page))
            GetGift(Role(), page);
    EXPECT_EQ(UntakenGifts(Role()), 0);
    Put("vip积分卡", 3);
    KnapsackPanel::instance->UseItem(*Role().bag.FindItem("vip积分卡"), 3);
    // These cards, written in small letters, add one point each: 4e7 - 1 + 3 = 4e7 + 2.
    EXPECT_EQ(Role().Vipscore2(), 4e7 + 2);
}

TEST_F(VipTest, AGiftWaitsForRoomUnlessItIsCleared) {
    Score(3000);
    FillBag();
    GetGift(Role(), 2);
    EXPECT_TRUE(HasVipGift(Role(), 2));
    Role().log->vs = 100;
    ClearVIP(Role());
    // Pages 0 and 1 are recorded as taken although the bag is full. Page 2 has no record, so its
    // gift isn't lost.
    EXPECT_EQ(Role().vl, (std::vector<std::string>{"0_0", "0_1"}));
}

TEST_F(VipTest, TheExtraRewardPaysEachStepOnceAndOnlyListedRolesSeeIt) {
    EXPECT_FALSE(At("Role/Blessing/MV").IsShown());
    Score(63e6);
    EXPECT_FALSE(MV(Role(), 60));
    for (int i = 0; i < 4; i++)
        MV(Role(), 50);
    EXPECT_EQ(Count("VIP12礼包"), 30);
    EXPECT_TRUE(Says("已经领取过60神奖励"));

    // The role's own entry comes second and after a space, so the whole list has to be read, not
    // just its start.
    Application::Set("ExtraRewardRoles", "7:100, " + std::to_string(LoginRole::instance->pdd.roleId) + ":50");
    Restart();
    // The restart has already read the list. It is emptied so that later tests don't find it.
    Application::Set("ExtraRewardRoles", "");
    EXPECT_TRUE(At("Role/Blessing/MV").IsShown());
    EXPECT_TRUE(Role().cardB);
}

TEST_F(VipTest, OnlyMembersGetTheDailyReward) {
    VIPGift(Role());
    EXPECT_EQ(Role().LingShi(), 0);
    Role().xo->vip = 4;
    VIPGift(Role());
    EXPECT_EQ(Role().LingShi(), 200);
    EXPECT_EQ(Role().kkb(), 2000) << "a member's magic coins are multiplied";
}
