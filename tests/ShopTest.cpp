/*
 * Buys, swaps, sells back and opens goods as a customer role, then checks what the purse, the bag
 * and the counters hold. Some tests call the shop functions on Role() directly; others press paths
 * on the pages, so that quantity fields, questions and labels take part too. The helpers turn a
 * good's name into the item of the loaded tables, or a merchant's button into a batch and its
 * swap. SwapFor works from the role as it stands, so level and rebirth have to be set before it is
 * called.
 */
#include "model/Markets.h"
#include "shop/Exchanges.h"
#include "shop/Merchants.h"
#include "shop/ShopGoods.h"
#include "tests/Customer.h"
#include <gmock/gmock.h>

using testing::HasSubstr;

class ShopTest : public Customer {
protected:
    // The name has to be in the loaded tables, because the result is dereferenced at once.
    static const Item& Good(const std::string& name) { return *LoadConfig::instance->FindItem(name); }
    static bool Buy(const std::string& name, int quantity, ShopTab tab = ShopTab::Prop) {
        return BuyItem(Role(), Good(name), tab, quantity);
    }
    // Matches by address, so GoodsOf has to list the tables' own items; a copy with the same name
    // would not count.
    static bool Offers(ShopTab tab, const std::string& name) {
        return std::ranges::count(GoodsOf(Role(), tab), &Good(name)) > 0;
    }
    // The button's number goes through BatchOf first, which gives late roles far more: 1000 ends
    // in ten million pieces at level 351. A good that isn't listed gives an empty Swap.
    static Swap SwapFor(const Exchange& exchange, const std::string& good, int button) {
        auto swaps = SwapsOf(Role(), exchange, BatchOf(Role(), button));
        auto swap = std::ranges::find(swaps, good, &Swap::good);
        return swap == swaps.end() ? Swap{} : *swap;
    }
    void OpenEvents() {
        Game().SelectDownFuction("Other");
        Frames(1);
        Press("UpFunction/FunctionBar_Other/Event");
        Frames(1);
    }
};

