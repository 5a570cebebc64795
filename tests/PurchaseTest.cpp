/*
 * Checks what a purchase, a month card, a gift code, a milestone or a monthly pack gives, and when
 * it is refused. Some tests call the shop's functions directly, others press buttons in the
 * running scene and confirm with Answer(). Both end in the same role, whose score, cards, bag and
 * recharge sums are then compared. Restart() shows what was saved, so a change made by hand has to
 * be saved before it.
 */
#include "shop/Purchase.h"
#include "model/Calendar.h"
#include "shop/GiftCode.h"
#include "shop/MonthlyRecharge.h"
#include "shop/PaidCards.h"
#include "shop/PayProduct.h"
#include "shop/VIPViewPanel.h"
#include "tests/Customer.h"
#include <algorithm>
#include <climits>
#include <gmock/gmock.h>

class PurchaseTest : public Customer {
protected:
    // The setting belongs to the whole program and not to this object. Left on, it would show
    // purchases to the tests that run afterwards.
    ~PurchaseTest() override { Application::Set("payments", "false"); }

    void OfferPayments() {
        // Saves first, so that what a test has set on the role survives the restart, and switches
        // payments on before it, so that the game starts with them.
        Game().SaveGame(false);
        Application::Set("payments", "true");
        Restart();
    }
    void Tap(std::string_view path) {
        Press(path);
        Frames(1);
    }
    // Offers a single code that is open to everybody until 2099. Its text is made from the goods,
    // so redeeming the same goods again means using the same code twice.
    static bool Redeem(const std::string& goods) {
        CDKList codes;
        CDK& gift = codes.list.emplace_back();
        gift.cdk = "GIFT" + goods;
        gift.id = CDK::Everybody;
        gift.cdkValue = goods;
        gift.time = "2099-01-01 00:00";
        return ParseCDK(Role(), codes, gift.cdk, {2026, 1, 5});
    }
};

TEST(PayProduct, AnAmountsGoodsFollowFromItsPoints) {
    // The counts of 6001339 and 6001362 hang together here: 123 is three times 41, and 3207
    // further down is three times 1069. In vorda013 both are 50.
    EXPECT_EQ(GetProductById("vorda107")->goods, "6001525-13+6001254-140+6001255-140+6001256-140+6001257-140+6001399-"
                                                 "15+6001400-15+6001812-1+6001339-123+6001362-41");
    EXPECT_EQ(GetProductById("vorda013")->goods, "6001525-21+6001526-13+6001527-4+6001254-1278+6001255-1278+6001256-"
                                                 "1278+6001257-1278+6001399-34+6001400-34+6001401-34+"
                                                 "6001402-34+6001621-2+6001812-1+6001249-212+6001293-42+6001496-1+"
                                                 "6001697-3+6001658-9+6001350-1+6001339-50+6001362-50");
    EXPECT_TRUE(GetProductById("vorda007")->goods.ends_with("+6001339-3207+6001362-1069"));
    EXPECT_EQ(GetProductById("vorda212"), nullptr);
    EXPECT_EQ(GetProductById(""), nullptr);
}

TEST(PayProduct, GiftIdsStandForTheirProducts) {
    for (auto [giftId, product] : {std::pair{"6901005", "vorda505000"},
                                   {"6901009", "vorda514900"},
                                   {"6901015", "vorda544000"},
                                   {"6001009", "vorda351"},
                                   {"6000001", "vorda603000"},
                                   {"6000009", "vorda665000"}})
        EXPECT_EQ(ProductOfGift(giftId)->id, product);
}

TEST_F(PurchaseTest, GrantsAtOnceAndIsSaved) {
    auto codes = Role().reward2.size();
    EXPECT_TRUE(BtnPayClick("vorda107"));
    // Nothing is saved by hand before this, so the purchase must have done it. Its 41 score cards
    // are worth 100 points each, which makes 4100, and none is left in the bag.
    Restart();
    EXPECT_EQ(Role().Vipscore2(), 4100);
    EXPECT_EQ(Role().Vip(), 2);
    EXPECT_EQ(Count("VIP积分卡"), 0);
    EXPECT_EQ(Role().mo->Crmb, 25);
    EXPECT_EQ(Role().mo->Armb, 25);
    EXPECT_EQ(Role().reward2.size(), codes + 1);
}

