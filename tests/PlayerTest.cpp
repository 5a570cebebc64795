/*
 * Exercises how a role gains and spends, levels up, collects the rewards of a level, and is saved,
 * read back and mended. The tests change the fixture's `role` and read the outcome from it, from
 * `bag` and from `tips`. Game rules come from table rows that take effect through Load(), so a
 * test that changes rows calls it again before it goes on. Experience tests go through AddExp(),
 * while the reward tests set a level and call Levelup() directly.
 */
#include "Rules.h"
#include "model/Equipment2.h"
#include <gmock/gmock.h>
#include <limits>

using testing::HasSubstr;

namespace {

class PlayerTest : public Rules {
protected:
    PlayerTest() {
        // Each level up to 760 costs 100 experience, which keeps the sums below simple. The rows
        // go on past 749 so that a role at the top is held by its breakthrough stage and not by a
        // missing row.
        for (int level = 2; level <= 760; level++)
            PutRow("Config/LevelUp", level - 1, Row(15, {{0, std::to_string(level)}, {1, "100"}}));
        Load();
    }
};

}

TEST_F(PlayerTest, GainsAndPaymentsKeepTheDigest) {
    role->speGold = 1;
    role->AddGold(10000000, 1);
    EXPECT_EQ(role->goldCode, "36ceff2afa0b91d8223dd8aaa1df6ce1");
    role->AddGold(-10000000, 1);
    EXPECT_EQ(role->goldCode, "cfcd208495d565ef66e7dff9f98764da");
}

TEST_F(PlayerTest, ARoleReadsBackAsItWasWritten) {
    role->SetGold(123456789012);
    role->equipmentlist[2] = std::make_shared<Equipment>();
    role->equipmentlist[2]->nickName = "星光の长剑";
    role->HoleList(0)[2].nickName = "五级攻击宝石";
    role->xo->holyatt2[209] = 2;
    role->logCopy.emplace_back().id = "5070095";
    role->activity.ninereward = {"a", ""};
    // MAXEXP is not part of the text: the 7 stays behind and the reader has 100. Comparing the two
    // texts alone would not show this.
    role->MAXEXP = 7;

    Player read;
    ASSERT_TRUE(FromJson(ToJson(*role), read));
    EXPECT_EQ(ToJson(read), ToJson(*role));
    EXPECT_EQ(read.E1hole[2].nickName, "五级攻击宝石");
    EXPECT_EQ(read.MAXEXP, 100);
    EXPECT_FALSE(read.equipmentlist[0]);
}

TEST_F(PlayerTest, OnlyGainsOfGoldAreMultipliedAndIngotsStayWholeAndFinite) {
    role->speGold = 2;
    role->AddGold(10, 1);
    role->AddGold(-5, 1);
    EXPECT_EQ(role->Gold(), 15);

    // The fraction is cut towards zero, so -500.7 takes 500. The second argument decides whether
    // MB moves too: 1 leaves it alone, 176 moves it with the ingots, and 174 moves it the opposite
    // way, from -70000 to -69000.
    role->AddYB(-500.7, 1);
    EXPECT_EQ(role->yB(), -500);
    EXPECT_EQ(role->MB, 0);
    role->AddYB(-70000, 176);
    EXPECT_EQ(role->yB(), -70500);
    EXPECT_EQ(role->MB, -70000);
    role->AddYB(-1000, 174);
    EXPECT_EQ(role->MB, -69000);
    role->AddYB(5e9, 1);
    EXPECT_EQ(role->yB(), 5e9 - 71500);
    role->AddYB(std::numeric_limits<double>::infinity(), 1);
    EXPECT_TRUE(std::isfinite(role->yB()));
    EXPECT_GT(role->yB(), 1e30);
}

TEST_F(PlayerTest, ABonusPaysWhatItSaysToTheLastDigit) {
    role->xo->vip = 2;
    role->AddMB(200);
    EXPECT_EQ(role->kkb(), 260);
    role->Setkkb(0);
    // Each gain of 3 is worth 3.9 with the 30 % of this tier. Cutting every payment to a whole
    // number would end at 30 instead of 39.
    for (int gain = 0; gain < 10; gain++)
        role->AddMB(3);
    EXPECT_EQ(role->kkb(), 39);
    // As a float 1.15 lies slightly below its decimal value, so 100 times it is 114.999998. Simply
    // cutting that would pay 114 gold, and 22 experience for the 20.
    role->speGold = role->speExp = 1.15f;
    role->AddGold(100, 1);
    role->SetExp(0);
    role->AddExp(20, 1);
    EXPECT_EQ(role->Gold(), 115);
    EXPECT_EQ(role->Exp(), 23);
}

