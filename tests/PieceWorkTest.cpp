/*
 * Checks the rules for improving equipment: intensifying, inscribing, blessing, crafting,
 * reforging, suits, god pieces and tiers. A test gives the role pieces, money and stones through
 * the Smithy fixture, performs the work and compares the resulting piece, what is left of the
 * stones and the messages shown. Work that asks first takes two steps, the question and then
 * Agree, and several tests change the bag or the worn piece in between. Hold sets an amount and
 * doesn't add to it, so a second call replaces the first.
 */
#include "equipment/Blessing.h"
#include "equipment/Crafting.h"
#include "equipment/DivineTiers.h"
#include "equipment/GodSets.h"
#include "equipment/Inscription.h"
#include "equipment/Intensify.h"
#include "equipment/Reforging.h"
#include "equipment/Suits.h"
#include "tests/Smithy.h"
#include <gmock/gmock.h>

using testing::HasSubstr;

namespace {
using PieceWork = Smithy;

// Drops what is charged and keeps the order of the charges, so a price can be compared as plain
// numbers.
std::vector<double> Amounts(const Price& price) {
    std::vector<double> amounts;
    for (const Charge& charge : price)
        amounts.push_back(charge.amount);
    return amounts;
}
using Numbers = std::vector<double>;
}

// ---- intensifying and inscribing

TEST_F(PieceWork, LevelAndInscriptionMultiplyTheBaseValue) {
    Equipment ring;
    ring.baseAttack = 100;
    ring.inscription = 10;
    ring.intensifyLV = 5;
    ring.attack2 = 20;
    ring.hitRate = 30;
    ring.strongPoint = 10;
    IntensifyFinish(ring);
    // Inscription adds a twentieth of the base per level, here 1 + 10 * 0.05 = 1.5, and level 5
    // gives another 1.5: 100 * 1.5 * 1.5 = 225.
    EXPECT_FLOAT_EQ(ring.IntensifyAttack(), 225);
    EXPECT_NEAR(ring.ce, 95.85, 0.001);
    EXPECT_EQ(calculations, 1);
}

TEST_F(PieceWork, AFailureCostsLevelsOnlyAboveNine) {
    struct Case {
        float level;
        int roll, lost;
    };
    // The rolls sit on both sides of each border. At level 10 a roll up to 68 costs nothing, 69 to
    // 90 costs two levels and 91 costs one; at 14 the loss already begins at 48.
    for (Case one : {Case{9, 99, 0}, {10, 68, 0}, {10, 69, 2}, {10, 90, 2}, {10, 91, 1}, {14, 47, 0}, {14, 48, 2}})
        EXPECT_EQ(LevelsLost(one.level, one.roll), one.lost) << one.level << " " << one.roll;
}

TEST_F(PieceWork, TheCharmIsPaidAtEveryTryAndPreventsTheFallByTwo) {
    constexpr int Tries = 200;
    Piece sword = Wear(Equipment::Weapon, 50);
    role->SetGold(1e12);
    // One stone more than the tries in the loop, left for the try without a charm at the end.
    Hold("强化石", Tries + 1);
    Hold("防爆符", Tries);
    Intensifying work(sword);
    work.aid = "防爆符";
    std::set<float> reached;
    for (int i = 0; i < Tries; i++) {
        // Put back to 12 each time so that every try has the same price and the same chances.
        // ApplyIntensify then brings the piece's values in line with the level set by hand.
        sword->intensifyLV = 12;
        ApplyIntensify(*sword);
        ASSERT_TRUE(work.Try());
        reached.insert(sword->intensifyLV);
        EXPECT_FLOAT_EQ(sword->IntensifyAttack(), sword->baseAttack * IntensifyRow(*sword).intensifyValue);
    }
    // Up one, unchanged or down one. A 10 here would mean that the charm let the fall by two
    // through; 200 tries make it very likely that all three outcomes turn up.
    EXPECT_EQ(reached, (std::set<float>{11, 12, 13}));
    EXPECT_TRUE(Said("[防爆符]已经消耗完毕"));
    EXPECT_EQ(role->Gold(), 1e12 - Tries * 4'096'000.0);

    // Without charms the first press reports that they are used up, the second warns that none is
    // in use, and the third goes ahead unprotected. Neither refusal takes the last stone.
    EXPECT_FALSE(work.Try());
    EXPECT_TRUE(Said("道具已经消耗完毕"));
    EXPECT_FALSE(work.Try());
    EXPECT_TRUE(Said("还没有使用防爆符"));
    EXPECT_EQ(Held("强化石"), 1);
    EXPECT_TRUE(work.Try());
}

