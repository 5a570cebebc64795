/*
 * Plays short scenes on the main screen and compares what the player reads there with fixed words.
 * Each test names the role first, then sets the level it needs and presses buttons by their paths.
 * The level decides whether a button opens a panel or a dialog that names the level required.
 */
#include "tests/MainScene.h"
#include <gmock/gmock.h>

using testing::HasSubstr;

// The village head's texts are fixed, so the buttons must be labelled as he names them.
TEST_F(MainScene, TheButtonsBearTheVillageHeadsWords) {
    NameRole("云中剑客");
    constexpr std::pair<const char*, const char*> buttons[] = {
        {"DragPanel/Notice/Title", "公告"},
        {"Notice/Return", "返回"},
        {"DragPanel/Return", "返回"},
        {"Role/State/BGClick/CDK", "礼包兑换"},
        {"UpFunction/FunctionBar_Fight/Button", "关卡"},
        {"UpFunction/FunctionBar_Fight/Button (1)", "副本"},
        {"UpFunction/FunctionBar_Article/Prop", "道具"},
        {"UpFunction/FunctionBar_Role/Button (7)", "活动"},
        {"UpFunction/FunctionBar_Other/Event", "奇遇"},
        {"UpFunction/FunctionBar_Other/Fix", "修复"},
        {"UpFunction/FunctionBar_Other/Set", "设置"},
    };
    for (auto [path, words] : buttons)
        EXPECT_EQ(At(path).Text(), words) << path;
}

TEST_F(MainScene, HisGemsCanBeSeenBeforeTheHomeOpens) {
    NameRole("云中剑客");
    // Level 31 is below the 50 that the home needs, so the press brings up a dialog, whose other
    // button leads to the gems.
    Player::current->level = 31;
    Press("DownFunction/Other");
    ASSERT_EQ(Dialog(), "50级开放洞府");
    ASSERT_EQ(At("Dialog/Other").Text(), "我的宝石");
    Press("Dialog/Other");
    EXPECT_TRUE(At("ShowGem").IsVisible());
}

TEST_F(MainScene, TheWorkshopWarnsOfAPieceHeCannotWearYet) {
    NameRole("云中剑客");
    Player::current->level = 50;
    Press("DownFunction/Other");
    // The text is read after one frame here. After the dropdown changes it is read without a
    // frame, so that change must update the text at once.
    Frames(1);
    EXPECT_THAT(At("Other/Make/Wearable").Text(), HasSubstr("55级才穿得上"));
    At("Other/Make/Level").Get<Dropdown>()->Set(3);
    EXPECT_EQ(At("Other/Make/Wearable").Text(), "做出来是45级");
    Press("Other/Make/View");
    ASSERT_TRUE(At("ShowObject/Content").IsVisible());
    EXPECT_FALSE(At("ShowObject/Content/Lock").IsShown()) << "nobody owns a preview";
}