TEST_F(PurchaseTest, ThePaidScoreStopsBelowTheEndOfTheGifts) {
    // From 1000 points below the limit nine cards fit. The tenth would reach 4e7 itself, so 32 of
    // the 41 stay in the bag and only 900 points are counted as paid.
    Role().SetVipscore2(4e7 - 1000);
    BtnPayClick("vorda107");
    EXPECT_EQ(Role().Vipscore2(), 4e7 - 100);
    EXPECT_EQ(Count("VIP积分卡"), 41 - 9);
    EXPECT_EQ(Role().log->vs, 900);
}

TEST_F(PurchaseTest, ThePaidScoreDoesNotRunOver) {
    Role().log->vs = INT_MAX - 1;
    BtnPayClick("vorda107");
    EXPECT_EQ(Role().log->vs, INT_MAX);
}

TEST_F(PurchaseTest, APriceLevelReplacesWhatThePointsBring) {
    BtnPayClick("vorda005");
    // The score of 21,100 stands for 211 cards, and the 633 ingot items are three for each of
    // them.
    EXPECT_EQ(Count("BOSS刷新卡"), 95);
    EXPECT_EQ(Count("鱼香肉丝"), 15);
    EXPECT_EQ(Count("10000元宝"), 633);
    EXPECT_EQ(Role().Vipscore2(), 21'100);
}

TEST_F(PurchaseTest, WhatIsRefusedChangesNothing) {
    Role().log->vipenddate30 = "2099-01-01";
    Role().log->maxItemBagCount = 0;
    const Player before = Role();
    for (const char* product : {"vorda005", "vorda012", "vorda015", "vorda211", "vorda50500", "vorda212"})
        EXPECT_FALSE(BtnPayClick(product)) << product;
    EXPECT_FALSE(BuyCard(Role(), GoldCard, {2026, 1, 5}));
    Role().log->maxItemBagCount = 2;
    EXPECT_FALSE(Redeem("6001339-5+6001003-1")) << "the product's goods need room too";
    FillBag();
    EXPECT_FALSE(BtnPayClick("vorda603000"));
    // FillBag() adds no stacks, as the check for an empty list shows. The limit goes back to the
    // value it had when `before` was copied, so that only a real change would make the texts
    // differ.
    Role().log->maxItemBagCount = 0;
    EXPECT_EQ(ToJson(Role()), ToJson(before));
    EXPECT_TRUE(Role().bag.itemList.empty());
    EXPECT_TRUE(BtnPayClick("vorda603000")) << "its score cards may lie above the bag's limit";
}

TEST_F(PurchaseTest, ARunningMonthCardIsRenewedTwice) {
    DateTime now = DateTime::InChina(Game().Now());
    EXPECT_TRUE(BuyCard(Role(), GoldCard, now));
    EXPECT_EQ(Role().Vipscore2(), 5000);
    EXPECT_EQ(Count("10000元宝"), 60);
    // One purchase and two renewals go through, and the fourth is refused. The diamond card is
    // counted apart from the gold one, and 100 days later the gold card can be bought again.
    EXPECT_TRUE(BuyCard(Role(), GoldCard, now));
    EXPECT_TRUE(BuyCard(Role(), GoldCard, now));
    EXPECT_FALSE(BuyCard(Role(), GoldCard, now));
    EXPECT_TRUE(BuyCard(Role(), DiamondCard, now));
    EXPECT_TRUE(BuyCard(Role(), GoldCard, now + 100 * DateTime::Day));
}

TEST_F(PurchaseTest, AGiftCodeHoldsCardsAndProductsAndNeverLowersATier) {
    EXPECT_TRUE(Redeem("6001339-5+6001362-2"));
    EXPECT_FALSE(Redeem("6001339-5+6001362-2"));
    EXPECT_EQ(Count("10000元宝"), 5);
    EXPECT_EQ(Role().Vipscore2(), 200);

    // A member of a higher tier redeems a lower one: the tier stays at 5, but the 10,000 points
    // come on top of the 200 from the first code.
    Role().xo->vip = 5;
    EXPECT_TRUE(Redeem("6901001-1"));
    EXPECT_EQ(Role().xo->vip, 5);
    EXPECT_EQ(Role().Vipscore2(), 10'200);
    EXPECT_EQ(Role().mo->Crmb, 100);
    EXPECT_EQ(Dialog(), "<color=red>恭喜你，成为白金会员</color>");
}

TEST_F(PurchaseTest, KCoinsGoToThePartnerAndACardRunsOutFirst) {
    auto codes = Role().reward2.size();
    Role().level = 70;
    Tap("DownFunction/Partner");
    // Read while the partner's panel is open, so that the later comparison proves that the panel
    // is refreshed by the purchase.
    std::string purse = At("Partner/TopUI/Lingshi/TextCenter").Text();
    float coins = Role().pc.lingshi;
    At("KBAcrive").Show();
    Frames(1);
    Press("KBAcrive/Gold (9)");
    Answer();
    EXPECT_EQ(Role().pc.lingshi, coins + 1'200'000);
    EXPECT_NE(At("Partner/TopUI/Lingshi/TextCenter").Text(), purse);
    EXPECT_EQ(Role().pc.log.allRMB, 6);
    // Unlike the goods of BtnPayClick, these score cards stay in the bag.
    EXPECT_EQ(Count("VIP积分卡"), 6);
    EXPECT_EQ(Role().reward2.size(), codes);
    Press("KBAcrive/Gold (15)");
    Answer();
    // Not confirmed this time, because the running card is refused at once. The total below is
    // therefore 1,200,000 from the coins and 3,600,000 from a single card.
    Press("KBAcrive/Gold (15)");
    EXPECT_TRUE(Says("当前月卡还有30天"));
    Restart();
    EXPECT_EQ(Role().pc.lingshi, coins + 4'800'000);
}

TEST_F(PurchaseTest, OnlyTheSettingShowsPurchasesAndBringsTheUpdateGift) {
    // Opens the panels anew on every call, then counts how many of the six purchase buttons are
    // visible.
    auto inSight = [&] {
        Tap("Role/Blessing/VIPView");
        Tap("VIPViewPanel/God");
        return std::ranges::count_if(std::array{"Top/PayShop", "Role/Blessing/NewActive", "VIPViewPanel/GM",
                                                "VIPViewPanel/Gold", "VIPViewPanel/Gem", "VIPViewPanel/BuyMore"},
                                     [&](const char* path) { return At(path).IsShown(); });
    };
    EXPECT_EQ(inSight(), 0);
    OfferPayments();
    // A second start with payments on must not bring the gift again: the count below is still 1.
    Restart();
    EXPECT_EQ(inSight(), 6);
    EXPECT_EQ(Count("神壕礼包"), 1);

    Tap("VIPViewPanel/BuyMore");
    Tap("ShowDVIP/Button90");
    EXPECT_EQ(Role().log->mcc2, 57);
    Tap("VIPViewPanel/BuyMore");
    Tap("ShowDVIP/Button90");
    Tap("ShowDVIP/Button3");
    EXPECT_EQ(Count("神壕礼包"), 1 + 33 + 1);
}

TEST_F(PurchaseTest, AMonthCardsDaysFollowTheCalendarAndOutlastMissedOnes) {
    const DateTime bought(2024, 3, 1, 12);
    constexpr struct {
        int paid, day; // days after `bought`
        bool signedIn;
        const char* left;
    } cases[] = {
        {0, 0, false, "31天"},  {1, 0, true, "31天"},   {0, 1, false, "30天"},   {1, 1, true, "30天"},
        {1, 6, false, "29天"},  {2, 6, true, "29天"},   {30, 31, false, "1天"},  {31, 31, true, "1天"},
        {31, 32, false, "0天"}, {30, 90, false, "1天"}, {31, 90, true, "0天"},   {0, -90, false, "31天"},
        {0, -90, true, "31天"}, {1, -90, true, "30天"}, {1, -89, false, "30天"},
    };
    Player& role = Role();
    role.cardLV = true;
    for (const auto& [paid, day, signedIn, left] : cases) {
        DateTime now = bought + day * DateTime::Day;
        // Signing in is told by the last entry, which is either today's or yesterday's day. With
        // 30 of 31 days paid, the last one is still owed on day 90, so "1天" remains although the
        // end date has passed. A clock set back before the purchase never gives more than 31.
        role.log->signlist = {DayKey(signedIn ? now : now - DateTime::Day)};
        role.log->vipstartdate60 = DayKey(bought + paid * DateTime::Day);
        role.log->vipenddate60 = DayKey(bought + 31 * DateTime::Day);
        EXPECT_EQ(TimeLeft(role, DiamondCard, now), left) << paid << " " << day;
    }
    EXPECT_EQ(TimeLeft(role, GoldCard, bought), "无");
    At("VIPViewPanel").Get<VIPViewPanel>()->ShowVIP(VIPViewPanel::DiamondPage);
    // The panel goes by the server's time and not by the times of the cases, so its text is
    // compared with what TimeLeft says for that same time.
    EXPECT_TRUE(At("VIPViewPanel/Text").Text().ends_with("还剩" + TimeLeft(role, DiamondCard, ServerTime())));
}

TEST_F(PurchaseTest, AMemberPaysTheDifference) {
    Role().xo->vip = 2;
    // Comes after the tier is set, since it saves the role and restarts the game.
    OfferPayments();
    Tap("DownFunction/Role");
    Tap("UpFunction/FunctionBar_Role/Button (3)");
    Tap("Role/Blessing/NewActive/Button");
    Tap("Activity/Main/NormalLevelItem7");
    Object& cards = At("Activity/Node/Panle_7/Scroll View/Viewport/Content");
    EXPECT_FALSE(cards.At("Button (1)/NoVIP").IsShown());
    cards.At("Button (4)/NoVIP").Get<Button>()->Press();
    EXPECT_EQ(Dialog(), "你当前为 铂金会员\n 升级至 冠名大佬 需要 ￥4800 \n是否购买");
    Answer();
    EXPECT_EQ(Role().xo->vip, 5);
    // The score follows the difference that was paid, 4800 at 100 points each, and not the full
    // price of the tier.
    EXPECT_EQ(Role().Vipscore2(), 480'000);
    EXPECT_THAT(At("Activity/Total").Text(), testing::HasSubstr("￥4800"));
}

TEST_F(PurchaseTest, AMilestonePaysOnceWhenItIsReachedAndTheBagHasRoom) {
    const Milestone& first = Milestones().front();
    Role().mo->Crmb = 49;
    RegisterRecharge(Role(), first);
    EXPECT_TRUE(Says("需要49/50"));
    Role().mo->Crmb = 50;
    // A full bag must not use up the milestone: LJALL stays 0, and the reward can still be fetched
    // once there is room. The second of the two calls after that pays nothing.
    FillBag();
    RegisterRecharge(Role(), first);
    EXPECT_EQ(Role().mo->LJALL, 0);
    Role().log->maxItemBagCount = 50;
    RegisterRecharge(Role(), first);
    RegisterRecharge(Role(), first);
    EXPECT_EQ(Count("鸿蒙紫气"), 100);

    Role().mo->Crmb = 8888;
    for (const Milestone& milestone : Milestones())
        RegisterRecharge(Role(), milestone);
    EXPECT_EQ(Role().mo->LJALL, 8) << "each reward is in the catalogue";
}

TEST_F(PurchaseTest, MonthlyPacksHaveTheirLevelsAndComeOnce) {
    Role().level = 59;
    // The reason for a refusal is returned as text, and an empty one means that the pack can be
    // bought.
    EXPECT_EQ(PackRefusal(Role(), 0), "60级以上可参与此活动");
    Role().level = 89;
    EXPECT_EQ(PackRefusal(Role(), 0), "");
    EXPECT_EQ(PackRefusal(Role(), 1), SoldOut);
    EXPECT_EQ(PackRefusal(Role(), 10), "350级以下只能购买10次");

    Role().SetyB(20'000'000);
    YBBuyACT(Role(), IngotPacks().front());
    EXPECT_EQ(Role().mo->YB1, 0);
    Role().level = 90;
    YBBuyACT(Role(), IngotPacks().front());
    EXPECT_EQ(Role().yB(), 0);
    EXPECT_EQ(Count("鱼香肉丝"), 50);
    EXPECT_EQ(Role().mo->YB1, 1);
    // The ingots are filled up again, so that the purchase fails because of the month's count and
    // not for want of ingots.
    Role().SetyB(20'000'000);
    YBBuyACT(Role(), IngotPacks().front());
    EXPECT_EQ(Count("鱼香肉丝"), 50) << "once a month";
    EXPECT_EQ(SeasonEnd({2026, 2, 3}), DateTime(2026, 2, 27));
}
