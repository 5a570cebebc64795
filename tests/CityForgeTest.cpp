/*
 * Checks the city's exchanges: artifacts and their strengthening, stones, recycled materials,
 * notes, food and the cornucopia. A test lays out the bag with Hold(), calls one exchange and
 * reads back what Held(), the role and the tips say. Refused calls come before accepted ones on
 * the same bag, so a refusal that took something would spoil the numbers that follow. Many of the
 * amounts lie right at a limit.
 */
#include "equipment/Artifacts.h"
#include "equipment/Cornucopia.h"
#include "equipment/FoodConversion.h"
#include "equipment/Surplus.h"
#include "tests/Smithy.h"

namespace {
// Starts from a role of level 430 with filled hearts, which the exchanges accept. Tests about
// those limits lower one of the two themselves.
class CityForge : public Smithy {
protected:
    CityForge() {
        role->level = 430;
        FillHearts();
    }
    void HoldStones(double ice, double star) {
        Hold(IceStone, ice);
        Hold(StarStone, star);
    }
    using Pair = std::pair<double, double>;
    static Pair Stones() { return {Held(IceStone), Held(StarStone)}; }
};
}

TEST_F(CityForge, ArtifactsArePaidInOrderOrFreeInAny) {
    Hold(ArtifactFragment, 3900);
    role->SetVipscore2(4'000'000);
    EXPECT_FALSE(GetArt(1));
    EXPECT_TRUE(GetArt(0));
    EXPECT_FALSE(GetArt(0));
    role->SetVipscore2(5'200'000);
    EXPECT_FALSE(GetArt(3));
    // This one is granted although artifact 1 was never obtained, and only then does artifact 3
    // become available.
    EXPECT_TRUE(GetArt(2));
    EXPECT_TRUE(GetArt(3));
    EXPECT_EQ(role->YY, "--0--2--3-");
    EXPECT_EQ(Held(ArtifactFragment), 0);
    // The role's values are calculated once for each of the three artifacts granted and not for
    // the refusals.
    EXPECT_EQ(calculations, 3);

    role->SetVipscore2(1e8);
    // One level below 300 no score helps.
    role->level = 299;
    EXPECT_FALSE(GetArt(8));
}