TEST_F(PlayerTest, TheSponsorMultipliesWholeGainsOfMB) {
    role->xo->vip = 5;
    // The sums run on from case to case: 0.5 is less than a whole and stays as it is, 10 counts
    // three times, and the loss of 10 is taken once.
    for (auto [count, sum] : {std::pair{0.5, 0.5}, {10., 30.5}, {-10., 20.5}}) {
        role->AddMB(count);
        EXPECT_EQ(role->kkb(), sum);
    }
}

TEST_F(PlayerTest, EnergyStopsAtItsCap) {
    role->level = 10;
    role->AddEnergy(5000, 1);
    EXPECT_TRUE(tips.empty());
    role->level = 11;
    role->AddEnergy(5000, 1);
    EXPECT_EQ(role->Energy(), role->Maxenergy());
    EXPECT_EQ(tips, std::vector<std::string>{"精力已经回复满"});
}

TEST_F(PlayerTest, ExperienceRaisesOneLevelACall) {
    role->SetExp(0);
    role->speExp = 2;
    // AddExp cuts the fraction before it doubles, so 0.9 gives 0. AddExp2 doubles first, so 0.5
    // gives 1.
    role->AddExp(0.9, 1);
    EXPECT_EQ(role->Exp(), 0);
    role->AddExp2(0.5, 1);
    EXPECT_EQ(role->Exp(), 1);
    role->AddExp(-1, 1);
    // 125 doubled is 250. One level takes 100 and leaves 150, enough for another, but that one
    // waits for the next call, even if it adds nothing.
    role->AddExp(125, 1);
    EXPECT_EQ(role->level, 2);
    EXPECT_EQ(role->lvv, 3);
    EXPECT_EQ(role->Exp(), 150);
    role->AddExp(0, 1);
    EXPECT_EQ(role->level, 3);
}

TEST_F(PlayerTest, TheBreakthroughCapsTheLevel) {
    // Stage 0 holds a role at 59 and stage 1 lets it go on to 60; at 749 even stage 18 leads no
    // further. Experience beyond the cap is kept, but only up to a hundred times MAXEXP.
    for (auto [stage, level, reached] :
         {std::tuple{0, 59, 59}, {0, 58, 59}, {1, 59, 60}, {17, 748, 749}, {18, 749, 749}}) {
        role->rb = static_cast<Rebirth>(stage);
        role->level = level;
        role->AddExp(100, 1);
        EXPECT_EQ(role->level, reached) << stage;
    }
    role->SetExp(0);
    role->AddExp(1e9, 1);
    EXPECT_EQ(role->Exp(), 100 * role->MAXEXP);
}

TEST_F(PlayerTest, WithoutARowForTheNextLevelThereIsNone) {
    tables["Config/LevelUp"].clear();
    Load();
    role->AddExp(50, 1);
    EXPECT_EQ(role->level, 1);
    EXPECT_NEAR(role->Exp(), 50, 0.001);
}

TEST_F(PlayerTest, TheCapsOfExperienceAndEnergyFollowTheRolesProgress) {
    role->CountMaxExp();
    EXPECT_EQ(role->getME(), "10000%");
    role->rb = Rebirth::Three;
    role->SetVip(5);
    role->SetVipscore2(200000);
    role->mo->maxExp = 2;
    role->CountMaxExp();
    EXPECT_EQ(role->MAXEXP, 288);
    // With a factor of 2 the cap was 288, so the rest of the product is 144. Times 1.1 that makes
    // 158.4, cut to 158.
    role->mo->maxExp = 1.1f;
    role->CountMaxExp();
    EXPECT_EQ(role->MAXEXP, 158);

    role->rb = Rebirth::Ten;
    role->SetECOUNT();
    EXPECT_EQ(role->eMax, 13000000);
    EXPECT_EQ(role->eCount, 1);
    role->Cmax();
    EXPECT_EQ(role->eMax, 13000000);
    // 2200 million would not fit into a 32-bit int, yet the result has to stop at the upper limit
    // and not turn negative.
    role->eCount = 2200; // wishes, each worth a million
    role->Cmax();
    EXPECT_EQ(role->eMax, 19900000);
}

TEST_F(PlayerTest, TheSecretArtGrowsWithItsUse) {
    for (auto [used, bonus] :
         {std::pair{0, 0.f}, {10, 18.f}, {11, 23.f}, {100, 429.5f}, {200, 1296.5f}, {201, 1296.5f}}) {
        role->mo->ajms = used;
        EXPECT_EQ(role->GetP(), bonus) << used;
    }
}