TEST_F(PieceWork, AScrollSetsTheLevelButNeverLowersIt) {
    Piece sword = Wear(Equipment::Weapon, 50);
    sword->intensifyLV = 12;
    role->SetGold(1e9);
    Hold("强化石", 9);
    Intensifying work(sword);
    for (auto [scroll, level] :
         {std::pair{"卷轴·强化12", 12}, {"卷轴·强化14", 14}, {"卷轴·强化+1", 15}, {"卷轴·强化+1", 15}}) {
        Hold(work.aid = scroll, 1);
        // Read before the try. The level carries over from scroll to scroll: 12 on 12 is refused,
        // then 14, then 15, and a second +1 at 15 is refused again. A refused scroll stays in the
        // bag, and the two that raise take one stone each, 9 - 2 = 7.
        bool raises = sword->intensifyLV != level;
        EXPECT_EQ(work.Try(), raises) << scroll;
        EXPECT_EQ(sword->intensifyLV, level);
        EXPECT_EQ(Held(scroll), !raises);
    }
    EXPECT_EQ(Held("强化石"), 7);
}

TEST_F(PieceWork, AnInscriptionTakesGoldAndOneCharmMoreThanTheLast) {
    Piece ring = Wear(Equipment::Ring, 100);
    ring->inscription = 10;
    // Exactly the gold for the step from 10 to 11. It must still be complete after the refusal for
    // want of charms, or the second try would fail.
    role->SetGold(33'333'334);
    Hold("刻铭符", 10);
    EXPECT_FALSE(Inscribe(*ring));
    EXPECT_TRUE(Said("刻铭符*11"));
    Hold("刻铭符", 11);
    EXPECT_TRUE(Inscribe(*ring));
    EXPECT_EQ(role->Gold(), 0);
    EXPECT_EQ(Held("刻铭符"), 0);
    // At inscription 11 the factor is 1 + 11 * 0.05 = 1.55, and the ring isn't intensified.
    EXPECT_FLOAT_EQ(ring->IntensifyAttack(), ring->baseAttack * 1.55F);

    ring->inscription = 100;
    EXPECT_FALSE(Inscribe(*ring));
    EXPECT_TRUE(Said("已达最高等级"));
}

// ---- blessing

TEST_F(PieceWork, BlessingsGetDearerInSteps) {
    // In these samples the second amount is a fifth of the first, rounded down: 2198 / 5 = 439.6
    // gives 439. Between 109 and 110 the price more than doubles.
    EXPECT_EQ(Amounts(BlessingPrice(0)), (Numbers{61, 12}));
    EXPECT_EQ(Amounts(BlessingPrice(109)), (Numbers{2198, 439}));
    EXPECT_EQ(Amounts(BlessingPrice(110)), (Numbers{4544, 908}));
    EXPECT_EQ(Amounts(BlessingPrice(160)), (Numbers{58815, 11763}));
    EXPECT_EQ(Amounts(BlessingPrice(305)), (Numbers{8311626, 1662325}));
}

TEST_F(PieceWork, ABlessingWaitsForTheOtherPiecesAndTheNextTier) {
    // Far more stones than these steps cost, so that a refusal comes from the rule and not from
    // the price.
    Hold("玄星石", 2e9);
    Hold("极冰石胆", 2e9);
    struct Case {
        int level, others, own;
        void (*press)(const Piece&);
        const char* answer;
    };
    // With the others at 10, a piece at 14 may rise to 15, but one at 15 would be 6 ahead. A piece
    // that lags behind may rise freely. At 180 and level 549 the next tier has to come first, and
    // 425 at level 1549 is the end.
    for (Case one : {Case{105, 10, 14, UpgradeE, "升级需要消耗"},
                     {105, 10, 15, UpgradeE, "相差不能超过5级"},
                     {105, 15, 10, UpgradeE, "升级需要消耗"},
                     {549, 170, 170, UpgradeE, "升级需要消耗"},
                     {549, 170, 170, Awaken, "霸圣"},
                     {549, 170, 170, Enchanting, "霸圣"},
                     {549, 180, 180, UpgradeE, "超圣"},
                     {1549, 425, 425, UpgradeE, "已达最高等级"}}) {
        WearGodSet(320, one.level, one.others);
        WornIn(0)->SetOrgan(one.own);
        one.press(WornIn(0));
        EXPECT_TRUE(Said(one.answer));
    }
    UpgradeE(Wear(0, 100));
    EXPECT_TRUE(Said("只有神装"));
}

