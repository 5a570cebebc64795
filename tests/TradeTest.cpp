/*
 * Exercises Trade, which gathers things to give and take and then carries them all out in Settle
 * or refuses them all with a reason. The fixture builds a small world of one plain material, two
 * gems and a row of filler items, with a bag of ten places that is quick to fill. The tests
 * compare balances, bag counts and the last tip after each attempt. A trade can be settled more
 * than once, and several tests rely on that.
 */
#include "model/Trade.h"
#include "tests/Rules.h"
#include <cmath>

namespace {

class TradeTest : public Rules {
protected:
    TradeTest() {
        PutItem(1, "龙鳞");
        for (int gem : {1, 2})
            PutItem(10 + gem, "宝石" + std::to_string(gem), {{11, "100"}, {14, "3"}, {15, "52"}});
        for (int other = 20; other < 40; other++)
            PutItem(other, "物品" + std::to_string(other));
        Load();
        role->log->maxItemBagCount = 10;
    }

    // Starts at 21 so that 物品20 stays out of the bag and needs a place of its own when a test
    // gives it. The names up to 39 are enough for ten places.
    void FillBag() {
        for (int i = 21; bag.FreeStacks() > 0; i++)
            Hold("物品" + std::to_string(i), 1);
    }
    // Writes nothing, and counts only the calls that come while World::save is true.
    void SaveGame(bool) override { saves += World::save; }

    int saves = 0;
};

}

TEST_F(TradeTest, EachCurrencyIsGivenAndTakenToTheLastCoin) {
    role->SetEnergy(0);
    role->SetExp(0);
    for (int i = 0; i <= static_cast<int>(Currency::Experience); i++) {
        auto currency = static_cast<Currency>(i);
        SCOPED_TRACE(NameOf(currency));
        // The earlier rounds left their own currencies above zero, so a mix-up between two
        // currencies shows here as a balance that isn't 0.
        ASSERT_EQ(Balance(*role, currency), 0) << "another currency's row wrote here";
        Trade gift, price;
        gift.Give(currency, 10);
        price.Take(currency, 3);
        price.Take(currency, 3);
        EXPECT_TRUE(gift.Settle(0) && price.Settle(0));
        // The two takes add up to 6. The first settlement leaves 10 - 6 = 4, so the same trade
        // can't be paid again, and the 4 must stay untouched.
        EXPECT_FALSE(price.Settle(0));
        EXPECT_EQ(tips.back(), std::string(NameOf(currency)) + "不足");
        EXPECT_EQ(Balance(*role, currency), 4);

        Trade flood;
        // An endless gift is accepted, but the balance has to stop at a finite number, or later
        // sums with it would be meaningless.
        flood.Give(currency, INFINITY);
        EXPECT_TRUE(flood.Settle(0));
        EXPECT_TRUE(std::isfinite(Balance(*role, currency)) && Balance(*role, currency) > 4);
    }
    EXPECT_EQ(role->log->gx, 2'000'000'000);
}

TEST_F(TradeTest, ARefusalSaysItsReasonAndCostsNothing) {
    Hold("龙鳞", 2e9);
    Hold("宝石1", 5);
    FillBag();
    role->SetyB(50);
    // The large numbers test for overflow. 2e9 + 2e8 is more than an int can hold. The three takes
    // add up to 5e9, which would wrap to 705,032,704 in 32 bits and look affordable against the
    // 2e9 in the bag. Where 宝石1 is taken, four of five remain, so its stack still fills its place.
    const std::pair<void (*)(Trade&), std::string> cases[] = {
        {[](Trade& t) { t.Give("没有这个", 1); }, "不存在的物品：没有这个"},
        {[](Trade& t) { t.Take("没有这个", 1); }, "不存在的物品：没有这个"},
        {[](Trade& t) { t.Give(std::shared_ptr<Equipment>()); }, "不存在的物品：装备"},
        {[](Trade& t) { t.Give("龙鳞", 2e8); }, "<color=white>龙鳞</color>数量已达上限，请先用掉一些"},
        {[](Trade& t) { t.Take("龙鳞", 2e9), t.Take("龙鳞", 2e9), t.Take("龙鳞", 1e9); },
         "<color=white>龙鳞</color>不足"},
        {[](Trade& t) { t.Take(Currency::Ingots, -1); }, "数量异常"},
        {[](Trade& t) { t.Take(Currency::Gold, NAN); }, "数量异常"},
        {[](Trade& t) { t.Take("宝石1", 1), t.Give("物品20", 1); }, "背包已满，请及时清理"},
        // When millions are taken, the bag keeps a remainder, so the stack's place isn't free.
        {[](Trade& t) { t.Take("宝石1", 1), t.Take("龙鳞", 2e9), t.Give("物品20", 1); }, "背包已满，请及时清理"},
    };
    for (const auto& [fill, reason] : cases) {
        Trade trade;
        // The role can afford these 10 ingots. They come before the part that fails, so a trade
        // that paid step by step would lose them and break the sum of 50 + 2e9 + 5 below.
        trade.Take(Currency::Ingots, 10);
        fill(trade);
        EXPECT_EQ(trade.Refusal(), reason);
        EXPECT_FALSE(trade.Settle(0));
        EXPECT_EQ(tips.back(), reason);
        EXPECT_EQ(role->yB() + bag.Count("龙鳞") + bag.Count("宝石1"), 2e9 + 55) << reason;
    }
}

TEST_F(TradeTest, AFullBagClearsItsGemsButNotThoseToBePaid) {
    Hold("宝石1", 5);
    Hold("宝石2", 5);
    Hold("龙鳞", 2);
    FillBag();
    Trade trade;
    // Both stacks to be paid outlast the payment, with 3 and 1 left, so the place for 物品20 can
    // only come from 宝石2.
    trade.Take("宝石1", 2);
    trade.Take("龙鳞", 1);
    trade.Give("物品20", 1);
    EXPECT_TRUE(trade.Settle(0));
    EXPECT_EQ(bag.Count("物品20"), 1);
    EXPECT_EQ(bag.Count("宝石2"), 0);
    EXPECT_FALSE(bag.FindItem("龙鳞")->lockItem) << "it was locked only until the gems were gone";
    EXPECT_EQ(saves, 0) << "a crash would leave the trade half done";
}

TEST_F(TradeTest, AnOverfullBagStillPaysAndAWaitingTradeLooksAgain) {
    Hold("龙鳞", 5);
    FillBag();
    // This makes eleven stacks in a bag of ten. A trade that only takes needs no room, so it must
    // still go through.
    Hold("物品20", 1);
    Trade trade;
    trade.Take("龙鳞", 2);
    EXPECT_TRUE(trade.Settle(0));
    bag.itemList.clear();
    // Settle has to look at the bag as it is now, not as it was when the trade was filled or last
    // settled.
    EXPECT_FALSE(trade.Settle(0));
}
