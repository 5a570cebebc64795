/*
 * Checks when a role may pass from one stage to the next, what that costs and what it is told.
 * Most tests set level and stage first, then give the role what realms::Needs lists or leave one
 * thing short, and call realms::Transfer. The result is read from the role, the bag and the
 * collected tips. The order matters, because both the level cap and the list of needs depend on
 * the stage.
 */
#include "battle/Drops.h"
#include "battle/Stages.h"
#include "progression/Realms.h"
#include "tests/Growth.h"
#include "tools/curve/Odds.h"
#include <set>

using testing::AllOf, testing::Contains, testing::Each, testing::ElementsAre, testing::Ge, testing::HasSubstr,
    testing::Lt;

namespace {
struct Breakthroughs : Growth {
    // The name must be in the list for the present stage, since the entry found is used directly.
    double Needed(std::string_view name) {
        auto needs = realms::Needs(*role);
        return std::ranges::find(needs, name, &realms::Need::name)->needed;
    }
    void RaiseHearts(float level) {
        for (int index = 1; index <= 9; index++)
            role->HeartAt(index).SetCurrentLevel(level);
    }
    // Puts the role at the door of that stage, with all that the stage asks for.
    void HaveEverything(int stage) {
        SetLevelAndStage(1, stage);
        // The cap belongs to the stage, so it can be read only after the stage is set. A role at
        // its cap stands at the door.
        role->level = static_cast<float>(role->LevelCap());
        RaiseHearts(8192);
        WearEight("霸王の剑", 1549);
        role->BaseHiddenWeapon(30);
        role->EndlessScore2 = role->ce = 1e20f;
        role->SetSky3(39'000'000);
        role->mo->petinfo.petLV = 80;
        role->SetKillcount(1e7);
        role->SetKillbosscount(5e7);
        for (const realms::Need& need : realms::Needs(*role))
            if (GetItem(need.name, ByName))
                Hold(need.name, need.needed);
        // Leaves only the messages of the breakthrough that the test tries next.
        tips.clear();
    }
    // Kills ten monsters of the given level and returns the different levels of the pieces found.
    // The monster is a copy, so its level can be changed here, and the bag is emptied of equipment
    // first.
    std::set<float> LevelsFound(float monsterLevel) {
        auto map = MapFor(40, MapType::BOSS);
        Monster monster = *GetMonsters(*map, *role).back();
        monster.level = monsterLevel;
        bag.equipmentList.clear();
        for (int kill = 0; kill < 10; kill++)
            GetReward(*role, monster, *map);
        std::set<float> levels;
        for (const auto& piece : bag.equipmentList)
            levels.insert(piece->level);
        return levels;
    }
};
}

