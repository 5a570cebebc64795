/*
 * Puts the game's challenges to the test, from gathering jobs to the merit shop, by comparing
 * floors, goods, prices and messages with numbers worked out beforehand. Some tests call the rules
 * directly with a role and a time; others open a page, press its buttons and let frames pass,
 * since fights and sweeps run on from frame to frame. Both ways change the one role behind Role(),
 * so a test first sets the fields its result depends on and then reads them back through Role(),
 * Count() and Dialog(). Where Reload() comes before the last checks, the result must also have
 * been saved.
 */
#include "battle/StartBattle.h"
#include "challenges/DreamRealms.h"
#include "challenges/Gathering.h"
#include "challenges/NineGrid.h"
#include "challenges/Puzzle.h"
#include "challenges/SkyTower.h"
#include "challenges/Wishes.h"
#include "challenges/Xiangyang.h"
#include "engine/Strings.h"
#include "model/Batch.h"
#include "model/ItemNames.h"
#include "model/LoadConfig.h"
#include "tests/MainScene.h"
#include "tests/TheRole.h"
#include <gmock/gmock.h>

namespace {

using testing::ElementsAre;
using testing::HasSubstr;

// A fixed time, so that results don't depend on the day the tests run. The puzzle needs this
// weekday: it pays on Monday and refuses a day later.
const DateTime Monday(2026, 1, 5, 10);

// Allows a relative error of 0.05 percent, which absorbs float rounding: 2.5e13 may be off by
// 1.25e10. The margin shrinks with the expected value, so an expected 0 is met by exactly 0 alone.
MATCHER_P(About, expected, "") {
    return std::abs(arg - expected) <= std::abs(expected) * 5e-4;
}

// Gives its tests a named role of level 255 with an empty bag, so that Count() finds just what the
// test itself put in or won. Tests whose rules depend on the level set another one first.
class Challenges : public MainScene {
protected:
    Challenges() {
        NameRole("云中剑客");
        Role().level = 255;
        Role().bag.itemList.clear();
    }
    // Makes the role invincible until its values are next calculated.
    static void MakeInvincible() { Role().attack2 = Role().defence2 = Role().maxHp2 = 1e30f; }
    // The strength sits in a worn weapon, so it's still there after the role's values are
    // calculated again. Tests that play through pages or real battles use this in place of
    // MakeInvincible, whose values such a calculation would replace.
    static void MakeStrong() {
        auto weapon = Role().equipmentlist[Equipment::Weapon] = std::make_shared<Equipment>();
        weapon->id = "1";
        weapon->use = true;
        weapon->attack2 = weapon->defence2 = weapon->hitRate = 1e20f;
        Role().CalculateBaseAttribute();
    }
    void OpenList(const std::string& button) { OpenPage("Fight", button); }
    // Shows the city's panel directly and lets a frame pass before the house is pressed, and
    // another one before the caller looks for anything inside.
    void OpenHouse(const std::string& house) {
        OpenList("Button (6)");
        At("Fight/OutCity").Show();
        Frames(1);
        Press("Fight/OutCity/" + house);
        Frames(1);
    }
    // Opens the game's page directly, since the calendar keeps two of the games shut.
    Object& OpenGame(const std::string& page) {
        Press("DownFunction/Role");
        Press("UpFunction/FunctionBar_Role/Button (7)");
        At("Role/Activity/Node").Show();
        At("Role/Activity/Node/" + page).Show();
        Frames(1);
        return At("Role/Activity/Node/" + page);
    }
};

}

// ---- gathering

TEST_F(Challenges, OneJobOfHalfAnHourToADayRunsAtATime) {
    // Just under half an hour, just over a day and no time at all are refused. None of them may
    // leave a job behind, or the valid one below would be refused, too.
    for (double hours : {0.49, 24.1, 0.0})
        EXPECT_FALSE(gathering::CR2(Role(), "月牙湖", hours, Monday)) << hours;
    // An hour is a valid length, so it's the date that is refused here.
    EXPECT_FALSE(gathering::CR2(Role(), "月牙湖", 1, DateTime(2017, 12, 31)));
    EXPECT_TRUE(gathering::CR2(Role(), "月牙湖", 0.5, Monday));
    // Half an hour is 1800 seconds, and at exactly 1800 the first job still counts as running. One
    // second later another place can be worked, although nobody has collected the first job.
    EXPECT_FALSE(gathering::CR2(Role(), "云罗山脉", 24, Monday + 1800));
    EXPECT_TRUE(gathering::CR2(Role(), "云罗山脉", 24, Monday + 1801));
    EXPECT_TRUE(gathering::JobAt(Role(), "月牙湖")) << "it waits to be collected";
}

