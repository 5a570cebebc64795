/*
 * Checks how a role's attributes are summed up from its sect, points, pieces, gems, hearts, guild
 * and suits. The fixture writes its own small tables and loads them, so the expected numbers can
 * be worked out by hand. A test changes one source and calls CalculateBaseAttribute, or
 * SumSuitBonuses for the suits alone, and these sum up from the start instead of adding to the
 * last result. Guild data comes in through Gang(), which the fixture overrides.
 */
#include "Rules.h"
#include "model/GangBonus.h"
#include <gmock/gmock.h>

using testing::HasSubstr;

namespace {

class AttributesTest : public Rules {
protected:
    AttributesTest() {
        // The tables must be written before Load reads them. All six sects get the same row, so
        // the numbers don't depend on the sect; column 10 is the attack that one point gives.
        for (int sect = 1; sect <= 6; sect++)
            PutRow("Config/PlayerArt", sect,
                   Row(17, {{10, "5"}, {11, "3"}, {12, "20"}, {13, "3"}, {14, "1"}, {15, "0.02"}, {16, "0.02"}}));
        // Columns 1 to 7 are what 2 to 8 pieces of kind 0 give, columns 9 to 15 the same for kind
        // 1. Equal rows keep the level of the pieces out of the sums.
        for (int row = 0; row <= 17; row++)
            PutRow("Config/Suit", row,
                   Row(16, {{1, "0.04"},
                            {2, "0.06"},
                            {4, "300"},
                            {6, "800"},
                            {7, "0.02"},
                            {9, "0.04"},
                            {10, "0.06"},
                            {12, "300"},
                            {14, "800"},
                            {15, "0.02"}}));
        Load();
        // Hearts at level 0 add nothing, so a test sees only those it raises.
        for (int i = 1; i <= 9; i++)
            role->HeartAt(i).SetCurrentLevel(0);
    }
    // Null until a test makes a guild, which stands for a role without one.
    const GangBonus* Gang() override { return gang.get(); }

    // The slot owns the piece: the reference returned is good only until the slot gets another
    // one. SuitText finds a worn piece by the id made here.
    Equipment& Wear(int slot, float level = 100) {
        auto piece = std::make_shared<Equipment>();
        piece->id = "piece" + std::to_string(slot);
        piece->madeType = slot;
        piece->level = level;
        piece->use = true;
        role->equipmentlist[slot] = piece;
        return *piece;
    }
    Equipment& WearSuit(int slot, float level, int kind, int grade) {
        Equipment& piece = Wear(slot, level);
        piece.ad = kind;
        piece.suit = grade;
        return piece;
    }

    std::unique_ptr<GangBonus> gang;
};

}

TEST_F(AttributesTest, ARoleThatWearsNothingLivesOnItsSectAndItsPartner) {
    role->CalculateBaseAttribute();
    // Called twice on purpose: the second sum must not come on top of the first.
    role->CalculateBaseAttribute();
    // 100 points at 5 attack each and 2000 of the role's own make 2500; the partner's 0.2 % brings
    // them to 2505.
    EXPECT_FLOAT_EQ(role->attack2, 2505);
    EXPECT_FLOAT_EQ(role->defence2, 500);
    EXPECT_FLOAT_EQ(role->hp, 12000);
    EXPECT_FLOAT_EQ(role->hitRate, 300);
    EXPECT_FLOAT_EQ(role->dodge, 100);
    EXPECT_FLOAT_EQ(role->crit, 2);
    EXPECT_FLOAT_EQ(role->ce, 2793.01f);
    EXPECT_EQ(role->critTime, 1.5f);
    EXPECT_EQ(role->speExp, 1);
    EXPECT_EQ(role->gangnickname, "无");
}

TEST_F(AttributesTest, AccessoriesTakeTheirBlessingFromTheMainPieces) {
    Wear(0).SetOrgan(3);
    // The accessory's own 50 must not count: it takes the adder of the main piece, here 3. With no
    // main piece left, the adder is that of 255.
    Wear(8).SetOrgan(50);
    role->equipmentlist[8]->strongPoint = 1000;
    role->CalculateBaseAttribute();
    EXPECT_FLOAT_EQ(role->strongPoint, 100 + 1000 * (1 + Equipment::GetAdder(3)));
    role->equipmentlist[0] = nullptr;
    role->CalculateBaseAttribute();
    EXPECT_FLOAT_EQ(role->strongPoint, 100 + 1000 * (1 + Equipment::GetAdder(255)));
}

