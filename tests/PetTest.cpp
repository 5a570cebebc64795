/*
 * Checks the pets' rules with worked numbers: drawing them, raising their levels, refining,
 * feeding the commander and the bonus that results. Some tests call the rule functions directly,
 * others press through the pet pages and answer their questions. Food, copies and levels live in
 * one kennel that summoning fills and that levelling and refining draw on, so tests set it by hand
 * before acting. The fixture empties the bag, because feeding takes from it and a leftover item
 * would change the sums.
 */
#include "model/Gems.h"
#include "model/LoadConfig.h"
#include "model/PetBonus.h"
#include "pets/Commander.h"
#include "pets/PetLevels.h"
#include "pets/PetNames.h"
#include "pets/Refining.h"
#include "pets/Summoning.h"
#include "tests/MainScene.h"
#include <gmock/gmock.h>

namespace {

using testing::HasSubstr;

class Pets : public MainScene {
protected:
    Pets() {
        NameRole("云中剑客");
        role.level = 399;
        role.bag.itemList.clear();
    }
    void OpenPage(const std::string& tab) {
        Press("DownFunction/Other");
        Press("UpFunction/FunctionBar_Other/Pet");
        Press("Other/Pet/Bar/" + tab);
    }
    // Looks the item up again after adding it, so the reference is to the bag's own entry, and
    // locking it or changing its count affects the next meal.
    Item& Put(const std::string& name, int count) {
        role.bag.AddItem(GetItem(name, ByName).get(), true, count, 0);
        return *role.bag.FindItem(name);
    }

    // These are bound after MainScene is built and before the constructor's body runs, each from
    // the one above, so their order counts. After a Restart the test reads Player::current
    // instead.
    Player& role = *Player::current;
    MMOrpg& pets = *role.mo;
    Kennel1& kennel = pets.kenl;
    const std::string firstPet = "Other/Pet/PetCall/Scroll View/Viewport/Content/One (72)/";
};

}

TEST(PetTable, KnowsOnlyTheFoodAndItsSeventyTwo) {
    // The pairs sit on the borders, such as 12 and 13 or 50 and 51. The food, number 0, counts as
    // one star, while -1 and 73 lie outside the table and give 0.
    for (auto [pet, star] : {std::pair{-1, 0}, {0, 1}, {12, 1}, {13, 2}, {50, 5}, {51, 6}, {68, 8}, {72, 9}, {73, 0}})
        EXPECT_EQ(GetStarNo(pet), star) << pet;
    EXPECT_EQ(GetStarAtt(0) + GetStarAtt(73), 0);
    EXPECT_EQ(GetQuanlityColor(-1) + GetStar(73) + GetPetLevel({}, 0), "");
    EXPECT_EQ(GetQuanlityColor(72), "<color=#ff0000>魇祷</color>");
}