TEST_F(Challenges, AJobPaysTheTimeWorkedOnce) {
    // A draw takes five seconds. Three hours are 10,800 seconds and give 2160 draws; nine days are
    // cut to the five hours agreed, 18,000 seconds, and give 3600. Nine minutes pay nothing, but
    // still return a haul, an empty one.
    for (auto [after, draws] :
         {std::pair{9 * DateTime::Minute, 0}, {3 * DateTime::Hour, 2160}, {9 * DateTime::Day, 3600}}) {
        ASSERT_TRUE(gathering::CR2(Role(), "月牙湖", 5, Monday));
        auto haul = gathering::EndJob(Role(), "月牙湖", Monday + after);
        ASSERT_TRUE(haul);
        int things = 0;
        for (const Reward& reward : *haul)
            things += reward.count;
        EXPECT_EQ(things, draws);
        // The first call took the job away, so a second one finds nothing to pay. This also clears
        // the way for the next case, which starts at the same place.
        EXPECT_FALSE(gathering::EndJob(Role(), "月牙湖", Monday + after));
    }
    int things = 0;
    // A whole day is 86,400 seconds, hence 17,280 draws.
    for (const Reward& reward : gathering::Draw(DateTime::Day))
        things += reward.count;
    EXPECT_EQ(things, 17'280);
}

TEST_F(Challenges, LongJobsAreBroughtUpToTheirIceGalls) {
    Role().level = 300;
    // Columns are the seconds worked, the ice galls found and the bonus. A day with fewer than 3
    // galls gets 4 more, half a day with fewer than 2 gets 3, and a little over six hours with
    // none gets 2. At 21,000 seconds, still short of six hours, nothing is added.
    for (auto [seconds, found, bonus] : {std::array{86'400, 2, 4},
                                         {86'400, 3, 0},
                                         {43'200, 1, 3},
                                         {43'200, 2, 0},
                                         {21'660, 0, 2},
                                         {21'660, 1, 0},
                                         {21'000, 0, 0}}) {
        Role().bag.itemList.clear();
        ASSERT_TRUE(gathering::CStone(Role(), {{"极冰石胆", found}}, seconds));
        // The bonus also comes as 龙纹黑金, while 神器の碎片 follow the galls really found. A day with 2
        // galls ends with 6, 4 and 2.
        EXPECT_THAT((std::array{Count("极冰石胆"), Count("龙纹黑金"), Count("神器の碎片")}),
                    ElementsAre(found + bonus, bonus, found))
            << seconds;
    }
}

TEST_F(Challenges, TurquoiseIsUpgradedForAHiddenWeaponInUse) {
    auto weapon = Role().equipmentlist[Equipment::HiddenWeapon] = std::make_shared<Equipment>();
    // With the weapon worn but not in use, the 26 stones stay as they are.
    gathering::CStone(Role(), {{"绿松石", 26}}, 600);
    EXPECT_EQ(Count("绿松石"), 26);
    weapon->use = true;
    // Nothing new is found this time, so the upgrade must work on what the bag already holds. Of
    // 26 stones 18 become 2 better ones, nine apiece, and the 8 left are too few for a third.
    gathering::CStone(Role(), {}, 600);
    EXPECT_EQ(Count("绿松石"), 8);
    EXPECT_EQ(Count("空冥石"), 2);
}

TEST_F(Challenges, AFinishedJobWaitsThroughVisitsRestartsAndAFullBag) {
    // Eight hours that began a day ago are long over, so the job can be collected from the start.
    ASSERT_TRUE(gathering::CR2(Role(), "云罗山脉", 8, LoginRole::instance->nowtime - DateTime::Day));
    OpenList("Button (4)");
    OpenList("Button (4)");
    Reload();
    OpenList("Button (4)");
    // A limit this far below zero leaves no room whatever else adds to it. The old limit is kept
    // to be put back for the second try.
    float room = std::exchange(Role().log->maxItemBagCount, -100);
    Press("Fight/Collection/CopyItem0/Button");
    EXPECT_THAT(Dialog(), HasSubstr("背包已满"));
    Role().log->maxItemBagCount = room;
    // The card has to stay after the refusal, or the haul would be lost.
    ASSERT_TRUE(At("Fight/Collection/CopyItem0/Button").IsVisible());
    Press("Fight/Collection/CopyItem0/Button");
    // Eight hours are 28,800 seconds or 5760 draws, most of which bring plain stones.
    EXPECT_GT(Count("碎石头"), 5000);
    Reload();
    EXPECT_TRUE(Role().logcollection.empty());
}

TEST_F(Challenges, ACardAsksForTheHoursOfOneJob) {
    OpenList("Button (4)");
    // Both cards are answered with eight hours, but only the first gets its job, since one runs at
    // a time. The order matters for the checks below: the question last shown is that of
    // CopyItem0, the job that of CopyItem2.
    for (const char* card : {"CopyItem2", "CopyItem0"}) {
        Press(std::string("Fight/Collection/") + card);
        At("Fight/ClearUp/InputField").Get<InputField>()->Set("8");
        Press("Fight/ClearUp/Sure");
    }
    EXPECT_EQ(At("Fight/ClearUp/Text").Text(), "你要挖矿多久呢(小时)");
    // Pressing the card of the running job must neither end it nor start it anew.
    Press("Fight/Collection/CopyItem2");
    ASSERT_EQ(Role().logcollection.size(), 1U) << "only 提前收工 ends a job that runs";
    EXPECT_EQ(Role().logcollection[0].id, "月牙湖");
}

// ---- the sky tower

TEST(SkyTower, MonstersGrowWithTheFloor) {
    struct Case {
        std::int64_t floor;
        double life, attack, defence;
    };
    // Up to floor 350,000 attack is 50,000 times the floor and defence 243 times its square: floor
    // 1000 has 5e7 and 2.43e8. One floor further attack leaps from 1.75e10 to 2.31e11, so the rows
    // stand on both sides of that step.
    for (auto [floor, life, attack, defence] : {Case{0, 0, 0, 0},
                                                {1000, 2.5e13, 5e7, 2.43e8},
                                                {350'000, 1.841e18, 1.75e10, 2.9768e13},
                                                {350'001, 2.025e18, 2.31e11, 4.793e13},
                                                {1'000'000, 2.3115e20, 1.848e13, 7.8246e14},
                                                {100'000'001, 2.8448e28, 2.2759e19, 6.7660e20}}) {
        tower::NewMonster monster = tower::GetMonster(floor);
        EXPECT_THAT(monster.maxhp, About(life)) << floor;
        EXPECT_THAT(monster.attack, About(attack)) << floor;
        EXPECT_THAT(monster.defence, About(defence)) << floor;
    }
    // Life must not overflow to infinity even beyond the top floor, since no damage could bring
    // such a monster down.
    EXPECT_TRUE(std::isfinite(tower::GetMonster(tower::TopFloor + 500'001).maxhp));
}

TEST(SkyTower, CombatPowerNamesAFloor) {
    // The steps between floors are uneven, so the rows sample many ranges of power. The floor is
    // compared exactly, which leaves no room for rounding near a step.
    for (auto [power, floor] : {std::pair{3e8f, 0},
                                {3.1e8f, 200},
                                {1e9f, 800},
                                {1.1e9f, 900},
                                {3.1e9f, 1700},
                                {3.6e9f, 2000},
                                {5.1e9f, 3000},
                                {1e10f, 6600},
                                {1.1e10f, 7000},
                                {2.6e10f, 17'000},
                                {5.1e10f, 32'000},
                                {2e11f, 61'000},
                                {2.5e11f, 62'000}})
        EXPECT_EQ(tower::FloorByPower(power), floor) << power;
}

TEST_F(Challenges, AWinClimbsTheTowerAndASweepAThirdAsFar) {
    MakeInvincible();
    // Without skills the blow has to be logged as an ordinary attack.
    Role().skill = {};
    Role().SetSky3(1000);
    EXPECT_THAT(tower::StartFight(Role()).log[1], HasSubstr("普通攻击"));
    EXPECT_EQ(Role().Sky3(), 1021);
    Role().SetSky3(1000);
    EXPECT_TRUE(tower::QuickFight(Role()));
    EXPECT_EQ(Role().Sky3(), 1139);

    // The role still can't be killed but hardly scratches the monster, so the fight runs out after
    // 60 entries. A fight without a winner counts as lost, and neither it nor the refused sweep
    // moves the floor.
    Role().attack2 = 1;
    FightLog dull = tower::StartFight(Role());
    EXPECT_EQ(dull.logvalue.size(), 60U);
    EXPECT_FALSE(dull.thiswin || tower::QuickFight(Role()));
    EXPECT_EQ(Role().Sky3(), 1139);
}

TEST_F(Challenges, ThreeSkillsCountInTheTower) {
    MakeInvincible();
    Role().attack2 = 1000;
    Role().finalHit = 1;
    // The role attacks with 1000, so the blows are 12, 24.6, 156 and 132 times its attack.
    for (auto [name, blow] : {std::pair{"飞雪龙闪", 12e3}, {"越战越勇", 24.6e3}, {"天罚", 156e3}, {"真·天罚", 132e3}}) {
        Role().skill[0] = std::make_shared<Skill>();
        Role().skill[0]->nickName = name;
        // The monster has a million life, more than the hardest blow. The margin is a tenth of the
        // blow but at most 2460: a full tenth of 156,000 and of 132,000 would overlap, and the
        // last two skills could be mistaken for each other.
        EXPECT_NEAR(tower::NoShow(Role(), {.maxhp = 1e6, .nickName = "石狮"}).logvalue[0].damage, blow,
                    std::min(blow, 24.6e3) / 10)
            << name;
    }
}

TEST_F(Challenges, LeavingEndsASweepAndTheNextClimbIsWhole) {
    MakeStrong();
    OpenList("Button (6)");
    Press("Fight/OutField/AutoQuick");
    Answer();
    Frames(15);
    // This is pressed while the sweep still runs, and the page is left right after it. The 60
    // frames that follow must add no floor.
    Press("Fight/OutField/Challenge");
    Press("DownFunction/Role");
    Frames(60);
    // Five sweeps of 7 floors each, counted from floor 1.
    EXPECT_EQ(Role().Sky3(), 1 + 5 * 7);
    EXPECT_EQ(Role().skycount, 9);

    OpenList("Button (6)");
    Press("Fight/OutField/Challenge");
    // A won fight climbs 21 floors, three times a sweep's 7, and the first is settled as soon as
    // the button is pressed.
    EXPECT_EQ(Role().Sky3(), 36 + 21);
    Frames(40);
    EXPECT_EQ(Role().Sky3(), 36 + 2 * 21) << "it goes on by itself";
    OpenList("Button");
    Frames(60);
    Reload();
    EXPECT_EQ(Role().Sky3(), 36 + 2 * 21);
    // Two fights followed each other, yet the count fell by just one, from 9 to 8: it's the climb
    // that is charged and not its fights.
    EXPECT_EQ(Role().skycount, 8);
}

TEST_F(Challenges, TheTopOfTheTowerEndsTheDay) {
    Role().SetSky3(tower::TopFloor);
    // The first try at the top congratulates and uses up the day's tries, which is why the second
    // gets another message.
    EXPECT_FALSE(tower::NormalFight(Role()));
    EXPECT_EQ(Dialog(), "恭喜你！通天塔已经通关");
    EXPECT_FALSE(tower::NormalFight(Role()));
    EXPECT_THAT(Dialog(), HasSubstr("次数已经用完"));
}

TEST_F(Challenges, PowderIsSpentOnlyForSpeed) {
    Put(SpeedPowder, 10);
    OpenList("Button (6)");
    // Stands for a panel that forbids speed. While it's on the page the button must not take any
    // powder.
    struct Refusing : Panel {
        bool AllowsSpeed() override { return false; }
    };
    Component& refusing = At("Fight").Add<Refusing>();
    Press("Fight/OutField/BGClick/Return");
    EXPECT_EQ(Count(SpeedPowder), 10);
    At("Fight").Remove(refusing);
    Frames(1);
    Press("Fight/OutField/BGClick/Return");
    // The second press comes while the speed is already on and costs nothing more: 9 powders are
    // left, not 8.
    Press("Fight/OutField/BGClick/Return");
    EXPECT_EQ(Count(SpeedPowder), 9);
    EXPECT_EQ(Clock::Scale(), 10);
    // The scale is held by the clock and not by the test's role, so it's put back by hand.
    Clock::SetScale(1);
}

// ---- the dream realms

TEST(DreamRealms, MonstersComeFromTheTableAndThenFromTheFloor) {
    const dreams::Realm& realm = dreams::Realms[0];
    auto attack = [&](int floor) { return dreams::GetMonster(floor, realm).attack2; };
    EXPECT_THAT(dreams::GetMonster(3, realm).nickName, HasSubstr("萌新"));
    EXPECT_EQ(dreams::GetMonster(99, realm).nickName, "微光·纸甲兵");
    EXPECT_THAT(attack(0), About(6e11 * 1.5 * 0.1 * 1.61));
    // Floors 999 and 1000 are equally strong, and the growth beyond is measured from there: a
    // hundred floors later attack is four times as high.
    EXPECT_EQ(attack(999), attack(1000));
    EXPECT_THAT(attack(1100), About(4 * attack(1000)));
    // The factor drops from 1.61 to 0.23 at floor 30,000, so the monster there has only a seventh
    // of the attack of the one before.
    EXPECT_THAT(attack(30'000), About(attack(29'999) * 0.23 / 1.61));
    EXPECT_THAT(attack(100'000), About(4.346e17));
    EXPECT_THAT(dreams::GetMonster(100'000, realm).maxHp2, About(5.312e21));
    // The factor doesn't simply rise: it reaches 1.5 at floor 500,000, falls back to 1 on the next
    // and is 738 by floor 1,000,001.
    for (auto [floor, factor] :
         {std::pair{200'000, 1.0}, {200'001, 1.2}, {500'000, 1.5}, {500'001, 1}, {1'000'001, 738}, {5'000'000, 1.16e7}})
        EXPECT_NEAR(dreams::NewMethod6(floor), factor, factor * 0.005) << floor;
}

TEST_F(Challenges, ADreamWinStepsUpAndFeeds) {
    const dreams::Realm& realm = dreams::Realms[0];
    // The step grows with the floor, and the food is twice the step: from 1 to 6 is 5 floors and
    // 10 dishes, from 10,001 to 10,502 is 501 floors and 1002 dishes.
    for (auto [from, to, food] :
         {std::array{1, 6, 10}, {1001, 1101, 200}, {10'001, 10'502, 1002}, {500'001, 505'002, 10'002}}) {
        // Repeated for each case, since a win may raise the level and so have the role's values
        // calculated again.
        MakeInvincible();
        Role().bag.itemList.clear();
        Role().SetGold(0);
        Role().log->curzbHJ = from;
        double gold = 5.6e10 * Role().speGold;
        ASSERT_TRUE(dreams::InitFight(Role(), realm)->thiswin);
        EXPECT_EQ(Role().log->curzbHJ, to);
        // The current floor is the next to be fought, so the best one lies one below it.
        EXPECT_EQ(Role().log->maxzbHJ, to - 1);
        EXPECT_EQ(Count("青椒肉丝"), food);
        EXPECT_THAT(Role().Gold(), About(gold));
    }
}

TEST_F(Challenges, ADreamFightEndsWithItsRoundsOrIsRefusedForFood) {
    MakeInvincible();
    // With no attack and no way to die the role can neither win nor lose, and only the limit of
    // rounds ends the fight.
    Role().attack2 = 0;
    Role().mo->HJRound = 150;
    Role().level = 400;
    Put("青椒肉丝", 9'900'001);
    auto dull = dreams::InitFight(Role(), dreams::Realms[0]);
    // HJRound's 150 and 50 more.
    EXPECT_EQ(dull->logvalue.size(), 200U);
    EXPECT_THAT(dull->log.back(), HasSubstr("太无聊"));
    EXPECT_EQ(Role().log->curzbHJ, 1);
    // The same store of food that was accepted at level 400 is too much at 401, until Armb reaches
    // 5001.
    Role().level = 401;
    EXPECT_FALSE(dreams::InitFight(Role(), dreams::Realms[0]));
    Role().mo->Armb = 5001;
    EXPECT_TRUE(dreams::InitFight(Role(), dreams::Realms[0]));
}

TEST_F(Challenges, OneKeySweepsAllFiveRealmsOnce) {
    for (const dreams::Realm& realm : dreams::Realms) {
        (*Role().log).*realm.best = 250;
        (*Role().log).*realm.current = 0;
    }
    // Each call takes five off the count, one for each realm. The second one brings no goods,
    // since the realms already stand past their best floor.
    for (int left : {65, 60}) {
        dreams::SweepAll(Role());
        EXPECT_EQ(Role().mo->HJcount, left);
        // Sums over 250 floors: 1250 is 5 a floor, 1750 is 7, 750 is 3 and 7500 is 30. The last
        // prize comes once a realm, hence 5.
        for (auto [name, count] : {std::pair{"玄星石", 1250},
                                   {"极冰石胆", 250},
                                   {"10000元宝", 1750},
                                   {"蛋炒饭", 750},
                                   {"vip积分卡", 7500},
                                   {"龙珠盲盒", 5}})
            EXPECT_EQ(Count(name), count) << name;
    }
    for (const dreams::Realm& realm : dreams::Realms)
        EXPECT_EQ(dreams::CurrentFloor(Role(), realm), 251);
}

TEST_F(Challenges, ADreamFightWaitsForRoomForItsFood) {
    MakeInvincible();
    Role().log->maxItemBagCount = -5;
    EXPECT_FALSE(dreams::InitFight(Role(), dreams::Realms[0]));
    EXPECT_THAT(Dialog(), HasSubstr("背包空间不足"));
    // One place more decides it: a limit of -5 refuses the fight and -4 admits it.
    Role().log->maxItemBagCount++;
    Role().level = 54; // the win brings a level, whose gifts need room, too
    EXPECT_TRUE(dreams::InitFight(Role(), dreams::Realms[0]));
    EXPECT_EQ(Count("青椒肉丝"), 10);
}

TEST_F(Challenges, ADreamSweepWaitsForRoom) {
    Role().log->maxzbHJ = 250;
    Role().log->curzbHJ = 0;
    float room = std::exchange(Role().log->maxItemBagCount, -100);
    dreams::SweepAll(Role());
    EXPECT_THAT(Dialog(), HasSubstr("背包空间不足"));
    Role().log->maxItemBagCount = room;
    // The refused sweep must not have moved the floor, or there would be nothing left to sweep.
    // All 1250 stones come from this realm, 5 for each of its 250 floors.
    dreams::SweepAll(Role());
    EXPECT_THAT(Dialog(), HasSubstr("扫荡完毕"));
    EXPECT_EQ(Count("玄星石"), 1250);
}

TEST_F(Challenges, LowSweepsBringABallEveryHundredFloors) {
    // The digits give the order of the balls, read in a circle from the second: 1, 5, 2, 4 and
    // then 3. Six sweeps of 99 floors make 594, so the first brings nothing and the other five
    // each pass a hundred.
    Role().log->hjSize5 = 31524;
    for (const char* ball : {"", "一星龙珠", "五星龙珠", "二星龙珠", "四星龙珠", "三星龙珠"})
        EXPECT_EQ(dreams::GetLZ(99, Role(), 100), ball);
}

TEST_F(Challenges, DreamFightsFollowEachOtherUntilTheViewCloses) {
    Role().level = 290;
    MakeStrong();
    OpenHouse("DreamLand");
    const std::string house = "Fight/CityPanel/DreamLand/";
    Press(house + "Gold");
    Press(house + "DreamGold/Key");
    // The second press must not upset the fights that the first one began.
    Press(house + "DreamGold/Key");
    Frames(120);
    // Two wins of 5 floors lead from 1 to 11. After the log is closed, 200 more frames must not
    // add a third.
    EXPECT_EQ(Role().log->curgoldHJ, 11);
    EXPECT_EQ(At("PetLog/MapProgress/Text").Text(), "1/1");
    Press("PetLog/Return");
    Frames(200);
    EXPECT_EQ(At(house + "DreamGold/MapLv").Text(), "金币幻境第11层");
    Reload();
    EXPECT_EQ(Role().log->maxgoldHJ, 10);
}

// ---- the dragon

TEST_F(Challenges, TenWishesForFourSetsGrantFour) {
    Role().level = 650;
    for (const char* ball : dragon::Balls)
        Put(ball, 4);
    dragon::MakeWishes(Role(), dragon::Wishes[2]);
    // Ten wishes are asked for but four sets of balls are there, so the wish is granted four times
    // at 50 scrolls each. The message about the missing balls comes only after those.
    EXPECT_EQ(Count("心法直升卷"), 200);
    EXPECT_TRUE(Role().bag.FindItem("心法直升卷")->lockItem);
    EXPECT_EQ(Role().log->lzxy, 4);
    EXPECT_EQ(Count("七星龙珠"), 0);
    EXPECT_THAT(Dialog(), HasSubstr("背包里没有足够的龙珠"));
}

TEST_F(Challenges, ASingleWishIsToldWhereItsBallsDontCoverIt) {
    for (const char* ball : dragon::Balls)
        Put(ball, 1);
    dragon::MakeWishes(Role(), dragon::Wishes[5]);
    // The whole text is compared, so nothing about missing balls may be added to a wish that was
    // granted.
    EXPECT_EQ(Dialog(), "许愿成功\n皇级宝石精华*7");
}

TEST_F(Challenges, AWishThatCantBeGrantedKeepsItsBalls) {
    for (const char* ball : dragon::Balls)
        Put(ball, 2);
    Put("青椒肉丝", 1);
    // The stack is as large as it may get, so the wish for more of this dish can't be delivered
    // and both sets of balls must stay.
    Role().bag.FindItem("青椒肉丝")->SetCount(Knapsack::LargestStack);
    EXPECT_FALSE(dragon::NewMethod2(Role(), dragon::Wishes[4]));
    EXPECT_EQ(dragon::CompleteSets(Role()), 2);

    Role().SetGold(0);
    Role().speGold = 3;
    EXPECT_TRUE(dragon::NewMethod2(Role(), dragon::Wishes[1]));
    EXPECT_THAT(Role().Gold(), About(7e14));
    EXPECT_TRUE(dragon::NewMethod2(Role(), dragon::Wishes[6]));
    EXPECT_EQ(Role().eCount, 1);
}

TEST_F(Challenges, WishesEndWhereTheyWouldBringNothing) {
    for (const char* ball : dragon::Balls)
        Put(ball, 100);
    Role().rb = Rebirth::Ten;
    Role().Cmax();
    Role().level = 701;
    dragon::MakeWishes(Role(), dragon::Wishes[6]);
    // Eight of the ten wishes are granted. The ninth would bring nothing, so it takes no balls.
    EXPECT_EQ(dragon::CompleteSets(Role()), 92);
    EXPECT_THAT(Dialog(), HasSubstr("精力上限已经到顶"));

    // Fills the experience to the brim, so that the next wish is refused at once and the 92 sets
    // stay.
    Role().AddExp(1e30, 0);
    dragon::MakeWishes(Role(), dragon::Wishes[0]);
    EXPECT_EQ(dragon::CompleteSets(Role()), 92);
    EXPECT_THAT(Dialog(), HasSubstr("经验已经存满"));
}

// ---- the nine cells

TEST_F(Challenges, TheEleventhResetEndsTheDaysPlays) {
    NineGrid grid;
    Role().SetyB(1'000'000);
    // Ten resets cost 350,000 together. The eleventh is refused without a charge and leaves the
    // prizes alone, but it also ends the day's plays.
    for (int i = 0; i < 10; i++)
        grid.ResetGame(Role());
    EXPECT_EQ(Role().yB(), 650'000);
    auto prizes = Role().activity.ninereward;
    grid.ResetGame(Role());
    EXPECT_THAT(Dialog(), HasSubstr("明天再来吧02"));
    EXPECT_FALSE(grid.LuckNine(Role()));
    EXPECT_THAT(Dialog(), HasSubstr("明天再来吧01"));
    EXPECT_EQ(Role().yB(), 650'000);
    EXPECT_EQ(Role().activity.ninereward, prizes);
}

TEST_F(Challenges, EachPlayIsChargedAndSavedWithItsPrizes) {
    NineGrid grid;
    // Enough for a hundred plays at 30,000. The game stops as soon as the cells are cleared, so
    // part of it normally remains.
    Role().SetyB(30'000 * 100);
    Role().activity.ninereward = {"面包", "汉堡", "炒面", "煎饼", "烧鸡", "牛排", "蛋炒饭", "咖喱饭", "龙鳞"};
    grid.Luck100(Role());
    ASSERT_TRUE(grid.IsCleared());
    EXPECT_FALSE(grid.LuckNine(Role()));
    Reload();
    // The plays are worked out from the money left. With 1,800,000 left there were 40: one bread
    // won and 39 as consolation make 40, and the front count is 9 + 39 = 48.
    double plays = 100 - Role().yB() / 30'000;
    EXPECT_EQ(Count("面包"), plays) << "the first prize, and a consolation for each play but the last";
    EXPECT_EQ(Count("汉堡") + Count("龙鳞"), 2);
    EXPECT_EQ(Role().activity.ninefrontCount, 9 + plays - 1);
    EXPECT_THAT(OpenGame("Panle_10").At("NineFrontReward/Text9").Text(), HasSubstr("龙鳞"));
}

TEST_F(Challenges, EveryPrizeAndWareIsInTheCatalogue) {
    std::set<std::string> names;
    for (int i = 0; i < 200; i++) {
        // Prizes are drawn only for an empty list, so it's emptied to get a new draw. Two hundred
        // draws are needed because a single one shows just a few of the possible names.
        Role().activity.ninereward.clear();
        ScopedSwitch unsaved(World::save, false);
        NineGrid::Init(Role());
        names.insert(Role().activity.ninereward.begin(), Role().activity.ninereward.end());
        // The wares depend on this stage, so the loop goes through 0 to 6 again and again.
        Role().mo->jinmai = i % 7;
        for (const auto& ware : xiangyang::Wares(Role()))
            names.insert(ware.name);
    }
    for (const std::string& name : names)
        EXPECT_TRUE(GetItem(name, ByName)) << name;
}

// ---- the puzzle

TEST_F(Challenges, ATapWhitensItsLinesUpToTheFirstWhitePiece) {
    Puzzle puzzle;
    std::ranges::fill(puzzle.board.list, 0);
    // The board has 15 lines of 15 pieces, and 0 is black. This one white piece leaves 224 black
    // ones.
    puzzle.board.list[3 * Puzzle::Side + 7] = 1;
    puzzle.Tap(Role(), {7, 7}, Monday);
    // The tap whitens the full line of 15. Across it, the stretch from 4 to 14 has 11 pieces, 10
    // without the shared one, and ends before the white piece at 3. The piece at 2, beyond it,
    // stays black.
    EXPECT_EQ(puzzle.BlackPieces(), 224 - 15 - 10);
    EXPECT_TRUE(puzzle.IsBlack({2, 7}));
    puzzle.Tap(Role(), {7, 7}, Monday);
    // A tap on a piece that is white already costs no step.
    EXPECT_EQ(puzzle.alreadyStep, 1);
    // With 30 steps used, a tap changes nothing until more are bought.
    puzzle.alreadyStep = 30;
    puzzle.Tap(Role(), {0, 0}, Monday);
    EXPECT_TRUE(puzzle.IsBlack({0, 0}));

    Role().SetyB(400'000);
    for (int i = 0; i < 40; i++)
        puzzle.BuyStep(Role(), Monday);
    EXPECT_EQ(Role().yB(), 80'000);
}

TEST_F(Challenges, ThreeRewardsADayAndNoChargeWithoutOne) {
    Puzzle puzzle;
    Role().SetyB(1'000'000);
    // Entries of another day. If they counted today, only one of the three rewards would be left.
    Role().chesslog = {51, 52};
    puzzle.Finish(Role(), Monday + DateTime::Day);
    EXPECT_THAT(Dialog(), HasSubstr("不在活动时间内"));
    float room = std::exchange(Role().log->maxItemBagCount, -100);
    puzzle.Finish(Role(), Monday);
    EXPECT_THAT(Dialog(), HasSubstr("背包已满"));
    // Leaves a single black piece, so the next tap solves the board while the bag is still full.
    // The reward has to wait, and it's paid once there is room.
    puzzle.board.list[0] = 0;
    puzzle.Tap(Role(), {0, 0}, Monday);
    puzzle.GetReward(Role(), Monday);
    EXPECT_THAT(Role().chesslog, ElementsAre(51, 52)) << "no reward is used up without its goods";
    Role().log->maxItemBagCount = room;
    puzzle.Tap(Role(), {0, 0}, Monday);
    EXPECT_EQ(Count("青椒肉丝"), 3);
    // The solved board was paid by the tap before, so this must bring nothing: there are still 3
    // dishes at the end.
    puzzle.GetReward(Role(), Monday);
    for (int i = 0; i < 2; i++)
        puzzle.Finish(Role(), Monday);
    puzzle.BuyStep(Role(), Monday);
    Reload();
    // The old entries are gone and three new ones stand in their place: one for the solved board
    // and two for the boards finished for money.
    EXPECT_THAT(Role().chesslog, ElementsAre(11, 12, 13));
    EXPECT_THAT((std::array{Role().yB(), Count("鱼香肉丝"), Count("青椒肉丝"), Count("BOSS刷新卡")}),
                ElementsAre(750'000, 6, 3, 2));
}

// ---- Xiangyang

TEST_F(Challenges, FoodBecomesKillsAndMerit) {
    for (auto [food, count] : {std::pair{"面包", 1000}, {"牛排", 100'000}, {"粽子", 5}, {"汉堡", 5}})
        Put(food, count);
    // A locked dish is never eaten, although it's on the list of foods to use.
    Role().bag.FindItem("汉堡")->lockItem = true;
    Role().SetKillcount(0);
    Role().SetGold(0);
    Role().SetExp(0);
    Role().mo->maxExp = 1e9F; // room for all the experience
    xiangyang::Sweep(Role(), *xiangyang::Battlefields().front(), {"粽子", "汉堡", "炒面", "面包", "牛排"}, 1e9);
    // The bread goes first and steaks make up the rest. Each kill then brings 70 merit, 420 gold
    // and 5400 experience before the role's own factors: 16,665,840 times 70 is 1.16661e9.
    EXPECT_THAT((std::array{Count("面包"), Count("牛排"), Count("粽子"), Count("汉堡"), Role().Killcount()}),
                ElementsAre(0, 100'000 - 17'329, 5, 5, 16'665'840));
    EXPECT_THAT(Role().activity.FFF(), About(1.16661e9));
    EXPECT_THAT(Role().Gold() / Role().speGold, About(6.99965e9));
    EXPECT_THAT(Role().Exp() / Role().speExp, About(8.99955e10));
    // Energy per kill stays at 25 up to a battle cry of 52 and doubles at 53.
    for (auto [cry, energy] : {std::pair{35, 25}, {52, 25}, {53, 50}}) {
        Role().speBattleCry = cry;
        EXPECT_EQ(xiangyang::EnergyPerKill(Role()), energy);
    }
}

TEST_F(Challenges, ABattlefieldIsSweptOnceItWasBeaten) {
    EXPECT_FALSE(xiangyang::SweepTarget(Role()));
    xiangyang::ListAsBosses();
    MakeStrong();
    auto field = xiangyang::Battlefields().front();
    ASSERT_TRUE(StartBattle::instance->EnterFight(field));
    Frames(900);
    ASSERT_EQ(xiangyang::SweepTarget(Role()), field);

    // The battle's loot is thrown away so that the page lists just two foods. They are put in this
    // order because the steaks have to be the second toggle.
    Role().bag.itemList.clear();
    Put("面包", 10);
    Put("牛排", 100'000);
    Object& page = OpenGame("Panle_12");
    page.At("MoppingUp").Get<Button>()->Press();
    Answer();
    page.At("Dialog/Foodlist").Child(1).Get<Toggle>()->Set(true);
    // Text that reads as "not a number" must not upset the sweep, which still ends at a limit:
    // 82,639 steaks remain, and the bread that wasn't ticked is untouched.
    page.At("Dialog/InputField").Get<InputField>()->Set("nan");
    page.At("Dialog/StartMoppingup").Get<Button>()->Press();
    Answer();
    EXPECT_EQ(Count("面包"), 10);
    EXPECT_EQ(Count("牛排"), 100'000 - 17'361);
}

TEST_F(Challenges, TheWayFromTheImmortalRealmToTheBattlefieldsIsNamed) {
    // Puts the role in the immortal realm, from which the battlefields can't be entered.
    Role().mo->soarState = 1;
    OpenGame("Panle_12").At("EnterFight").Get<Button>()->Press();
    Frames(1);
    EXPECT_THAT(At("Fight/BigLog/Viewport/Content").Text(), HasSubstr("点日志旁的“凡”回去"));
    Press("Fight/BigLog/Soar/SoarOut");
    auto slots = At("Fight/BOSS").Children();
    // Not every slot has a label, so it's looked for before its text is read.
    auto isField = [](Object* slot) { return slot->Find("Text") && Contains(slot->At("Text").Text(), "雪原战场"); };
    EXPECT_TRUE(std::ranges::any_of(slots, isField));
}

TEST_F(Challenges, TheMeritShopAsksForMoreThanItsPrice) {
    // Stage 1 comes last on purpose of the order: the role keeps it, and the wares picked by
    // position below are those of that stage.
    for (auto [stage, wares] : {std::pair{0, 10U}, {6, 7U}, {1, 8U}}) {
        Role().mo->jinmai = stage;
        EXPECT_EQ(xiangyang::Wares(Role()).size(), wares);
    }
    xiangyang::Ware essence = xiangyang::Wares(Role())[1], herb = xiangyang::Wares(Role())[5];
    // Exactly the price isn't enough, the merit has to exceed it.
    Role().activity.SetFFF(5.2e7f);
    EXPECT_FALSE(xiangyang::NewMethod(Role(), essence));
    Role().activity.SetFFF(1e11f);
    EXPECT_TRUE(xiangyang::NewMethod(Role(), essence));
    EXPECT_FLOAT_EQ(Role().activity.FFF(), 1e11f - 5.2e7f);
    // A purchase raises the price by three tenths, from 5.2e7 to 6.76e7.
    EXPECT_EQ(xiangyang::Wares(Role())[1].price, 6.76e7);

    Role().mo->lv1 = 1;
    EXPECT_TRUE(xiangyang::NewMethod(Role(), herb));
    EXPECT_FALSE(xiangyang::NewMethod(Role(), herb));
    EXPECT_EQ(Count("落葵"), 49);
    EXPECT_TRUE(Role().bag.FindItem("落葵")->lockItem);

    Role().SetStrongOrigin(150);
    // 150 eaten and 9 in the bag leave room for one more up to 160. The next one is refused and
    // takes no merit.
    Role().bag.FindItem(essence.name)->SetCount(9);
    EXPECT_TRUE(xiangyang::NewMethod(Role(), essence));
    float merit = Role().activity.FFF();
    EXPECT_FALSE(xiangyang::NewMethod(Role(), essence)) << "160 are eaten at most";
    xiangyang::Ware ball = xiangyang::Wares(Role()).back();
    Put(ball.name, 1);
    // A full stack can't take another ball, so this purchase must be refused without a charge as
    // well.
    Role().bag.FindItem(ball.name)->SetCount(Knapsack::LargestStack);
    EXPECT_FALSE(xiangyang::NewMethod(Role(), ball));
    EXPECT_EQ(Role().activity.FFF(), merit);
}