TEST_F(CityForge, OneKeyReportsTheRoundsThatSucceeded) {
    struct Case {
        const char* active;
        double score;
        int done;
        double fragments;
        int rounds;
        double left;
    };
    // A round costs 2000 fragments up to 50,001 rounds done and 5000 from then on. The last row
    // pays 50,001 times 2000 and once 5000, together 100,007,000, and has 1000 left. The first row
    // stops with fragments to spare, because without a score no round follows the 201st.
    for (Case one : {Case{"-9-", 0, 199, 9999, 2, 5999},
                     {"-9-", 0, 201, 9999, 0, 9999},
                     {"-8-", 0, 0, 6000, 0, 6000},
                     {"-9-", 2e9, 50'001, 12'000, 2, 2000},
                     {"-9-", 2e9, 0, 100'008'000, 50'002, 1000}}) {
        role->YY = one.active;
        role->SetVipscore2(one.score);
        role->sY = one.done;
        Hold(ArtifactFragment, one.fragments);
        tips.clear();
        EXPECT_EQ(StrongOneKey(), one.rounds);
        EXPECT_EQ(role->sY, one.done + one.rounds);
        EXPECT_EQ(Held(ArtifactFragment), one.left);
        // However many rounds run, there is a single tip, and it speaks of success only if at
        // least one did.
        EXPECT_EQ(tips.size(), 1U);
        EXPECT_EQ(bool(Said("强化成功，共 " + std::to_string(one.rounds) + " 次")), one.rounds > 0);
    }
}

TEST_F(CityForge, StonesAreSplitAnewFiveToOne) {
    // An ice stone counts as about 2.52 star stones, so one with five star stones is worth 7.52.
    // 1000 and 100 are worth 2620, which makes 348 such sets, rounded down. 1 and 4 are worth
    // 6.52, less than one set, and stay as they are.
    for (auto [before, after] : {std::pair<Pair, Pair>{{1000, 100}, {348, 1740}},
                                 {{10, 1}, {3, 15}},
                                 {{1, 4}, {1, 4}},
                                 {{1, 40'000'000}, {5'316'940, 26'584'700}}}) {
        HoldStones(before.first, before.second);
        EXPECT_EQ(ResplitStones(), before != after);
        EXPECT_EQ(Stones(), after);
    }
}

TEST_F(CityForge, StarStonesGoByTheLot) {
    // This is just what the first lot takes below, yet alone it's refused.
    HoldStones(0, 27'333);
    EXPECT_FALSE(ConvertOneLot());
    HoldStones(0, 87'333);
    EXPECT_TRUE(ConvertOneLot());
    EXPECT_EQ(Stones(), Pair(10'833, 60'000));
    // The 60,000 left make two more lots and are used up entirely.
    EXPECT_TRUE(ConvertAllLots());
    EXPECT_EQ(Stones(), Pair(3 * 10'833, 0));
}

TEST_F(CityForge, MaterialsAreRecycledOnceDownToOneOfEach) {
    for (const Charge& stack : RecycledMaterials())
        Hold(std::get<std::string>(stack.what), 100);
    // A single missing material holds up the whole exchange.
    Hold("打狗棒", 0);
    EXPECT_FALSE(RecycleMaterials());
    Hold("打狗棒", 10'000'000);
    EXPECT_TRUE(RecycleMaterials());
    // One piece of each is left, and that isn't enough to recycle again.
    EXPECT_FALSE(RecycleMaterials());
    EXPECT_EQ(role->yB(), 10'000'800);
    for (const Charge& stack : RecycledMaterials())
        EXPECT_EQ(stack.amount, 1);
}

TEST_F(CityForge, NotesOfABillionBuyIceStones) {
    // 99,999 notes of 10,000 are 10,000 short of a billion. The ten notes of 1000 close the gap
    // exactly, so both stacks vanish and the ice stones are all the bag holds.
    Hold("10000元宝", 99'999);
    EXPECT_FALSE(ConvertNotes());
    Hold("1000元宝", 10);
    EXPECT_TRUE(ConvertNotes());
    EXPECT_EQ(Held(IceStone), 13'698);
    EXPECT_EQ(bag.itemList.size(), 1U);
}

TEST_F(CityForge, NothingIsPaidForGoodsThatFindNoRoom) {
    role->log->SetGemstoneScore(100'000'001);
    Hold("神级宝石精华", 126);
    Hold("青椒肉丝", 10'000);
    LeaveNoRoom();
    EXPECT_FALSE(BuySand());
    EXPECT_FALSE(BuyStrengthGem(15));
    EXPECT_EQ(ConvertFood(), "");
    EXPECT_EQ(Held("青椒肉丝"), 10'000);

    // With room again the same purchases succeed, and their prices show what the refusals left
    // untouched: 100,000,000 points for the sand and 125 essences for the gem.
    role->log->maxItemBagCount = 50;
    EXPECT_TRUE(BuySand());
    EXPECT_TRUE(BuyStrengthGem(15));
    EXPECT_EQ(Held("星河紫砂"), 12);
    EXPECT_EQ(role->log->GemstoneScore(), 1);
    EXPECT_EQ(Held("力量宝石[帝]"), 1);
    EXPECT_EQ(Held("神级宝石精华"), 1);
}

TEST_F(CityForge, FoodBecomesBothStones) {
    role->CalculateBaseAttribute(); // the hearts raise what a dish is worth
    Hold("牛排", 1e6);
    // Locks the stack added last, so this has to come before the next Hold(). A million steaks
    // would be plenty, but locked ones don't count.
    bag.itemList.back()->lockItem = true;
    Hold("青椒肉丝", 4000);
    EXPECT_EQ(ConvertFood(), "");
    EXPECT_TRUE(Said("食物太少"));
    Hold("青椒肉丝", 10'000);
    // One heart below its full level refuses the exchange, even with enough food.
    role->heart4.SetCurrentLevel(8191);
    EXPECT_EQ(ConvertFood(), "");
    FillHearts();
    EXPECT_NE(ConvertFood(), "");
    EXPECT_EQ(Stones(), Pair(8516, 79'003));
    EXPECT_EQ(Held("青椒肉丝"), 1);
    EXPECT_EQ(Held("牛排"), 1e6);
}

TEST_F(CityForge, TheCornucopiaNamesTheScrollsThatItTakes) {
    role->SetExp(6.5e13);
    role->SetGold(5e13);
    Hold(HeartScroll, 5);
    bag.itemList.back()->lockItem = true;
    EXPECT_EQ(OfferFragments().Fragments(), 2);
    role->level = 520;
    ExChangeEXPGOLD();
    EXPECT_TRUE(Said("4个<color=red>心法直升卷"));

    FragmentOffer offer = OfferFragments();
    // The offer keeps the price it was made at: 6e13 experience and 2e13 gold. It's checked again
    // on purchase, since the role may have spent something in between.
    role->SetExp(5.9e13);
    EXPECT_FALSE(BuyFragments(offer));
    role->SetExp(6e13);
    EXPECT_TRUE(BuyFragments(offer));
    // Two fragments for experience and gold and four for scrolls. The scrolls are taken although
    // they are locked, which is why the tip has to name them, and one of the five remains.
    EXPECT_EQ(Held(ArtifactFragment), 6);
    EXPECT_EQ(Held(HeartScroll), 1);
    EXPECT_EQ(role->Gold(), 3e13);
}
