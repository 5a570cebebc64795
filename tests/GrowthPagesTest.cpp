/*
 * Drives the pages where a role grows, and checks both what they show and what the role has
 * become. The fixture leaves the role at level 59 with its hearts open, one step before the
 * breakthrough to 60; tests that need another door set level and rebirth themselves before opening
 * a page. Materials are put into the bag first, then buttons are pressed by path as a player
 * would.
 */
#include "tests/MainScene.h"
#include "tests/TheRole.h"
#include <gmock/gmock.h>

using testing::HasSubstr;

namespace {
class GrowthPages : public MainScene {
protected:
    GrowthPages() {
        NameRole("云中剑客");
        Role().level = 59;
        for (int index = 1; index <= 9; index++)
            Role().HeartAt(index).use = true;
    }
    // Raises the role to level 459 before showing the city. A value that depends on the level has
    // to be read after this call.
    void OpenHouse(const std::string& door) {
        Role().level = 459;
        At("Fight/OutCity").Show();
        Frames(1);
        Press("Fight/OutCity/" + door);
        Frames(1);
    }
};
}

TEST_F(GrowthPages, WhatWasGrownIsThereAfterARestart) {
    Put("心法直升卷", 10);
    Role().heart8.skill1.use = true;
    OpenPage("Role", "Button (2)");
    Press("Role/Skill/Skill3");
    Press("Role/Skill/SkillList/Entry29");
    Press("Role/ShowSkill/Selection");
    EXPECT_FALSE(At("Role/Skill/SkillList").IsVisible());

    OpenPage("Role", "Button (1)");
    // The page counts hearts from 0 and the role from 1, so item 7 is heart8.
    Press("Role/TheHeart/HeartItem (7)");
    Press("Role/ShowHeart/10");
    Press("Role/ShowHeart/Learn");

    Role().BaseHiddenWeapon(10);
    Put("空冥石", 15);
    Put("筑基丹", 1);
    OpenPage("Other", "Event");
    // Changing the page has to close the heart's window as well, or it would stay over the next
    // page.
    EXPECT_FALSE(At("Role/ShowHeart").IsShown());
    Press("Other/Event/HiddenWeaponLV");
    EXPECT_FALSE(At("Other/Event/HiddenWeaponLV").IsShown());
    Role().SetVipscore2(150'000); // turns 天罚 into its better form at the next start
    Role().UpdateVIP();
    Press("Other/Event/Transfer");
    EXPECT_TRUE(At("Other/Make").IsVisible());

    Restart();
    // Role() is asked again after the restart, as the game has then built its role from the save.
    // Level 59 has become 60, the hidden weapon 10 has become 11, and the ten scrolls have brought
    // heart8 to level 10.
    EXPECT_EQ(Role().level, 60);
    EXPECT_EQ(Role().rb, Rebirth::One);
    EXPECT_EQ(Role().heart8.CurrentLevel(), 10);
    EXPECT_EQ(Role().equipmentlist[Equipment::HiddenWeapon]->level, 11);
    OpenPage("Role", "Button (2)");
    EXPECT_EQ(At("Role/Skill/Skill3/Text").Text(), "真·天罚2级");
    OpenPage("Other", "Event");
    EXPECT_FALSE(At("Other/Event/Transfer").IsShown());
}

TEST_F(GrowthPages, ASecondHoldsFourPressesOrOneBatch) {
    Put("心法直升卷", 100);
    OpenPage("Role", "Button (1)");
    Press("Role/TheHeart/HeartItem (0)");
    // The fifth press within the second is refused, so the heart stands at 4.
    for (int press = 0; press < 5; press++)
        Press("Role/ShowHeart/Learn");
    EXPECT_EQ(Dialog(), "点击过快");
    EXPECT_EQ(Role().heart1.CurrentLevel(), 4);

    // Just over a second at 60 frames each, so the count of presses starts anew. The batch then
    // brings 4 to 14; the press right behind it would have made 24.
    Frames(61);
    Press("Role/ShowHeart/10");
    Press("Role/ShowHeart/Learn");
    Press("Role/ShowHeart/Learn");
    EXPECT_THAT(At("Role/ShowHeart/Information").Text(), HasSubstr("当前等级:14"));
}

TEST_F(GrowthPages, AHeartSaysWhenTheExperienceWillAlsoRaiseTheRole) {
    Role().level = 70;
    Role().rb = Rebirth::One;
    Role().AddExp(0, 0); // learns what the next level needs
    OpenPage("Role", "Button (1)");
    Press("Role/TheHeart/HeartItem (0)");
    // With 0.9 of a level's experience the role can't rise, so the page says the heart grows until
    // all is spent. With 1.9 there is enough for a whole level, and the page warns that the role
    // rises first.
    for (auto [share, ending] : {std::pair{0.9, "不够就升到花完为止"}, {1.9, "经验会先让角色升级"}}) {
        Role().SetExp(share * Role().maxExp);
        Press("Role/ShowHeart/10");
        EXPECT_THAT(At("Role/ShowHeart/Sum").Text(), HasSubstr(ending));
    }
    // A heart at its highest level has nothing left to pay for, so the sum disappears.
    Role().heart1.SetCurrentLevel(Role().heart1.maxLevel);
    Press("Role/ShowHeart/10");
    EXPECT_FALSE(At("Role/ShowHeart/Sum").IsShown());
}

TEST_F(GrowthPages, TheVillageHeadWaitsUntilTheBreakthroughHasBeenRead) {
    // An open welcome would be what Dialog() returns below, so it is answered first.
    Answer(); // his welcome
    Put("筑基丹", 1);
    OpenPage("Other", "Event");
    Press("Other/Event/Transfer");
    EXPECT_THAT(Dialog(), HasSubstr("恭喜你突破成功"));
    Answer();
    Frames(1);
    EXPECT_THAT(Dialog(), HasSubstr("恭喜你升到60级"));
}

TEST_F(GrowthPages, AnAdvanceAtTheThirdDoorSaysWhyTheTabIsLeft) {
    Role().level = 119;
    Role().rb = Rebirth::Two;
    Role().BaseHiddenWeapon(10);
    Put("空冥石", 15);
    OpenPage("Other", "Event");
    Press("Other/Event/HiddenWeaponLV");
    EXPECT_TRUE(At("Other/Make").IsVisible());
    EXPECT_THAT(At("Fight/BigLog/Viewport/Content").Text(), HasSubstr("再点奇遇"));
}

TEST_F(GrowthPages, AHeartThatWaitsForTheRoleIsNotMarkedAsReady) {
    Put("心法直升卷", 1);
    Role().heart8.maxLevel = 8192;
    Role().heart8.SetCurrentLevel(4097);
    // The scroll is in the bag both times, so the role's level alone decides: 349 is one short,
    // 350 is enough.
    for (float level : {349.f, 350.f}) {
        Role().level = level;
        OpenPage("Role", "Button (1)");
        EXPECT_EQ(At("Role/TheHeart/HeartItem (7)/Ready").IsShown(), level == 350);
    }
}

TEST_F(GrowthPages, AnOldSaveAtLevel299FindsItsDoor) {
    Role().level = 299;
    Role().rb = Rebirth::Seven;
    // Opening the page is what moves the rebirth from Seven to Eight; nothing is pressed.
    OpenPage("Other", "Event");
    EXPECT_TRUE(At("Other/Event/Transfer").IsVisible());
    EXPECT_EQ(Role().rb, Rebirth::Eight);
}

TEST_F(GrowthPages, WhatTheCitySellsCountsAtOnce) {
    Role().Setkkb(2e6);
    OpenHouse("Nobility");
    // Brings the attack up to date for the new level, so that the factors below come from the
    // purchases alone. After each purchase the test doesn't recalculate: the page has to do it.
    // The bonuses multiply, 1.01 for the rank and then 1.05 for the fire.
    Role().CalculateBaseAttribute();
    float attack = Role().attack2;
    Press("Fight/CityPanel/Nobility/MagicCoins");
    Press("Fight/CityPanel/Nobility/ExChange (2)");
    Answer();
    EXPECT_FLOAT_EQ(Role().attack2, attack * 1.01f);
    EXPECT_THAT(At("Fight/CityPanel/Nobility/Text (4)").Text(), HasSubstr("男爵【魔币】"));

    Put("燚焱炎火", 1001);
    OpenHouse("FireInfinite");
    Press("Fight/CityPanel/FireInfinite/Next");
    Answer();
    EXPECT_FLOAT_EQ(Role().attack2, attack * 1.01f * 1.05f);
    EXPECT_THAT(At("Fight/CityPanel/FireInfinite/Text").Text(), HasSubstr("攻击+5%"));

    OpenHouse("Title");
    Press("Fight/CityPanel/Icon/Row5/Frame0");
    Answer();
    EXPECT_THAT(Role().log->sidelist, testing::ElementsAre(800056));
    EXPECT_FALSE(At("Fight/CityPanel/Icon/Row5/Frame0/Image").IsShown());
}