TEST_F(AttributesTest, GemsSleepInPiecesBelowLevel30) {
    // The gem lies in the role's hole list and not in the piece, so it stays when the loop puts a
    // new piece into slot 2.
    Item& gem = role->HoleList(2)[3];
    gem.nickName = "五级命中宝石";
    gem.hole1 = 50;
    gem.use = true;
    role->heart9.use = true;
    role->heart9.SetCurrentLevel(100);
    // At level 29 only the role's own 300 remain. At 30 the gem wakes, and with heart9 at 100 its
    // 50 count double: 300 + 100.
    for (auto [level, hitRate] : {std::pair{29.f, 300.f}, {30.f, 400.f}}) {
        Wear(2, level);
        role->CalculateBaseAttribute();
        EXPECT_FLOAT_EQ(role->hitRate, hitRate);
    }
}

TEST_F(AttributesTest, BreakthroughsRaiseTheRole) {
    role->art = Art::MuRong;
    auto at = [&](int stage) {
        role->rb = static_cast<Rebirth>(stage);
        role->CalculateBaseAttribute();
    };
    at(1);
    EXPECT_FLOAT_EQ(role->dodge, 104);
    at(2);
    EXPECT_FLOAT_EQ(role->allPoint, 484);
    float life = role->hp;
    at(5);
    // Life is compared with that of stage 2, so of all the stages up to 5 only a fifth more may
    // have come.
    EXPECT_FLOAT_EQ(role->hp, life * 1.2f);
    at(6);
    EXPECT_FLOAT_EQ(role->allPoint, 484 + 28888);
}

TEST_F(AttributesTest, TheGuildAddsItsBuildingsAndTheMastersShare) {
    gang = std::make_unique<GangBonus>();
    gang->gangNickname = "炸天帮";
    gang->gangBuild.Attack = 2;
    gang->master = true;
    role->SetVip(2);
    role->CalculateBaseAttribute();
    EXPECT_EQ(role->gangnickname, "炸天帮");
    EXPECT_FLOAT_EQ(role->allPoint, 110);
    // 110 points at 5 each give the 550; 1.1 comes from the guild and 1.002 from the partner.
    EXPECT_FLOAT_EQ(role->attack2, (2000 + 550) * 1.1f * 1.002f);
    EXPECT_FLOAT_EQ(role->speExp, 1.21f);
    EXPECT_FLOAT_EQ(role->speGold, 1.31f);
    EXPECT_FLOAT_EQ(role->speDodge, -1000);
}

TEST_F(AttributesTest, DamageReductionAndEnergyStopAtTheirLimitsAndPortraitsAddPoints) {
    role->heart7.SetCurrentLevel(600);
    role->CalculateBaseAttribute();
    EXPECT_FLOAT_EQ(role->reduceHit, 0.7f);
    role->heart1.SetCurrentLevel(1e6f);
    role->CalculateBaseAttribute();
    EXPECT_EQ(role->Maxenergy(), role->eMax);
    // Portraits are kept as one text joined by plus signs. The three here add 60 points to the
    // role's 100.
    role->log->iconlist = "100+101+102";
    role->CalculateBaseAttribute();
    EXPECT_FLOAT_EQ(role->allPoint, 160);
}

TEST_F(AttributesTest, ADivineBeastsEssenceCountsByLevel) {
    role->CalculateBaseAttribute();
    float without = role->attack2;
    // One essence adds 1 %. 250 would make 3.5 times the value of the level, but the factor ends
    // at 3.
    for (auto [level, count, gain] : {std::tuple{60.f, 1, 1.01f * 230702}, {300.f, 250, 3 * 168486880.f}}) {
        role->level = level;
        auto essence = std::make_shared<Item>();
        essence->nickName = "神兽精华";
        essence->SetCount(count);
        bag.itemList = {essence};
        role->CalculateBaseAttribute();
        // The essence is added before the partner's 0.2 %, so that share is taken off first and
        // put on again after the sum.
        EXPECT_FLOAT_EQ(role->attack2, (without / 1.002f + gain) * 1.002f);
    }
}

