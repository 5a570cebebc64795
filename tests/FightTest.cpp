/*
 * Checks the fight computation and the formulas beneath it. The fixture sets a strong role against
 * a weak monster, a test changes the few values it is about, and Run hands both with seeded dice
 * to ComputeFight, whose log is examined. The dice live as long as the fixture, so repeated runs
 * within a test roll anew while the test as a whole stays repeatable.
 */
#include "battle/Fight.h"
#include "battle/Formulas.h"
#include <gmock/gmock.h>
#include <gtest/gtest.h>

using testing::HasSubstr;

namespace {

// Chances count in hundred-thousandths, 38314 being 38.31%, so 200000 is twice the whole scale and
// outweighs the rest of the sum; the cap of 95% still holds.
constexpr float Never = -200000, Always = 200000;

// A role that hits and is hit as surely as the rules allow, and a monster that can take a few of its blows.
class FightTest : public testing::Test {
protected:
    FightTest() {
        player.nickName = "云中剑客";
        player.attack2 = 1000;
        player.defence2 = 200;
        player.maxHp2 = 10000;
        player.hitRate = monster.hitRate = 1; // without any, nobody ever hits
        player.critRisistance = monster.critRisistance = 1;
        player.speHitrate = Always;
        player.speDodge = Always;
        player.speCrit = Never;
        player.finalHit = 1;
        player.critTime = 1.5f;

        monster.nickName = "水鬼";
        monster.skill = "撕咬";
        monster.attack2 = 300;
        monster.defence2 = 200;
        monster.maxHp2 = 1800;
        monster.critTime = 1.5f;
    }

    void Use(const char* name, int level) {
        for (auto& slot : player.skill) {
            slot = std::make_shared<Skill>();
            slot->nickName = name;
            slot->SetLevel(level);
        }
    }

    FightLog Run(int rounds = UsualRounds) { return ComputeFight(player, monster, rounds, dice); }
    // What the log says of a single blow, which kills the role unless a skill saves it.
    std::string TakeDeadlyBlow() {
        player.speHitrate = Never;
        monster.attack2 = 1e6f;
        for (;;) // one blow in twenty misses
            if (std::string line = Run(1).log[2]; line.find("闪避") == line.npos)
                return line;
    }

    Player player;
    Monster monster;
    Random::Source dice{7};
};

}

TEST(Formulas, ChancesAreCappedAndReadable) {
    EXPECT_EQ(static_cast<int>(HitChance(100, 100, 0)), 38314);
    EXPECT_EQ(ISHitPercont(100, 100, 0, false), "38.31%");
    // The last argument asks for the opposite chance: 100000 - 38314 = 61686, written as 61.69%.
    // The opposite of 0% is capped as well, at 95%.
    EXPECT_EQ(ISHitPercont(100, 100, 0, true), "61.69%");
    EXPECT_EQ(ISHitPercont(100, 0, 100000, false), "95.00%(满)");
    EXPECT_EQ(ISHitPercont(100, 100, -90000, false), "0.00%");
    EXPECT_EQ(ISHitPercont(100, 100, -90000, true), "95.00%(满)");
    EXPECT_EQ(ISCritPercent(100, 100, 0), "10.00%");
    EXPECT_EQ(ISCritPercent(0, 0, 0), "0.00%");
    Random::Source dice{1};
    for (int i = 0; i < 1000; i++)
        ASSERT_FALSE(ISHit(0, 0, 0, dice));
}

TEST(Formulas, NumbersChangeTheirUnitAboveIt) {
    EXPECT_EQ(ConvertNum(10000), "10000");
    EXPECT_EQ(ConvertNum(10001), "1.00万");
    EXPECT_EQ(ConvertNum(2.5e8f), "2.50亿");
    EXPECT_EQ(ConvertNum(3.26e20f), "3.3垓");
}