TEST_F(Breakthroughs, ARoleThatHasJustReachedItsCapGoesOnAndFindsBetterPieces) {
    SetLevelAndStage(58, 0);
    // Exactly the experience for level 59, the cap of stage 0. The better pieces must wait for the
    // breakthrough, although the monster's level of 95 stays the same.
    role->AddExp(LoadConfig::instance->Level(59)->level, 0);
    ASSERT_TRUE(realms::IsAtTheDoor(*role));
    EXPECT_THAT(LevelsFound(95), AllOf(Contains(55), Each(Lt(60))));
    role->SetKillcount(10'000);
    role->heart2.use = false;
    Hold("精金石", 1);

    ASSERT_TRUE(realms::Transfer(*role));

    EXPECT_EQ(role->level, 60);
    EXPECT_TRUE(role->heart2.use);
    EXPECT_EQ(bag.Count("精金石"), 0);
    // The kills are a condition and not a price: they stay, while the stone is used up.
    EXPECT_EQ(role->Killcount(), 10'000);
    EXPECT_THAT(
        tips, testing::IsSupersetOf({"恭喜你突破成功", "突破成功，学会一转心法玄心卷", "突破成功，获得一转属性加成"}));
    EXPECT_THAT(LevelsFound(95), AllOf(Contains(85), Each(Ge(80))));
}

TEST_F(Breakthroughs, EveryDoorOpensForExactlyWhatItLists) {
    for (int stage = 0; stage <= 16; stage++) {
        HaveEverything(stage);
        float cap = role->level;
        // Fetched before the breakthrough, which changes the stage and with it the list.
        auto needs = realms::Needs(*role);
        ASSERT_TRUE(realms::IsAtTheDoor(*role)) << stage;
        ASSERT_TRUE(realms::Transfer(*role)) << stage << testing::PrintToString(tips);
        EXPECT_EQ(role->level, cap + 1);
        EXPECT_EQ(bag.Count(needs.back().name), 0) << needs.back().name;
    }
    EXPECT_EQ(role->eMax, 19'000'000);
    role->level = 749;
    EXPECT_FALSE(realms::IsAtTheDoor(*role));
}

TEST_F(Breakthroughs, AFailedTrialIsToldAndCostsNothing) {
    struct Case {
        int stage;
        void (*spoil)(Player&);
        const char* told;
    };
    // One level too few in the ninth heart: 99 where 100 is asked for, otherwise 8191. The total
    // is then 8 * 8192 + 8191 = 73,727 instead of 73,728.
    auto lowerNinth = [](Player& role) { role.heart9.SetCurrentLevel(role.rb == Rebirth::Three ? 99 : 8191); };
    // Each case spoils one condition, mostly by the smallest step below its limit, such as floor
    // 44 of 45.
    for (auto [stage, spoil, told] : {
             Case{1, [](Player& role) { role.equipmentlist[11] = nullptr; }, "暗器等级提升至30级"},
             Case{2, [](Player& role) { role.EndlessScore2 = 44; }, "百人道场45层"},
             Case{3, lowerNinth, "第九本心法提升至100级"},
             Case{6, [](Player& role) { role.ce = 4.9e7; }, "[已达成]</color>\n<color=red>战力需要达到5000万[未达成]"},
             Case{10, [](Player& role) { role.SetSky3(359'999); }, "通天需要达到<color=orange>360000</color>层"},
             Case{12, lowerNinth, "心法总等级需要达到73727/<color=orange>73728</color>级"},
             Case{13, [](Player& role) { role.equipmentlist[7]->level = 704; }, "八</color>件霸圣或者以上"},
             Case{16, lowerNinth, "心法总等级需要达到73727/"},
             Case{16, [](Player& role) { role.mo->petinfo.petLV = 79; }, "4.宠物等级"},
         }) {
        HaveEverything(stage);
        spoil(*role);
        EXPECT_FALSE(realms::Transfer(*role)) << stage;
        EXPECT_THAT(tips, Contains(HasSubstr(told)));
        // The last need is still met and the stage is the same, so nothing was taken.
        EXPECT_TRUE(realms::Needs(*role).back().IsMet());
        EXPECT_EQ(static_cast<int>(role->rb), stage);
    }
}

TEST_F(Breakthroughs, ClimbedFloorsLowerTheKillsNeeded) {
    SetLevelAndStage(119, 2);
    role->EndlessScore2 = 60;
    EXPECT_EQ(Needed("魂魄"), 1'050'000);
    SetLevelAndStage(149, 3);
    role->AnswerScore2 = 300;
    EXPECT_EQ(Needed("魂魄"), 1'500'000);
    SetLevelAndStage(179, 4);
    EXPECT_EQ(Needed("魂魄"), 7'000'000);
}

TEST_F(Breakthroughs, ThePriceIsListedInColourOnceAllMaterialsAreInTheBag) {
    HaveEverything(13);
    role->SetKillbosscount(7);
    EXPECT_FALSE(realms::Transfer(*role));
    // Exactly one tip, with plain numbers. Once a material is missing, the same price is told as
    // 1200.000万, which is 12,000,000.
    EXPECT_THAT(tips, ElementsAre(HasSubstr("\n魔核:7/12000000\n<color=")));

    std::erase(bag.itemList, bag.FindItem("龙纹黑金"));
    EXPECT_FALSE(realms::Transfer(*role));
    EXPECT_THAT(tips.back(), HasSubstr("\n魔核:7/1200.000万\n龙纹黑金:0/10\n"));
}

TEST_F(Breakthroughs, OfTheStoneNamedThreeTimesUpToThreeArePaid) {
    // Two stones are enough and both go; of five, three are paid and two stay.
    for (auto [held, left] : {std::pair{2, 0}, {5, 2}}) {
        HaveEverything(0);
        Hold("精金石", held);
        EXPECT_TRUE(realms::Transfer(*role));
        EXPECT_EQ(bag.Count("精金石"), left);
    }
}

TEST_F(Breakthroughs, TheLowestPillThatWorksStandsInForEverything) {
    Hold("筑基丹", 1);
    Hold("昊元丹", 1);
    Hold("虚灵丹", 1);
    // Of the three pills, the first is too low for this stage and the third is kept, since the
    // second already works. At stage 6 neither of the remaining two helps.
    SetLevelAndStage(89, 1);
    EXPECT_TRUE(realms::Transfer(*role));
    EXPECT_THAT(tips.front(), testing::EndsWith("昊元丹</color>成功\n突破再无阻碍\n恭喜你突破成功"));
    EXPECT_EQ(bag.Count("昊元丹"), 0);

    SetLevelAndStage(239, 6);
    EXPECT_FALSE(realms::Transfer(*role));
    EXPECT_EQ(bag.Count("筑基丹") + bag.Count("虚灵丹"), 2);
}

TEST_F(Breakthroughs, ALockKeepsAPillForItsOwnBreakthrough) {
    Hold("虚灵丹", 1);
    bag.FindItem("虚灵丹")->lockItem = true;
    SetLevelAndStage(59, 0);
    // The locked pill is not spent on this early stage, though it would work. At stage 5 it is
    // used in spite of the lock.
    EXPECT_FALSE(realms::Transfer(*role));
    SetLevelAndStage(209, 5);
    EXPECT_TRUE(realms::Transfer(*role));
    EXPECT_EQ(bag.Count("虚灵丹"), 0);
}