TEST_F(PieceWork, ABlessingWhoseStonesAreGoneDoesNotRise) {
    WearGodSet(320, 105);
    Hold("玄星石", 61);
    Hold("极冰石胆", 12);
    UpgradeE(WornIn(0));
    // One stone disappears between the question and the answer. The price has to be checked again
    // on agreeing, and it is taken whole or not at all: the 61 star stones stay.
    Hold("极冰石胆", 11);
    Agree();
    EXPECT_EQ(WornIn(0)->Organ(), 0);
    EXPECT_EQ(Held("玄星石"), 61);
}

TEST_F(PieceWork, TheOneKeyBlessingPassesOverEmptySlotsAndOwnsUpWhenNothingRose) {
    WearGodSet(320, 105);
    role->equipmentlist[3] = nullptr;
    // Enough for one level on the seven pieces left, at 61 and 12 each.
    Hold("玄星石", 7 * 61);
    Hold("极冰石胆", 7 * 12);
    AskForQuickOrgan();
    EXPECT_TRUE(Said(Footnote({{StarStone, 7 * 61}, {IceStone, 7 * 12}})));
    Agree();
    // The lowest level is 1 although a slot is empty, so empty slots don't count as 0 here.
    EXPECT_TRUE(Said("升级成功\n当前神佑等级最低为1\n最高等级为1\n共鸣等级提升至1级"));
    EXPECT_TRUE(Said("刚才消耗了" + Listed({{StarStone, 7 * 61}, {IceStone, 7 * 12}}, "、")));
    EXPECT_EQ(calculations, 1);
    // The stones are gone, so agreeing again must say so and not ask once more.
    Agree();
    EXPECT_TRUE(Said("升级材料不足"));
    EXPECT_FALSE(asked);
    EXPECT_EQ(tips.size(), 3U);
}

// ---- the workshop

TEST_F(PieceWork, CraftingStopsWhenRoomRunsOutAndTakesNoClothForNothing) {
    role->log->maxBagCount = 3;
    Hold("棉布5级", 10);
    while (Piece made = Craft({Equipment::Ring, 100, 5})) {
        EXPECT_GE(made->Stars(), 5);
        EXPECT_EQ(made->level, 105);
    }
    EXPECT_TRUE(Said("背包已满"));
    // A piece costs one cloth, so cloth left and pieces made still add up to ten. The try refused
    // for lack of room must not take one.
    EXPECT_EQ(Held("棉布5级") + std::ssize(bag.equipmentList), 10);
}

TEST_F(PieceWork, ClothIsExchangedByWholeStones) {
    Hold("棉布4级", 500);
    CallMat(4);
    EXPECT_FALSE(asked);
    Hold("棉布4级", 1000);
    CallMat(4);
    Agree();
    // 990 pieces of cloth for 18 stones are 55 each; the remaining 10 wouldn't make another stone
    // and stay.
    EXPECT_EQ(Held("棉布4级"), 10);
    EXPECT_EQ(Held("玄星石"), 18);
}