TEST_F(PlayerTest, StagesOfTheChainCountUpToAHundredFloors) {
    for (auto [id, floor] : {std::pair{"5070103", 150}, {"5070104", 20}, {"5070106", 7}, {"5070095", 44}}) {
        LogCopy& stage = role->logCopy.emplace_back();
        stage.id = id;
        stage.maxFloor = floor;
    }
    // Only stages up to this one count: 100 for the first, whose 150 is cut down, and 20 for the
    // second. The 7 floors of 5070106 lie beyond it.
    role->maxfloor = 5070104;
    role->TotalScore();
    EXPECT_EQ(role->AnswerScore2, 120);
    EXPECT_EQ(role->EndlessScore2, 45);
    EXPECT_EQ(role->logCopy[0].maxFloor, 100);
}

class LevelRewards : public PlayerTest {
protected:
    LevelRewards() {
        int place = 0;
        for (const char* name : {"神行の散", "面包", "汉堡", "炒面", "咖喱饭", "副本重置卡", "10000元宝"})
            PutItem(++place, name);
        for (const char* gem : {"9019005", "9003005", "9006005"})
            PutItem(++place, gem, {{1, gem}});
        PutRow("Config/Equipment", 26, Row(19, {{2, "村里最好的"}, {3, "50"}}));
        // The base fixture has loaded its tables before these rows existed, so they have to be
        // loaded again.
        Load();
    }
    // Empties the bag and the tips first, so that what is found afterwards comes from this one
    // level. What the role wears, has learned or has inlaid stays from earlier calls.
    void Reach(int level) {
        bag = {};
        tips.clear();
        role->level = level;
        role->Levelup();
    }
};

TEST_F(LevelRewards, AreHandedOutByLevel) {
    Reach(15);
    EXPECT_EQ(bag.Count("神行の散"), 5);
    EXPECT_EQ(bag.itemList.size(), 4u); // with a bread, a burger and noodles
    EXPECT_TRUE(role->heart9.use);
    Reach(17);
    EXPECT_TRUE(bag.itemList.empty());
    Reach(59);
    EXPECT_EQ(tips[0], "修炼已至瓶颈前往洞府可以突破");
    Reach(749);
    EXPECT_EQ(tips[0], "修炼已至瓶颈前往洞府可以突破\n再往上的境界，还没有人去过");
    Reach(260);
    EXPECT_EQ(bag.Count("10000元宝"), 50);
    Reach(8);
    ASSERT_EQ(bag.equipmentList.size(), 1u) << "the other is worn at once";
    EXPECT_EQ(bag.equipmentList[0]->nickName, "村里最好的项链");
    EXPECT_EQ(bag.equipmentList[0]->level, 8);
}

TEST_F(LevelRewards, AreAnnouncedOnlyWhenTheBagTookThem) {
    Reach(86);
    EXPECT_EQ(tips[0], "获得升级奖励：<color=white>副本重置卡</color>*1");
    role->log->maxItemBagCount = -5;
    Reach(86);
    for (const std::string& tip : tips)
        EXPECT_THAT(tip, testing::Not(HasSubstr("获得升级奖励")));
}

TEST_F(LevelRewards, TheVillageHeadInlaysGemsAtLevel30) {
    role->art = Art::XingXiu;
    Reach(30);
    EXPECT_EQ(role->HoleList(0)[0].id, "9019005");
    EXPECT_EQ(role->HoleList(11)[3].id, "9003005");
    EXPECT_TRUE(role->HoleList(11)[3].use);
}

TEST_F(LevelRewards, SomeAdviceIsGivenOnceARun) {
    Reach(60);
    // The number has to be taken now, because the next Reach() clears the tips.
    std::size_t first = tips.size();
    Reach(60);
    EXPECT_LT(tips.size(), first);
}