// One ring takes 1048 ingots, yet 1048 in the purse are too few and 1049 leave 1. Ten are refused
// at 10485 although 10 * 1048 is 10480, so the check is finer than the sum taken. At 10486 one
// ring is sold and 10486 - 1048 = 9438 stay. A quantity of -3 counts as one.
TEST_F(ShopTest, ARingAsksForTheWholeQuantityAndSellsOne) {
    struct Case {
        int ingots, quantity, bought, left;
    };
    for (auto [ingots, quantity, bought, left] :
         {Case{1048, 1, 0, 1048}, {1049, -3, 1, 1}, {10'485, 10, 0, 10'485}, {10'486, 10, 1, 9438}}) {
        // Bag and counter start afresh for each case, or a ring bought in one would be counted in
        // the next.
        Role().bag.itemList.clear();
        Role().log->buyBagcount = 5;
        Role().SetyB(ingots);
        Buy("纳戒", quantity);
        EXPECT_EQ(Count("纳戒"), bought) << ingots;
        EXPECT_EQ(Role().yB(), left);
        EXPECT_EQ(Role().log->buyBagcount, 5 + bought);
    }
}

// Three bundles of 1亿 (1e8) gold, doubled by speGold, make 6e8. Two stone bundles cost all 60 kkb
// and arrive as one stack of 20 stones; the bundles themselves never stay in the bag.
TEST_F(ShopTest, BundlesBringWhatTheyHold) {
    Role().SetyB(30'000);
    Role().Setkkb(60);
    Role().SetGold(0);
    Role().speGold = 2;
    EXPECT_TRUE(Buy("1亿金币", 3));
    EXPECT_EQ(Role().Gold(), 6e8);
    EXPECT_EQ(Role().MB, -30'000) << "it counts as spent";
    EXPECT_TRUE(Buy("10颗极冰石胆", 2, ShopTab::CityShop));
    EXPECT_EQ(Count("极冰石胆"), 20);
    EXPECT_EQ(Role().bag.itemList.size(), 1U);
    EXPECT_EQ(Role().kkb(), 0);
    EXPECT_EQ(Role().shtc, 28);
}

// The price follows HJBC: 0 gives 100, and 3 gives 800, which is 100 doubled three times. Doubling
// doesn't hold throughout, as 8 gives 4800. Counts outside the table, 70 as well as -1, get the
// same prohibitive price, so a negative count can't make the pill cheap.
TEST_F(ShopTest, ThePillGetsDearerWithEachPurchase) {
    for (auto [bought, price] : {std::pair{0, 100},
                                 {3, 800},
                                 {8, 4800},
                                 {9, 9600},
                                 {10, 15'000},
                                 {30, 190'000},
                                 {69, 6'960'000},
                                 {70, 2'000'000'000},
                                 {-1, 2'000'000'000}}) {
        Role().mo->HJBC = bought;
        EXPECT_EQ(PriceOf(Role(), Good("玄灵丹")), price) << bought;
    }
}

TEST_F(ShopTest, ARefusalCostsNothing) {
    // The purses are filled far beyond need, so that a refusal has to come from a limit and its
    // words can be told apart.
    Role().SetyB(3e9);
    Role().Setkkb(1e6);
    Role().SetLingShi(1'000'000);
    Role().shtc = Role().mo->lvv6 = 3;
    Put("强化石", 2'100'000'000);
    // Checks the words as well as the result: a purchase stopped by a different rule than the one
    // meant fails here. The purses are compared once, after the last refusal.
    auto refused = [&](const char* good, int quantity, ShopTab tab, const char* words) {
        EXPECT_FALSE(Buy(good, quantity, tab)) << good;
        EXPECT_TRUE(Says(words)) << Dialog();
    };
    refused("玄灵丹", 4, ShopTab::CityShop, "本周剩余购买次数：3");
    refused("淡竹", 4, ShopTab::GodShop, "最多还可购买3个");
    refused("100亿金币", 1001, ShopTab::Prop, "不能超过10亿");
    refused("霸级宝石精华", 1, ShopTab::GodShop, "18颗蛮级宝石");
    refused("强化石", 1, ShopTab::Prop, "已达上限");
    Put("天灵丹", 70);
    refused("天灵丹", 1, ShopTab::GodShop, "已经够用到上限");
    Put("力量の本源", 75); // 100 are eaten at most, up to the last level
    refused("力量の本源", 26, ShopTab::GodShop, "最多还用得上25个");
    Role().mo->lb1 = -5;
    refused("力量の本源", 1, ShopTab::GodShop, "已经够用到上限");
    Role().mo->maxExp = 50;
    refused("三纹清灵丹", 1, ShopTab::GodShop, "已经够用到上限");
    // Filling the bag stands last because a full bag is itself a reason to refuse and could answer
    // before the limits tested above.
    FillBag();
    refused("纳戒", 1, ShopTab::Prop, "无法购买");
    EXPECT_EQ(Role().yB(), 3e9);
    EXPECT_EQ(Role().kkb(), 1e6);
    EXPECT_EQ(Role().LingShi(), 1'000'000);
    EXPECT_EQ(Role().bag.itemList.size(), 3U);
}

TEST_F(ShopTest, WhatIsOfNoUseIsNotSold) {
    EXPECT_FALSE(Offers(ShopTab::Prop, "藏天丹"));
    EXPECT_FALSE(Offers(ShopTab::Material, "绿松石"));
    EXPECT_TRUE(Offers(ShopTab::Material, "空冥石"));
}

// The loop sets 21 gems of quality 17, four to a HoleList. The four in HoleList(0) don't count,
// which leaves 17, one too few. The gem in HoleList(11) is the eighteenth and shows that a higher
// quality counts as well. The purchase takes 300 of the 1000.
TEST_F(ShopTest, AnEssenceNeedsEighteenGemsOutsideTheRing) {
    Role().SetLingShi(1000);
    for (int gem = 0; gem < 4 + 17; gem++)
        Role().HoleList(gem / 4)[gem % 4].quality = 17;
    EXPECT_FALSE(Buy("霸级宝石精华", 1, ShopTab::GodShop));
    Role().HoleList(11)[3].quality = 18;
    EXPECT_TRUE(Buy("霸级宝石精华", 1, ShopTab::GodShop));
    EXPECT_EQ(Role().LingShi(), 700);
}

// With lvv6 at 1, a single purchase uses up the allowance and the good leaves the shelf.
TEST_F(ShopTest, TheImmortalsSellOnlyWhatTheRoleCanStillUse) {
    Role().SetLingShi(1000);
    Role().mo->lvv6 = 1;
    EXPECT_TRUE(Offers(ShopTab::GodShop, "淡竹"));
    EXPECT_TRUE(Buy("淡竹", 1, ShopTab::GodShop));
    EXPECT_FALSE(Offers(ShopTab::GodShop, "淡竹"));
    Put("三纹清灵丹", 500);
    EXPECT_TRUE(Buy("三纹清灵丹", 1, ShopTab::GodShop)) << "the last ones may raise the cap past its limit";

    // A book disappears from the shelf once its skill is learned, even under the name with 真 in
    // it, or once a copy lies in the bag. A related book such as 圣疗术 stays on offer.
    EXPECT_TRUE(Offers(ShopTab::GodShop, "仙法·天罚"));
    Role().mo->skillList.emplace_back(std::make_shared<Skill>())->nickName = "仙法·真天罚";
    Put("仙法·治疗术", 1);
    EXPECT_FALSE(Offers(ShopTab::GodShop, "仙法·天罚"));
    EXPECT_FALSE(Offers(ShopTab::GodShop, "仙法·治疗术"));
    EXPECT_TRUE(Offers(ShopTab::GodShop, "仙法·圣疗术"));
}

// Both tabs open on the 五级 goods, not on Shelf0, and the shelf picked under Gemstone isn't carried
// over to Pet. An empty shelf shows advice on where to go instead.
TEST_F(ShopTest, TabsShowTheirOwnShelvesAndTheArrowsLeafThroughTheWholeTab) {
    auto first = [&] { return At("Shop/Viewport/Content/Good0/Text").Text(); };
    Role().sex = false;
    Press("DownFunction/Shop");
    Press("UpFunction/FunctionBar_Shop/Gemstone");
    EXPECT_THAT(first(), HasSubstr("五级"));
    Press("Shop/Type/Shelf0");
    EXPECT_THAT(first(), HasSubstr("三级"));
    Press("UpFunction/FunctionBar_Shop/Pet");
    EXPECT_EQ(At("Shop/Type").Child(0).Text(), "宠物进阶");
    EXPECT_FALSE(At("Shop/Type").Child(3).IsShown());
    EXPECT_THAT(first(), HasSubstr("五级原石"));
    Press("Shop/Type/Shelf0");
    EXPECT_THAT(At("Shop/Empty/Advice").Text(), HasSubstr("仙坊"));
    Press("UpFunction/FunctionBar_Shop/Other");
    EXPECT_THAT(first(), HasSubstr("易容丹200"));
    EXPECT_FALSE(At("Shop/Up").IsShown());
    Press("Shop/Down");
    EXPECT_THAT(first(), HasSubstr("易容丹124"));

    // Two pills at 20'000 each leave 10'000 of the 50'000. The checks come after Restart, so the
    // purchase has to outlast it.
    Role().SetyB(50'000);
    Press("Shop/Viewport/Content/Good0");
    Frames(1);
    At("ShowObject/Content/InputField").Get<InputField>()->Set("2");
    Press("ShowObject/Content/Use");
    Restart();
    EXPECT_EQ(Count("易容丹124"), 2);
    EXPECT_EQ(Role().yB(), 10'000);
}

// A full bag must not use up the box: after the refusal the same magicevent still opens once room
// is made, and only then is it spent, so the next try fails.
TEST_F(ShopTest, TheMagicBoxWaitsForRoomAndOpensOnce) {
    Role().level = 120;
    Role().magicevent = "MAGIC";
    FillBag();
    EXPECT_FALSE(OpenMagicBox(Role()));
    Role().log->maxItemBagCount = 50;
    EXPECT_TRUE(OpenMagicBox(Role()));
    EXPECT_GE(Count("极冰石胆"), 1);
    EXPECT_FALSE(OpenMagicBox(Role()));

    // Level 120 is the border: one level below it the box holds a piece of equipment instead of
    // stones.
    Role().level = 119;
    Role().magicevent = "MAGIC";
    auto pieces = Role().bag.equipmentList.size();
    EXPECT_TRUE(OpenMagicBox(Role()));
    EXPECT_EQ(Role().bag.equipmentList.size(), pieces + 1);
}

// Plain stones are taken in loads of 10'000, each worth 23'300 gold times the level. Of 25'000 two
// loads go, 2 * 23'300 * 100 = 4'660'000, and 5000 stay. The glowing stones are not taken at level
// 100, so the second call finds nothing to sell.
TEST_F(ShopTest, StonesGoByTheLoad) {
    Role().level = 100;
    Role().SetGold(0);
    Role().speGold = 1;
    Put("碎石头", 25'000);
    Put("发光的石头", 2);
    EXPECT_TRUE(RecycleStones(Role()));
    EXPECT_EQ(Role().Gold(), 4'660'000);
    EXPECT_EQ(Count("碎石头"), 5000);
    EXPECT_EQ(Count("发光的石头"), 2);
    EXPECT_FALSE(RecycleStones(Role()));

    // The 5000 left over and 5000 more make one load. At level 300 the glowing stones go too, each
    // worth a hundred loads.
    Role().level = 300;
    Role().SetGold(0);
    Put("碎石头", 5000);
    EXPECT_TRUE(RecycleStones(Role()));
    EXPECT_EQ(Role().Gold(), 300 * (23'300 + 2 * 2'330'000.0));
    EXPECT_TRUE(Role().bag.itemList.empty());
}

// The pay doesn't rise evenly with the level: a book brings 5 at level 44, 10 at 45, 65, 75 and
// 90, but 8 at 85, so 3 * 8 = 24. The 天罚 book goes by its name and brings 200 pages, although its
// level 90 is shared with an ordinary one.
TEST_F(ShopTest, BooksArePaidByTheirLevel) {
    struct Case {
        const char* name;
        float level;
        int books;
        Reward refund;
    };
    for (const auto& [name, level, books, refund] : {Case{"技能·甲", 85, 3, {"100元宝", 24}},
                                                     {"技能·乙", 45, 3, {"100元宝", 30}},
                                                     {"技能·丁", 65, 3, {"100元宝", 30}},
                                                     {"技能·戊", 75, 3, {"100元宝", 30}},
                                                     {"技能·己", 90, 3, {"100元宝", 30}},
                                                     {"技能·丙", 44, 1, {"100元宝", 5}},
                                                     {"技能·天罚", 90, 5, {"天罚残页", 1000}}}) {
        Item stack;
        stack.nickName = name;
        stack.level = level;
        stack.SetYBprice(20'000);
        stack.SetCount(books);
        EXPECT_EQ(BookRefund(stack).name, refund.name);
        EXPECT_EQ(BookRefund(stack).count, refund.count) << name;
    }
}

// The page is opened while three unlocked books lie in the bag, and the stack is changed behind
// its back. A locked stack brings nothing; after that one book is paid with 5, not the three seen
// at opening.
TEST_F(ShopTest, TheRecyclerLooksAtTheStackAgainWhenHeIsPressed) {
    Role().level = 60;
    Put("心法·天机卷", 3);
    OpenEvents();
    auto books = Role().bag.FindItem("心法·天机卷");
    books->lockItem = true;
    Press("Other/Event/RecoverySkill/Recycle");
    EXPECT_EQ(Count("100元宝"), 0);
    books->lockItem = false;
    books->SetCount(1);
    Press("Other/Event/RecoverySkill/Recycle");
    EXPECT_EQ(Count("100元宝"), 5);
    EXPECT_EQ(Count("心法·天机卷"), 0);
    EXPECT_FALSE(At("Other/Event/RecoverySkill").IsShown());
}

// The swap names 22'500 for ten, but MakeSwap hands out one scroll for a tenth of it, so 10'000
// stones are enough. After three the purse still holds 3250, more than the 2250 for another: the
// fourth try fails by the limit, not for lack of stones.
TEST_F(ShopTest, TheFastestScrollComesSinglyAndThreeTimes) {
    Role().rb = Rebirth::Two;
    EXPECT_EQ(SwapFor(StoneShop, "防爆符", 10).price, 225);
    Swap scrolls = SwapFor(StoneShop, "卷轴·九级速度", 10);
    EXPECT_EQ(scrolls.price, 22'500);
    EXPECT_FALSE(MakeSwap(Role(), StoneShop, scrolls));
    Put("小魔石", 10'000);
    for (int i = 0; i < 4; i++)
        MakeSwap(Role(), StoneShop, scrolls);
    EXPECT_EQ(Count("卷轴·九级速度"), 3);
    EXPECT_EQ(Count("小魔石"), 10'000 - 3 * 2250);
}

// Level 350 still gets the batch written on the button; larger batches begin at 351. A swap can be
// refused for its price alone, at 20亿 (2e9), and then takes no pages.
TEST_F(ShopTest, LateRolesSwapByTheMillionUpToWhatCanBePaid) {
    Role().level = 350;
    EXPECT_EQ(SwapsOf(Role(), SuperBook, 1).size(), 4U);
    EXPECT_EQ(BatchOf(Role(), 10), 10);
    Role().level = 351;
    Role().cardB = true;
    Put("天罚残页", 2'100'000'000);
    EXPECT_FALSE(MakeSwap(Role(), SuperBook, SwapFor(SuperBook, "心法·战神图录", 1000)));
    EXPECT_TRUE(Says("不能超过20亿"));
    EXPECT_EQ(Count("天罚残页"), 2.1e9);
    EXPECT_TRUE(CheckPriceLimit(SwapFor(StoneShop, "门派邀请函", 1000)));
}

// Both swaps cost the full 29'900'000 pages, but the second adds to an existing stack, which books
// 1% less: 9'900'000. The tip has to name the booked number, not the batch.
TEST_F(ShopTest, ASwapOfMillionsSaysWhatTheBagBooked) {
    struct Ears : World {
        void ShowRollTip(const std::string& text) override { said = text; }
        std::string said;
    } ears;
    World::Set(&ears);
    Role().level = 351;
    Put("天罚残页", 100'000'000);
    for (int booked : {10'000'000, 9'900'000}) { // a new stack holds them all
        double before = Count("青龙宝珠");
        MakeSwap(Role(), SuperBook, SwapFor(SuperBook, "青龙宝珠", 1000));
        EXPECT_EQ(Count("青龙宝珠") - before, booked);
        EXPECT_EQ(ears.said, "兑换【青龙宝珠*" + std::to_string(booked) + "】成功，消耗天罚残页*29900000");
    }
    // World must let go of ears before the local object dies. An ASSERT above would return early
    // and skip this line.
    World::Set(nullptr);
}

// At level 100 SuperBookMan opens nothing; the next test shows him open at 101. A press buys
// nothing until the question is answered, and with the toggle on it buys at once. Two swaps at 15
// stones each leave 20 of the 50.
TEST_F(ShopTest, AMerchantAsksFirstUnlessHeIsToldNotTo) {
    Role().level = 100;
    Put("小魔石", 50);
    Put("天罚残页", 150);
    OpenEvents();
    Press("Other/Event/SuperBookMan");
    EXPECT_FALSE(At("Other/Event/ShopMan").IsShown());
    Press("Other/Event/MagicShopMan");
    Frames(1);
    Press("Other/Event/ShopMan/Good2");
    EXPECT_EQ(Count("防爆符"), 0);
    Answer();
    At("Other/Event/ShopMan/Toggle").Get<Toggle>()->Set(true);
    Press("Other/Event/ShopMan/Good2");
    EXPECT_EQ(Count("防爆符"), 2);
    EXPECT_EQ(At("Other/Event/ShopMan/Hundred/MatCount").Text(), "小魔石:20");
}

// The labels have to follow purchases and the sweep without the page being opened again: the book
// held at the start and the one swapped make the 2 in the recycler's note. The bracket before an
// expected number keeps 1 from matching 11.
TEST_F(ShopTest, TheEventsPageCountsWhatWasJustBoughtOrSweptThere) {
    auto tells = [&](const char* text, const char* count) {
        EXPECT_THAT(At(std::string("Other/Event/") + text).Text(), testing::HasSubstr(count));
    };
    Role().level = 101;
    Put("天罚残页", 1003);
    Put("技能·天罚", 1);
    Put("秘境刷新卡", 200);
    OpenEvents();
    Press("Other/Event/SuperBookMan");
    At("Other/Event/ShopMan/Toggle").Get<Toggle>()->Set(true);
    Press("Other/Event/ShopMan/Good8");
    tells("MagicWeaponCard/Price", ">1</color>/");
    Press("Other/Event/ShopMan/Good3");
    tells("RecoverySkill/Note", "*2 换");
    Press("Other/Event/ShopMan/Return");

    Role().ce = 2e9F;
    Press("Other/Event/QuickSpe");
    Answer();
    tells("ArmorCard/Price", ">20800</color>/");
}