TEST_F(PieceWork, ReforgingKeepsTheStarsAndPaysOnlyTheTriesMade) {
    Piece old = Wear(Equipment::Armour, 100);
    old->intensifyLV = 12;
    EXPECT_THAT(ReforgeQuestion(*old, 1), HasSubstr("会失去"));
    Hold("重铸石", 19);
    EXPECT_FALSE(Reforge(old, {20}));
    // Twenty tries cost twenty stones, 521 - 20 = 501, yet the role's values are calculated once.
    Hold("重铸石", 521);
    Piece made = Reforge(old, {20});
    ASSERT_EQ(made, WornIn(Equipment::Armour));
    EXPECT_EQ(made->Stars(), old->Stars());
    EXPECT_EQ(made->intensifyLV, 0);
    EXPECT_THAT(ReforgeQuestion(*made, 1), testing::Not(HasSubstr("会失去")));
    EXPECT_EQ(Held("重铸石"), 501);
    EXPECT_EQ(calculations, 1);

    EXPECT_FALSE(Reforge(old, {1})) << "the slot holds another piece by now";

    // Armour never has attack, so that isn't waited for.
    made = Reforge(made, {501, {{&BaseItem::attack2, &BaseItem::dodge, &BaseItem::allPoint, &BaseItem::bodyPoint}}});
    // Up to 501 tries are allowed, but the work stops once the wanted values are there, so most of
    // the stones must be left.
    EXPECT_TRUE(made->dodge > 0 && made->allPoint > 0 && made->bodyPoint > 0);
    EXPECT_GT(Held("重铸石"), 400);
}

TEST_F(PieceWork, ASuitClimbsThreeGradesAndIsTakenApartForNineTenths) {
    Piece ring = Wear(Equipment::Ring, 205);
    // The sums of the three grades, so the bag has to be empty after the last one. Higher grades
    // add further kinds of stone to the price.
    Hold("精金石", 202 + 248 + 305);
    Hold("坦桑石", 46 + 56);
    Hold("大魔石", 3);
    for (const Numbers& price : {Numbers{202}, {248, 46}, {305, 56, 3}}) {
        EXPECT_EQ(Amounts(SuitPrice(*ring)), price);
        EXPECT_TRUE(RaiseSuit(*ring, SuitKind::Attack));
        // Once a ring carries an attack suit, a defence suit can't be raised on it.
        EXPECT_FALSE(MayRaiseSuit(*ring, SuitKind::Defence));
    }
    EXPECT_TRUE(bag.itemList.empty());
    EXPECT_EQ(calculations, 3);
    TransferSuits();
    EXPECT_EQ(SuitLabel(*ring), "[Lv200防御套装]3级");

    // A full bag refuses the work before the suit is touched; otherwise its stones would be lost.
    LeaveNoRoom();
    EXPECT_FALSE(DecomposeSuit(*ring));
    EXPECT_EQ(ring->suit, 3);
    role->log->maxItemBagCount = 50;
    EXPECT_TRUE(DecomposeSuit(*ring));
    EXPECT_EQ((Numbers{Held("精金石"), Held("坦桑石"), Held("大魔石")}), (Numbers{545, 82, 2}));
}

// ---- god pieces

TEST_F(PieceWork, TheFirstGodSetCostsEightHundredAndAHundredAndSixty) {
    role->level = 110;
    // Eight pieces at 100 and 20 each. The repeated purchase in the loop must not take anything,
    // or the stones would run out before the last slot.
    Hold("玄星石", 800);
    Hold("极冰石胆", 160);
    Piece ordinary = Wear(Equipment::Weapon, 105);
    ASSERT_TRUE(MayBuyGodSet(NextGodSet()));
    for (int slot = 0; slot < MainSlots; slot++) {
        EXPECT_TRUE(BuyGodPiece(NextGodSet(), slot));
        EXPECT_FALSE(BuyGodPiece(NextGodSet(), slot));
        EXPECT_TRUE(Said("不能重复兑换"));
    }
    EXPECT_TRUE(bag.itemList.empty());
    // A slot that is already filled keeps its piece, and the bought one goes into the bag. The set
    // counts as owned once that piece is worn too.
    EXPECT_EQ(WornIn(Equipment::Weapon), ordinary);
    EXPECT_EQ(NextGodSet().level, 105) << "the eighth piece is not worn yet";
    ASSERT_EQ(bag.equipmentList.size(), 1U);
    bag.Wear(bag.equipmentList[0]);
    for (const Piece& piece : WornMainPieces())
        EXPECT_TRUE(piece->IsGod() && piece->level == 105 && piece->lockItem);

    EXPECT_FALSE(MayBuyGodSet(NextGodSet()));
    EXPECT_TRUE(Said("角色155级开放神装升级"));
}