TEST_F(AttributesTest, SuitsAreCountedByTierGradeAndKind) {
    WearSuit(0, 100, 0, 1);
    WearSuit(1, 105, 0, 1);
    role->SumSuitBonuses();
    // Two pieces give column 1, and grade 1 gives three quarters of it. Levels 100 and 105 belong
    // to one tier, while 110 starts the next and breaks the pair.
    EXPECT_FLOAT_EQ(role->suitFinal, 0.04f * 0.75f);
    EXPECT_EQ(role->suitAttack, 0);
    role->equipmentlist[1]->level = 110;
    role->SumSuitBonuses();
    EXPECT_EQ(role->suitFinal, 0);

    for (int slot = 0; slot < 12; slot++)
        WearSuit(slot, 260, 0, 3);
    role->SumSuitBonuses();
    EXPECT_FLOAT_EQ(role->suitCritTime, 5 * 0.02f * 1.18f);
    // Grade 3 gives 1.18 times the 300 and the 800. As a float that is a little less, so dropping
    // the fraction leaves 353 and 943 instead of 354 and 944.
    EXPECT_EQ(role->suitAllpoint, 353 + 943);

    for (int slot = 0; slot < 8; slot++)
        WearSuit(slot, 260, 1, 3);
    role->SumSuitBonuses();
    // Kind 1 has the same numbers in its columns, but only its 800 goes to the points.
    EXPECT_EQ(role->suitAllpoint, 943);
    EXPECT_FLOAT_EQ(role->suitDodge, 0.02f * 1.18f);
}

TEST_F(AttributesTest, ASuitIsDescribedAsFarAsItGoes) {
    // The third piece is five levels higher: the heading counts 2 without it, while the bonuses
    // and the last line count 3, as it is of the same tier.
    for (int slot : {0, 1, 2})
        WearSuit(slot, slot == 2 ? 105 : 100, 0, 2).nickName = slot ? "星光の护符" : "星光の戒指";
    std::string text = role->SuitText("piece1");
    EXPECT_TRUE(
        text.starts_with("<color=grey><color=red>【2级攻击套装】</color>\n星光●问剑（2/8）\n星光长剑\n星光项链\n"
                         "<color=orange>星光戒指</color>\n<color=orange>星光护符</color>\n"))
        << text;
    // 0.06 from column 2 times 0.94 for grade 2 is 5.64 %. Yellow ends with the bonus that is
    // reached, grey begins with the first that is not.
    EXPECT_THAT(text, HasSubstr("<color=#FFFF00>\n3件套属性 物理攻击 +5.64%</color><color=grey>\n4件套属性"));
    EXPECT_TRUE(text.ends_with("<color=#FFFF00>问剑(3/8)\n剑问世间不平事\n来无影也去无踪</color>"));
    EXPECT_EQ(role->SuitText("in the bag"), "");
    // The set's name is what stands before の or 的; either must be understood.
    for (int slot : {0, 1})
        role->equipmentlist[slot]->nickName = "赤炎的护符";
    EXPECT_THAT(role->SuitText("piece1"), HasSubstr("赤炎●问剑（2/8）\n赤炎长剑\n"));
}

TEST_F(AttributesTest, VeryHighPowerIsLimitedByVipScore) {
    role->attack2 = 1e22f;
    // The limit of 7e20 sets in with the very next point of score. ce2 keeps the full value even
    // then.
    role->SetVipscore2(489419764);
    role->GetCE();
    EXPECT_GT(role->ce, 1e21f);
    role->SetVipscore2(489419765);
    role->GetCE();
    EXPECT_EQ(role->ce, 7e20f);
    EXPECT_GT(role->ce2, 1e21f);
}

TEST_F(AttributesTest, AVipPointIsWorthLessTheMoreThereAre) {
    // The share holds for the whole score, not only for the part above a step, and is multiplied
    // by this 10: 2e6 gives 1000 points, 2.5e6 gives 1237.5.
    role->SetSky3(10);
    for (auto [score, share] : {std::pair{2e6, 5e-5},
                                {2.5e6, 4.95e-5},
                                {39.5e6, 3.1e-5},
                                {48.5e6, 2.81e-5},
                                {58.5e6, 2.6e-5},
                                {5e9, 2.18e-5}}) {
        role->SetVipscore2(score);
        EXPECT_FLOAT_EQ(role->CalALLpoint(), static_cast<float>(score * share * 10)) << score;
    }
}