TEST_F(FightTest, ASkillRaisesTheBlowBeforeTheDefence) {
    Use("鬼雾水刃", 2);
    float mattack = player.attack2, hit = 0;
    UseSkill(*player.skill[0], player, monster, 0, mattack, hit);
    EXPECT_FLOAT_EQ(BaseDamage(mattack, monster.defence2) + hit, 2000);

    monster.maxHp2 = 2200.5f; // above the strongest blow, below the weakest critical one
    EXPECT_FALSE(Run(1).thiswin);
    player.speCrit = Always;
    int wins = 0;
    for (int i = 0; i < 1000; i++)
        wins += Run(1).thiswin;
    // A win takes a hit and a critical one, and 0.95 * 0.95 of 1000 is 902. The tolerance of 60 is
    // about six standard deviations.
    EXPECT_NEAR(wins, 902, 60);

    player.strongPoint = player.staminaPoint = player.healthPoint = player.bodyPoint = 1;
    for (const char* ofASect : {"飞雪龙闪", "圣火圣隐", "醉仙神剑", "摧心魔咒", "断浪龙印", "不败佛指"}) {
        Use(ofASect, 1);
        hit = 0;
        UseSkill(*player.skill[0], player, monster, 0, mattack, hit);
        EXPECT_GT(hit, 0) << ofASect << " would heal the monster";
    }
}

TEST_F(FightTest, ADefenceThatWasTakenNeverComesBack) {
    float mattack = 1, hit = 0;
    // The last, weaker use would give back a part of the defence if it were reckoned afresh from
    // the original 200.
    for (auto [name, level] : {std::pair{"摩诃无量", 150}, {"摩诃无量", 150}, {"乾坤一掷", 19}, {"摩诃无量", 50}}) {
        float before = monster.defence2;
        Use(name, level);
        UseSkill(*player.skill[0], player, monster, 0, mattack, hit);
        EXPECT_LE(monster.defence2, before) << name;
    }
    EXPECT_FLOAT_EQ(monster.defence2, -100);
}

TEST_F(FightTest, TellsABlowALineAndClosesWithTheReward) {
    player.speHitrate = 1e9f;
    Use("普通攻击", 0);
    FightLog fight;
    // Ten lines are the opening, five blows and four closing ones: without a miss, the role's
    // third blow is the fifth of the fight and ends it.
    do // one blow in twenty misses
        fight = Run();
    while (fight.log.size() != 10);
    ASSERT_TRUE(fight.thiswin);
    EXPECT_EQ(fight.log[0], "即将挑战 水鬼");
    EXPECT_EQ(fight.log[6], "云中剑客对着水鬼使出了一招普通攻击");
    EXPECT_EQ(fight.log[9], "你赢了这场战斗");
    ASSERT_EQ(fight.logvalue.size(), 5u);
    EXPECT_LE(fight.logvalue[4].life, 0);
    EXPECT_GT(fight.logvalue[3].life, 9000);
}

TEST_F(FightTest, AFightWithoutAnEndIsLost) {
    player.speHitrate = Never;
    player.speDodge = Never;
    FightLog fight = Run();
    EXPECT_FALSE(fight.thiswin);
    // One opening line, sixty blows and two closing lines. The role can't hit, and his 10000 life
    // outlast the monster's weak blows, so the rounds run out.
    ASSERT_EQ(fight.log.size(), 1u + 60 + 2);
    EXPECT_EQ(fight.log.back(), "水鬼");
    EXPECT_EQ(fight.log[1], "[1]你的攻击被怪物闪避了");
}

TEST_F(FightTest, TheImmortalBodyGivesBackAPartOfTheLife) {
    player.heart9.use = player.heart9.skill1.use = true;
    player.heart9.SetCurrentLevel(95);
    player.speNoDie = 100;
    EXPECT_THAT(TakeDeadlyBlow(), HasSubstr("不死之身"));
    EXPECT_FLOAT_EQ(player.hp, 6500);
}

TEST_F(FightTest, TheGreenFlameGivesBackTheDamageTaken) {
    player.heart6.use = player.heart6.skill2.use = true;
    player.speGreenFire = 100;
    EXPECT_THAT(TakeDeadlyBlow(), HasSubstr("复活青炎"));
    // The life given back is measured by the blow, not by maxHp2, so it ends far above 10000.
    EXPECT_GT(player.hp, 899000);
}