TEST_F(PlayerTest, GemPointsArePaidForWhatLeftTheBag) {
    Item gem;
    gem.nickName = "五级攻击宝石";
    gem.SetCount(7);
    gem.SetYBprice(1000);
    bag.itemList = {std::make_shared<Item>(gem)};
    // The bag holds a copy of `gem`, and points are paid for what is really taken out of it: 7 at
    // 1000 each. The second call finds none left and pays nothing.
    gem.RecoveryGem();
    EXPECT_EQ(role->log->GemstoneScore(), 7000);
    EXPECT_EQ(bag.Count("五级攻击宝石"), 0);
    gem.RecoveryGem();
    EXPECT_EQ(role->log->GemstoneScore(), 7000);

    // One call takes at most 11,900,000, so 100,000 stay behind. The factor 1000.0 makes the
    // expected sum a double, as it is too large for an int.
    gem.SetCount(12'000'000);
    bag.itemList = {std::make_shared<Item>(gem)};
    gem.RecoveryGem();
    EXPECT_EQ(bag.Count("五级攻击宝石"), 100'000);
    EXPECT_EQ(role->log->GemstoneScore(), 7000 + 11'900'000 * 1000.0);
}

TEST_F(PlayerTest, AHeartIsLearnedAtItsLevelAndOnce) {
    role->heart3.learnLevel = 10;
    // With `true` the call only asks: it answers and gives the reason for a refusal, but the heart
    // stays unlearned. Only `false` learns it.
    EXPECT_FALSE(role->LearnHeart(role->heart3, true));
    role->level = 10;
    EXPECT_TRUE(role->LearnHeart(role->heart3, true));
    EXPECT_FALSE(role->heart3.use);
    EXPECT_TRUE(role->LearnHeart(role->heart3, false));
    EXPECT_FALSE(role->LearnHeart(role->heart3, false));
    EXPECT_EQ(tips, (std::vector<std::string>{"需要10级才能学习", "你已经学会了此心法无需再学习"}));
}

TEST_F(PlayerTest, AStoredRoleIsMended) {
    // Mending fills up short lists and keeps the entries they have: one flag grows to 27, one LT
    // entry to 8. An art that doesn't exist becomes NONE.
    FromJson(R"({"art":9,"mo":{"LJDAY3":1,"LT":[{"lv":4,"nick":"星芒"}]},"xo":{"szZhuLing":[true]}})", *role);
    role->MendStored();
    ASSERT_EQ(role->xo->szZhuLing.size(), 27u);
    EXPECT_TRUE(role->xo->szZhuLing[0]);
    EXPECT_EQ(role->mo->LJDAY3, 2);
    EXPECT_EQ(role->art, Art::NONE);
    ASSERT_EQ(role->mo->LT.size(), 8u);
    EXPECT_EQ(role->mo->LT[0].lv, 4);
    EXPECT_EQ(role->mo->LT[7].nick, "虚弱");
}

TEST_F(PlayerTest, TheListOfSecretRealmsBeginsWithinTheirNumbers) {
    // Numbers outside 5070103 to 5070229 move to the nearer end, even from close to the limits of
    // an int.
    for (auto [stored, mended] : {std::pair(-2'000'000'000, 5070103), {5070110, 5070110}, {2'147'483'647, 5070229}}) {
        role->startfloor = stored;
        role->MendStored();
        EXPECT_EQ(role->startfloor, mended);
    }
}

TEST_F(PlayerTest, ARoleThatAGuildHasRuinedGainsAgain) {
    FromJson(R"({"speExp":-322122560,"speGold":5e8,"speNoDie":-7,"exp":-1.6e23,"gold":-5})", *role);
    role->MendStored();
    // Exactly 100 shows two repairs at once: the debt of 5 is gone, and the huge multiplier counts
    // as 1.
    role->AddGold(100, 0);
    EXPECT_EQ(role->Gold(), 100);
    EXPECT_EQ(role->Exp(), 0);
    EXPECT_EQ(role->speExp, 1);
    EXPECT_EQ(role->speNoDie, 0);

    // Spoiled after mending, so AddGold itself has to cope with a negative multiplier.
    role->speGold = -1;
    role->AddGold(100, 0);
    EXPECT_EQ(role->Gold(), 200);
}

TEST_F(PlayerTest, ThePartnerIsSavedWithWhatItWears) {
    role->pc.killdog = 5'000'000'000;
    role->pc.equipList.push_back(std::make_shared<Equipment2>());
    role->pc.equipList[0]->area = "长剑";
    // Id(9) and Att(1) reach the same members as gem9id and gem1att, which the checks below read
    // by name.
    role->pc.gemList.emplace_back().Id(9) = "90101";
    role->pc.gemList[0].Att(1) = 7;

    Player loaded;
    ASSERT_TRUE(FromJson(ToJson(*role), loaded));
    EXPECT_EQ(loaded.pc.killdog, 5'000'000'000);
    EXPECT_EQ(*loaded.pc.equipList.at(0), *role->pc.equipList[0]);
    EXPECT_EQ(loaded.pc.gemList.at(0).gem9id, "90101");
    EXPECT_EQ(loaded.pc.gemList.at(0).gem1att, 7);
    EXPECT_EQ(loaded.pc.skilllist.size(), 5u);
}

TEST_F(PlayerTest, SignInsAreCountedByDay) {
    EXPECT_FALSE(role->GetSignTime());
    role->log->signlist = {"2026-01-01", "2026/01/02", "2026/01/02"};
    EXPECT_EQ(role->GetSignt(), 2);
    EXPECT_EQ(role->GetSignTime(), DateTime(2026, 1, 2));
    // An entry at the end that is no date brings the count down to 1, though two days were signed
    // before.
    role->log->signlist.push_back("1");
    EXPECT_EQ(role->GetSignt(), 1);
}