TEST_F(Pets, TheNumberOfADrawDecidesItsStar) {
    using ByStar = std::array<int, 10>; // the food first
    role.AddLingShi(200'000);
    // The totals run on from row to row: after 1000 and then 100 draws, 990 + 107 + 3 makes 1100.
    // Draws are numbered from 1 and the outcome depends on the number alone, so these figures are
    // exact.
    for (auto [draws, all] : {std::pair{1000, ByStar{900, 100}},
                              {100, {990, 107, 3}},
                              {8900, {9000, 700, 244, 56}},
                              {190'000, {179'665, 13'222, 4288, 1405, 674, 388, 199, 98, 44, 17}}}) {
        ASSERT_TRUE(Summon(role, draws));
        ByStar owned{kennel.gl};
        for (int pet = 1; pet <= LastPet; pet++)
            owned[GetStarNo(pet)] += kennel.Copies(pet) + 1;
        EXPECT_EQ(owned, all) << draws;
    }
    EXPECT_FALSE(Summon(role, 10));
    EXPECT_EQ(Dialog(), "灵石不足，无法召唤宠物");
    // The number of the next draw, after 200,000 paid ones. The refused call moved neither this
    // nor kc, which counts the four that succeeded.
    EXPECT_EQ(pets.petinfo.kennel, 200'001);
    EXPECT_EQ(pets.petinfo.kc, 4);
}

TEST_F(Pets, AMassSummonIsSavedAsItGoesAndEndsWithThePage) {
    role.AddLingShi(200'001);
    OpenPage("Button (1)");
    Press("Other/Pet/PetCall/Cost/Thousand");
    Answer();
    Frames(60); // three batches
    Press("DownFunction/Role");
    Frames(60);
    EXPECT_TRUE(World::save);
    // The test never saves by itself, so what survives the restart was saved by the summoning.
    // Three batches of 10,000 are gone and the 60 frames after leaving the page added none.
    Restart();
    EXPECT_EQ(Player::current->LingShi(), 170'001);
    EXPECT_EQ(Player::current->mo->petinfo.kennel, 30'001);
}

TEST_F(Pets, AMassSummonStopsAtTheFirstBatchThatCannotBePaid) {
    role.AddLingShi(200'000);
    OpenPage("Button (1)");
    Press("Other/Pet/PetCall/Cost/Thousand");
    Answer();
    // Leaves 5,000, less than one batch costs. The money added later must not revive the run, so
    // kc stays 0.
    role.AddLingShi(-195'000);
    Frames(30);
    role.AddLingShi(50'000);
    Frames(60);
    EXPECT_EQ(pets.petinfo.kc, 0);
}

TEST_F(Pets, TheQuickLevelUpLeavesAStockOfFoodUntilFullPetsCount) {
    struct Case {
        int draws, gl, sgl, levels, left;
        bool starved;
    };
    // A level costs 10 food and is allowed while at least 1000 is in stock: 1500 pays for 51
    // levels and ends at 990, and 999 pays for none, whatever sgl holds. With 27,000 draws the
    // reserve is lifted and 30 food buys 3 levels. In the last row the pet is full at 100, so it
    // does not count as starved.
    for (auto [draws, gl, sgl, levels, left, starved] : {Case{100, 1500, 0, 51, 990, true},
                                                         {100, 999, 5000, 0, 999, true},
                                                         {27'000, 30, 5000, 3, 0, false},
                                                         {100, 1990, 0, 100, 990, false}}) {
        kennel = {};
        kennel.Copies(1) = 600;
        kennel.gl = gl;
        kennel.sgl = sgl;
        pets.petinfo.kennel = draws;
        EXPECT_EQ(RaiseQuickly(pets, 1).lowOnFood, starved) << gl;
        EXPECT_EQ(kennel.Level(1), levels) << gl;
        EXPECT_EQ(kennel.gl, left) << gl;
    }
}

TEST_F(Pets, ASecondPressOffersMoreOnlyWhenItsOwnLevelCameAndLevelsCountAtOnce) {
    kennel.Copies(1) = 9;
    kennel.Copies(72) = 500;
    kennel.gl = 5000;
    OpenPage("Button (1)");
    Press(firstPet + "Up");
    Press(firstPet + "Up");
    // The first press used 5 of the 9 copies and 10 food. The second falls short, so it reports
    // what is missing and offers no quick levelling.
    EXPECT_THAT(Dialog(), HasSubstr("4/5，狗粮4990/10"));

    float before = role.attack2;
    kennel.Copies(1) = 25;
    Press(firstPet + "Up");
    EXPECT_EQ(Dialog(), "是否快速升级当前宠物");
    Answer();
    EXPECT_EQ(kennel.Level(1), 5);
    Answer();
    EXPECT_EQ(kennel.Level(72), 100);
    // UpdatePetAtt is not called here, so the levelling itself must have refreshed the role's
    // attack.
    EXPECT_NEAR(role.attack2 / before, 1.018, 0.001);
}

TEST_F(Pets, TheBonusFollowsLevelsCommanderAndAssistSlots) {
    kennel.Level(1) = 10;
    kennel.curP = 72;
    role.xo->petHelp[0] = role.xo->petHelp[1] = 2;
    // Levels written straight into the kennel do not reach the bonus until this runs, so it is
    // repeated after the next change.
    UpdatePetAtt(role);
    EXPECT_NEAR(pets.petinfo.att, 0.001044, 1e-9);

    role.xo->petHelp = {};
    kennel.pl.fill(100);
    UpdatePetAtt(role);
    OpenPage("Button");
    std::string page = At("Other/Pet/PetPeiYang/ATT3").Text();
    EXPECT_THAT(page, HasSubstr("攻击<color=gold>+440.75"));
    EXPECT_THAT(page, HasSubstr("生命<color=gold>+440.55"));
}

TEST(Commander, RisesOneLevelAtATimeAndOnlyAboveWhatItTakes) {
    struct Case {
        int level;
        float exp;
        int then;
        float left;
    };
    for (auto [level, exp, then, left] :
         {Case{1, 5e9F, 1, 5e9F}, {1, 6e9F, 2, 1e9F}, {1, 4e10F, 2, 3.5e10F}, {300, 6e11F, 301, 1e11F}}) {
        PetInfo commander;
        commander.petLV = level;
        commander.petExp = exp;
        LevelUP(commander);
        EXPECT_EQ(commander.petLV, then);
        EXPECT_FLOAT_EQ(commander.petExp, left);
    }
}

TEST_F(Pets, FeedingLeavesWhatIsLocked) {
    Put("五级原石", 250'000);
    Put("六级原石", 3).lockItem = true;
    Put("九级体力宝石", 2).lockItem = true;
    Put("神级宝石精华", 100);
    role.log->SetGemstoneScore(1);
    FeedCommander(role);
    EXPECT_FLOAT_EQ(pets.petinfo.petExp, 250'000 * 4234.F);
    // The two locked entries and the essence remain. The essence is eaten only in the second meal,
    // after SetVipscore2.
    EXPECT_EQ(role.bag.itemList.size(), 3U);

    pets.petinfo.petExp = 0;
    Put("一级体力宝石", 1).SetCount(10'000'000);
    role.SetVipscore2(1'000'000);
    FeedCommander(role);
    // One meal takes at most 8,000,000 of these gems, at 7 points each, so 2,000,000 of the ten
    // million are left.
    EXPECT_EQ(role.bag.Count("一级体力宝石"), 2'000'000);
    EXPECT_FLOAT_EQ(pets.petinfo.petExp, 8'000'000 * 7.F + 100 * 61'500'000.F);
}

TEST_F(Pets, AMealOfManyToastsEndsWithItsSum) {
    OpenPage("Button");
    auto feed = [&](std::initializer_list<std::pair<const char*, int>> gems, bool locked) {
        for (auto [gem, count] : gems)
            Put(gem, count);
        // Earlier meals emptied the bag, so the first entry is the first gem of this call. Two
        // gems of 7 and one of 36 make 50, and with the first kind locked only 36 is left.
        role.bag.itemList[0]->lockItem = locked;
        Press("Other/Pet/PetPeiYang/Button (5)");
        Answer();
        return Dialog();
    };
    EXPECT_EQ(feed({{"一级体力宝石", 2}}, false), "") << "its toast says it all";
    EXPECT_THAT(feed({{"一级体力宝石", 2}, {"二级体力宝石", 1}}, false), HasSubstr("共增加50点经验"));
    EXPECT_THAT(feed({{"一级体力宝石", 2}, {"二级体力宝石", 1}}, true), HasSubstr("共增加36点经验"));
}

TEST_F(Pets, TheQuestionBeforeAMealNamesThePointsAndTheEssence) {
    role.log->SetGemstoneScore(7.5e9);
    role.SetVipscore2(1e6);
    Put("神级宝石精华", 800);
    OpenPage("Button");
    Press("Other/Pet/PetPeiYang/Button (5)");
    EXPECT_THAT(Dialog(), HasSubstr("75.0亿宝石积分、<color=#00ffff>神级宝石精华</color>*800"));
}

TEST_F(Pets, TheHighestGemsAreFedToo) {
    Put(FindGem(1, 16)->nickName, 1);
    Put(FindGem(1, 20)->nickName, 2);
    EXPECT_TRUE(FeedCommander(role));
    // These amounts are far beyond a 32-bit integer, so the sum has to be carried in floating
    // point.
    EXPECT_FLOAT_EQ(pets.petinfo.petExp, 2e10F + 3e12F);
}

TEST_F(Pets, AllGemPointsAreEatenHoweverTheyRound) {
    for (double points : {123'456'789, 123'456'787}) { // as a float the first is 3 more, the second 3 less
        role.log->SetGemstoneScore(points);
        EXPECT_TRUE(FeedCommander(role));
        // Taking the rounded float away from the exact points would leave -3 or 3, and the score
        // must end at exactly 0.
        EXPECT_EQ(role.log->GemstoneScore(), 0);
    }
}

TEST_F(Pets, AMealCountsAsOneWhenItIsTooSmallToShowInTheExperience) {
    // Floats near 1e12 are 65,536 apart, so the 7 points of one gem vanish. Success must therefore
    // depend on what was eaten, and only the second call, with an empty bag, fails.
    pets.petinfo.petExp = 1e12F;
    Put("一级体力宝石", 1);
    EXPECT_TRUE(FeedCommander(role));
    EXPECT_FALSE(FeedCommander(role));
}

TEST_F(Pets, RefiningSpendsTheSpareCopiesOfFullPetsAndStopsAtItsCap) {
    kennel.Copies(24) = 600;
    kennel.Level(24) = 99;
    EXPECT_EQ(GetPetMaxLevelChip(pets), 0);
    kennel.Level(24) = 100;
    EXPECT_EQ(GetPetMaxLevelChip(pets), 800);
    OpenPage("Button (2)");
    EXPECT_THAT(Dialog(), HasSubstr("总等级为100级"));

    // Brings the total of levels from 100 to 500, enough for the page that was refused before.
    std::fill_n(kennel.pl.begin(), 5, 80);
    kennel.gl = 150'000;
    OpenPage("Button (2)");
    Press("Other/Pet/PetBody/TheHeart/HeartItem (1)/Fight (2)");
    Answer();
    EXPECT_EQ(Dialog(), "成功将 惩戒 升到100消耗 100000 狗粮\n已经达到上限，无法继续升级");
    // 150,000 food and the 800 from the spare copies, less the 100,000 spent on a hundred levels
    // at 1000 each.
    EXPECT_EQ(kennel.sgl, 50'800);

    float before = role.attack2;
    Press("Other/Pet/PetBody/TheHeart/HeartItem (0)/Fight (2)");
    Answer();
    EXPECT_GT(role.attack2, before * 1.14F);
    Press("Other/Pet/PetBody/TheHeart/HeartItem (0)/Fight (2)");
    // The 50,800 paid for 50 levels, and the remaining 800 does not cover the next one.
    EXPECT_EQ(Dialog(), "将 星芒 升到51需要消耗 800/1000 狗粮");
}
