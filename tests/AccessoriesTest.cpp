/*
 * Checks how a role's accessories and magic weapon grow when stones and orbs are paid for them. A
 * test gives the role its pieces and an exact stock, calls the upgrade functions, then reads back
 * the level reached and what is left in the bag. Role, bag, tips and saves come from the Growth
 * fixture, so the rise and its payment are seen on the same role.
 */
#include "progression/Accessories.h"
#include "tests/Growth.h"

namespace {
// Hold sets the stock to the amount given and doesn't add to what is there: the cases of one test
// share a bag and expect held minus paid.
struct Accessories : Growth {
    void HoldOrbs(double count) {
        for (std::string_view orb : accessories::Orbs)
            Hold(orb, count);
    }
    void SetMagicWeapon(int plus, int stars) {
        role->artifact2 = static_cast<Rebirth>(plus);
        role->artifact = static_cast<Rebirth>(stars);
    }
    std::pair<int, int> MagicWeapon() { return {static_cast<int>(role->artifact2), static_cast<int>(role->artifact)}; }
    float LevelAt(Equipment::Place place) { return role->equipmentlist[place]->level; }
};
}

// The stones given are just enough for the steps expected, so the loop must end on an empty bag.
// 291 stones make 16 steps but only 20 levels, not 29, as only whole tenths of a step's price
// count.
TEST_F(Accessories, TheHiddenWeaponRisesByATenthOfItsPrice) {
    for (auto [level, steps, stones] : {std::array{30, 16, 291}, {108, 34, 1159}}) {
        role->BaseHiddenWeapon(10);
        Hold("空冥石", stones);
        int made = 0;
        while (accessories::Advance(*role, accessories::HiddenWeapon))
            made++;
        EXPECT_EQ(made, steps);
        EXPECT_EQ(LevelAt(Equipment::HiddenWeapon), level);
        EXPECT_EQ(bag.Count("空冥石"), 0);
    }
}

TEST_F(Accessories, NothingIsBuiltThatWasNotPaid) {
    Hold("龙血石", 999'999);
    EXPECT_FALSE(accessories::Advance(*role, accessories::Mount)) << "without a mount";
    role->BaseMounts(118);
    role->cardB = true;
    // One stone short of the 1'000'000 that this step costs. A tenth of that price then lifts the
    // mount from 118 to 100'118.
    EXPECT_FALSE(accessories::Advance(*role, accessories::Mount));
    Hold("龙血石", 1'000'000);
    EXPECT_TRUE(accessories::Advance(*role, accessories::Mount));
    EXPECT_EQ(LevelAt(Equipment::Mount), 100'118);
    role->BaseMounts(1'999'999'990);
    // Ten below 2'000'000'000 there is no next step. NextStep is asked because Advance would also
    // say no for want of stones.
    EXPECT_FALSE(accessories::NextStep(*role, accessories::Mount));
}

TEST_F(Accessories, TenStarsMakeAPlus) {
    SetLevelAndStage(90, 2);
    HoldOrbs(550);
    for (int star = 0; star < 10; star++)
        EXPECT_TRUE(accessories::MagicWeaponLV(*role));
    EXPECT_EQ(MagicWeapon(), std::pair(1, 0));
    EXPECT_EQ(role->mo->fBLV, 1);
    EXPECT_TRUE(role->equipmentlist[Equipment::MagicWeapon]->nickName.starts_with("+1"));
    EXPECT_EQ(bag.Count("玄武宝珠"), 0);
}

TEST_F(Accessories, OnePressOnTheMagicWeaponPaysForTheStarsItAdds) {
    struct Case {
        int level, vip, plus, stars, held;
        int paid, plusAfter, starsAfter;
    };
    // The second case pays 4500 of 5000 orbs for five stars and leaves 500. The last two show that
    // VIP 8 opens the magic weapon at level 1, while VIP 7 doesn't at level 89.
    for (Case c : {
             Case{300, 0, 2, 0, 5000, 190, 2, 1},
             Case{300, 0, 10, 0, 5000, 4500, 10, 5},
             Case{300, 0, 10, 9, 10'000, 9900, 12, 1},
             Case{300, 0, 10, 0, 999, 0, 10, 0},
             Case{260, 0, 10, 8, 5000, 900, 10, 9},
             Case{260, 0, 5000, 9, 5000, 0, 5000, 9},
             Case{89, 7, 0, 0, 5000, 0, 0, 0},
             Case{1, 8, 0, 0, 5000, 10, 0, 1},
         }) {
        role->level = static_cast<float>(c.level);
        role->SetVip(c.vip);
        SetMagicWeapon(c.plus, c.stars);
        HoldOrbs(c.held);
        SCOPED_TRACE(testing::Message() << "level " << c.level << " +" << c.plus << " with " << c.held);
        EXPECT_GE(accessories::NextStars(*role).mustHold, c.paid) << "the page names it";
        EXPECT_EQ(accessories::MagicWeaponLV(*role), c.paid > 0);
        EXPECT_EQ(bag.Count("青龙宝珠"), c.held - c.paid);
        EXPECT_EQ(MagicWeapon(), std::pair(c.plusAfter, c.starsAfter));
    }
}

TEST_F(Accessories, TheQuickUpgradeUsesUpTheBagInSilenceAndSavesOnce) {
    SetLevelAndStage(90, 2);
    role->BaseHiddenWeapon(10);
    role->BaseArmor(200);
    Hold("空冥石", 291);
    // 10,000 steps of ten levels take 1'000'000 of these, so the limit on steps ends the upgrade
    // and not an empty bag.
    Hold("龙鳞", 1'000'199);
    HoldOrbs(550);

    accessories::QuickUpgrade(*role);

    EXPECT_EQ(LevelAt(Equipment::HiddenWeapon), 30);
    EXPECT_EQ(LevelAt(Equipment::Fashion), 100'200) << "10,000 steps at most";
    EXPECT_EQ(MagicWeapon(), std::pair(1, 0));
    EXPECT_EQ(tips.size(), 3u);
    EXPECT_EQ(tips.back(), "快速升级完毕");
    EXPECT_EQ(saves, 1);
}

TEST_F(Accessories, ANewLevelLeavesThemAsTheyHaveGrown) {
    role->BaseHiddenWeapon(30);
    role->BaseArmor(30);
    role->BaseMounts(30);
    // The role passes level 30 on the way, so the pieces are first above its level and then below
    // it.
    for (role->level = 19; role->level < 60; role->level++)
        role->Levelup();
    for (auto place : {Equipment::HiddenWeapon, Equipment::Fashion, Equipment::Mount})
        EXPECT_EQ(LevelAt(place), 30);
}
