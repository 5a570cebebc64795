/*
 * Checks the fights of the realm and the daily sweep that pays for floors already won. Fights are
 * computed in one go and judged by their log, so the blows can be compared one by one. The sweep
 * goes by `clear`, which it uses up: it has to be set again before another sweep pays.
 */
#include "battle/RealmFight.h"
#include "tests/Growth.h"
#include <algorithm>

namespace {

class Realm : public Rules {
protected:
    Realm() {
        role->nickName = "云中剑客";
        // A plain blow is attack less defence, 1000 - 200 = 800. The expected numbers of the fight
        // build on it.
        role->attack2 = 1000;
        role->defence2 = 200;
        role->maxHp2 = 10000;
        role->finalHit = 1;
        role->mo->soarCount = 4;
        monster.nickName = "石狮";
        monster.attack2 = 700;
        monster.defence2 = 200;
        monster.maxHp2 = 1e6f;
    }
    void Use(const std::vector<std::string>& names) {
        role->mo->alreadySkill.clear();
        for (const auto& name : names)
            role->mo->alreadySkill.emplace_back(std::make_shared<Skill>())->nickName = name;
    }
    // The life taken by the role's blows, one a round.
    std::vector<double> Blows() {
        // Fights a copy, so that every call starts against a monster with full life.
        Monster fought = monster;
        FightLog fight = ComputeRealmFight(*role, fought, 20);
        std::vector<double> blows;
        double life = monster.maxHp2;
        // Role and monster take turns in the log, so every second entry holds the monster's life
        // after a blow of the role. A fall from 1,000,000 to 999,200 gives 800.
        for (std::size_t i = 0; i < fight.logvalue.size(); i += 2)
            blows.push_back(std::exchange(life, fight.logvalue[i].life) - fight.logvalue[i].life);
        return blows;
    }
    Monster monster;
};

}

TEST_F(Realm, SkillsDecideAndTheRoundsEnd) {
    Use({"基本剑术", "仙法·咸鱼跃击", "仙法·乾坤一掷", "仙法·天罚", "仙法·真天罚"});
    auto blows = Blows();
    ASSERT_EQ(blows.size(), 5U);
    EXPECT_EQ(blows[0], 800);
    EXPECT_EQ(blows[1], 1600);
    EXPECT_EQ(blows[2], 960); // and the monster's defence stays lowered
    // 830 is the plain 800 and the 30 that the lowered defence lets through. This skill adds 12 %
    // of the life that is left after 800 + 1600 + 960 = 3360, the next one 12 % of the full life.
    EXPECT_NEAR(blows[3], 830 + 0.12 * (1e6 - 3360), 1);
    EXPECT_NEAR(blows[4], 830 + 0.12 * 1e6, 1);

    role->mo->HN3 = 1;
    blows = Blows();
    EXPECT_NEAR(blows[0], 800 * 1.35, 1);
    EXPECT_EQ(role->hp, role->maxHp2 - 5); // each blow of the first five rounds is dodged, and costs 1
}

TEST_F(Realm, TheDailySweepPaysForAllThatWasWonOnce) {
    Load();
    role->mo->clear = true;
    role->xo->goldIndex = 3; // a noble gets 15 % more
    for (int level = 1; level <= 10; level++)
        role->mo->normalLV.push_back(level);
    role->mo->boss = {1, 2};
    int stones = role->LingShi();
    ClearSoar(*role);
    EXPECT_EQ(role->LingShi(), stones + 18);
    ClearSoar(*role);
    EXPECT_EQ(role->LingShi(), stones + 18);
    EXPECT_EQ(tips.back(), "每天只能扫荡一次\n3665版本开始，签到会自动扫荡");
}

TEST_F(Growth, AFloorOfTheRealmWaitsForRoomAndPaysBeforeALevelsGiftsCome) {
    SetLevelAndStage(450, 15);
    role->mo->soarCount = 1;
    role->attack2 = 1e37F;
    role->finalHit = 1;
    role->SetExp(LoadConfig::instance->Level(451)->level);
    Item any = *GetItem("面包", ByName);
    // The case without room comes first, as it must leave the role unchanged for the second. There
    // the reward needs the only free place, so it must be in the bag before the gifts of level 451
    // can take that.
    for (int places : {0, 1}) {
        // All entries point to one and the same item, which is enough because only their number
        // fills the bag.
        bag.itemList.assign(static_cast<std::size_t>(505 - places), std::make_shared<Item>(any));
        for (const auto& stack : bag.itemList)
            stack->SetCount(1);
        Monster floor = RealmFloors(2).front();
        EXPECT_EQ(FightRealmFloor(*role, floor, 2).has_value(), places > 0);
        EXPECT_EQ(role->mo->copy2.size(), places);
        EXPECT_EQ(bag.Count("神器の碎片"), 500 * places);
        EXPECT_EQ(role->level, 450 + places);
    }
}

TEST_F(Realm, ABonusOfAFifthIsToldAndPaidInFull) {
    Load();
    role->mo->clear = true;
    role->xo->goldIndex = 1;
    role->xo->ybIndex = 3; // as floats their shares add up to a little less
    role->mo->normalLV.resize(100);
    role->SetLingShi(0);
    ClearSoar(*role);
    EXPECT_EQ(role->LingShi(), 120);
    EXPECT_TRUE(std::ranges::any_of(tips, [](const std::string& tip) { return tip.ends_with("+20%"); }));
}

TEST_F(Realm, ASpentMaterialIsExchangedOnlyWhereTheOtherHasRoom) {
    PutItem(1, "燚焱炎火");
    PutItem(2, "圣器碎片");
    Load();
    role->xo->fireInfinite.fill(XianJieAtt::Filled);
    bag.AddItem(*GetItem("燚焱炎火", ByName), true, 10, 0);
    bag.AddItem(*GetItem("圣器碎片", ByName), true, 1, 0);
    // A full stack can't take the ten pieces, so the material is kept. With one piece held, all
    // ten are exchanged, which makes 11.
    for (auto [held, left] : {std::pair{Knapsack::LargestStack, 10}, {1, 0}}) {
        bag.FindItem("圣器碎片")->SetCount(held);
        role->mo->clear = true;
        ClearSoar(*role);
        EXPECT_EQ(bag.Count("燚焱炎火"), left);
    }
    EXPECT_EQ(bag.Count("圣器碎片"), 11);
}