TEST_F(PieceWork, TheNextGodPieceTakesOverAllThatWasDone) {
    WearGodSet(320, 105, 200);
    Piece old = WornIn(0);
    old->intensifyLV = 15, old->inscription = 20, old->suit = 2, old->ad = 0;
    Hold("玄星石", 200);
    Hold("极冰石胆", 40);
    ASSERT_TRUE(BuyGodPiece(NextGodSet(), 0));
    Piece ring = WornIn(0);
    EXPECT_EQ(ring->level, 155);
    EXPECT_EQ(ring->Organ(), 200);
    EXPECT_EQ(SuitLabel(*ring), "[Lv150攻击套装]2级");
    // Level 15 gives 2.5 and inscription 20 gives 1 + 20 * 0.05 = 2, now applied to the new
    // piece's higher base. The suit's label follows the new level as well.
    EXPECT_FLOAT_EQ(ring->IntensifyAttack(), ring->baseAttack * 2.5F * 2);

    Wear(1, 100);
    EXPECT_FALSE(MayBuyGodSet(NextGodSet()));
    EXPECT_TRUE(Said("需要穿戴一套神装"));
}

TEST_F(PieceWork, RecyclingGivesBackAllStonesForAFee) {
    for (int level : {105, 155, 205, 255, 105})
        bag.AddEquipment(MakeGodPiece(0, 320, level), true);
    bag.equipmentList.back()->lockItem = true;
    role->SetyB(3'000'000);
    RecycleGodPieces();
    // Holding exactly three million isn't enough, although five million leaves two million
    // afterwards.
    EXPECT_TRUE(Said("元宝不足"));
    role->SetyB(5'000'000);
    RecycleGodPieces();
    EXPECT_EQ(bag.equipmentList.size(), 2U);
    EXPECT_EQ((Numbers{Held("玄星石"), Held("极冰石胆"), role->yB()}), (Numbers{1100, 220, 2'000'000}));
}

TEST_F(PieceWork, ASetClimbsAllTiers) {
    WearGodSet(350, 255, 310);
    int steps = 0;
    while (const TierStep* step = NextTier(*WornIn(0))) {
        Price price = TierPrice(*step);
        if (++steps == 5) {
            EXPECT_EQ(Amounts(price), (Numbers{13693, 2738, 60}));
        } else if (steps == 14) {
            EXPECT_EQ(Amounts(price), (Numbers{995292, 199058, 87}));
        }
        for (int slot = 0; slot < MainSlots; slot++) {
            // Holds exactly one piece's price, so the check below for zero shows that it was paid
            // in full. All slots climb before the next tier is looked up, because a tier demands a
            // whole set.
            for (const Charge& stones : price)
                Hold(std::get<std::string>(stones.what), stones.amount);
            ASSERT_TRUE(RaiseTier(WornIn(slot))) << tips.back();
            ASSERT_TRUE(WornIn(slot)->nickName.starts_with(step->to));
            EXPECT_EQ(Held("龙纹黑金"), 0);
        }
    }
    EXPECT_EQ(steps, 26);
    EXPECT_EQ(WornIn(0)->level, 1549);
    EXPECT_EQ(WornIn(0)->Organ(), 310);
}

TEST_F(PieceWork, ATierWaitsForTheWholeSet) {
    WearGodSet(350, 255, 20);
    EXPECT_EQ(TierRefusal(*WornIn(0)), "");
    // A single piece one level too low is enough to refuse the whole set.
    WornIn(7)->level = 254;
    EXPECT_EQ(TierRefusal(*WornIn(0)), "必须穿戴一套低等级的神装才能进阶更高等级的神装");
    role->equipmentlist[7] = nullptr;
    // Unlike in the one-key blessing, an empty slot counts here as a blessing of level 0.
    EXPECT_TRUE(TierRefusal(*WornIn(0)).ends_with("当前最低神佑等级为0级"));

    WearGodSet(350, 255, 20);
    for (const char* stone : {"玄星石", "极冰石胆", "龙纹黑金"})
        Hold(stone, 9999);
    AskForTier(WornIn(0));
    // Another piece takes the slot while the question is open. Agreeing must neither raise it in
    // place of the one asked about nor take stones.
    Piece other = Wear(MakeGodPiece(0, 350, 255));
    Agree();
    EXPECT_EQ(WornIn(0), other);
    EXPECT_EQ(Held("龙纹黑金"), 9999);
}
