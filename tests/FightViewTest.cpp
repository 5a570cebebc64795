/*
 * Checks how a computed fight is shown. Begin sets both fighters with their full lives, Tell makes
 * a log by hand and lets the view run its playback, and Frames moves time on; then texts, seals,
 * offsets and alphas are read from the scene. The last tests look at the choice of portraits,
 * lands and skies by name.
 */
#include "battle/Fighters.h"
#include "engine/Controls.h"
#include "engine/Resources.h"
#include "engine/Screen.h"
#include "engine/Strings.h"
#include "engine/painting/Sky.h"
#include "tests/MainScene.h"

namespace {

using Blow = FightLog::Blow;

struct FightViewTest : MainScene {
    FightViewTest() {
        At("Fight").Show();
        view.node.Show();
        view.Begin({"云中剑客", 1000, "Brush/侠"}, {"水鬼", 500, "Brush/鬼"});
    }
    void Tell(std::initializer_list<Blow> blows) {
        FightLog fight;
        // The opening line has no blow, so it goes straight into the log, while FightLog's Tell
        // takes a line together with its blow.
        fight.log.push_back("即将挑战");
        for (Blow blow : blows)
            fight.Tell("一击", blow);
        view.Run(view.PlayBack(fight));
    }
    Object& Part(const std::string& path) { return view.node.At("Battle/" + path); }
    float Standing(const std::string& who) { return Part(who + "/Icon").Get<Image>()->Fill(); }

    // Bound before the constructor's body runs and after MainScene is built, so the body can
    // already use it.
    FightView& view = *At("Fight/BGClick").Get<FightView>();
};

}

TEST_F(FightViewTest, ABlowIsSeenOnWhomItStruckWhateverTheOrder) {
    view.speed = 0.5;
    Tell({{Fighter::Enemy, 400, 100}, {Fighter::Enemy, 150, 250, Blow::Crit}, {Fighter::Role, 1000, 0, Blow::Miss}});
    // The three checks lie thirty frames apart, one for each blow; the first 65 frames also cover
    // the opening line.
    Frames(65);
    EXPECT_EQ(Part("Enemy/Damage/Text").Text(), "100");
    EXPECT_FALSE(Part("Enemy/Damage/Seal").IsShown());
    EXPECT_GT(Part("Enemy/Icon").Offset().x, 0);
    EXPECT_EQ(Part("Player/Damage").Alpha(), 0);
    Frames(30);
    EXPECT_EQ(Part("Enemy/Text").Text(), "150/500");
    EXPECT_TRUE(Part("Enemy/Damage/Seal").IsShown());
    Frames(30);
    EXPECT_EQ(Part("Player/Damage/Text").Text(), "闪避");
    EXPECT_EQ(Part("Player/Text").Text(), "1000/1000");

    Frames(60); // and then nothing moves any more
    for (std::string who : {"Player", "Enemy"}) {
        EXPECT_EQ(Part(who + "/Icon").Offset().x, 0);
        EXPECT_EQ(Part(who + "/Stroke").Alpha() + Part(who + "/Damage").Alpha(), 0);
    }
}

TEST_F(FightViewTest, OnlyTheLastBlowFellsAndTheNextOneStandsAgain) {
    // The role drops to -5 first but must stay upright, since the fight went on after that blow.
    // The enemy's -20 is shown as 0.
    Tell({{Fighter::Role, -5, 1005}, {Fighter::Enemy, -20, 520}});
    Frames(90);
    EXPECT_EQ(Standing("Player"), 1);
    EXPECT_EQ(Standing("Enemy"), 0);
    EXPECT_EQ(Part("Enemy/Text").Text(), "0/500");
    view.Begin({"云中剑客", 1000}, {"水鬼", 500});
    Frames(30);
    EXPECT_EQ(Standing("Enemy"), 1);
}

TEST_F(FightViewTest, AtHighSpeedEachNumberStaysLongEnoughToBeRead) {
    view.speed = 0.04;
    FightLog fight;
    // The damage differs with each blow, so the set counts how many numbers were really seen: 4 to
    // 7 in 130 frames means that each stood for roughly twenty to thirty.
    for (int blow = 1; blow <= 50; blow++)
        fight.Tell("一击", {Fighter::Enemy, 500. - blow, 1. * blow});
    view.Run(view.PlayBack(fight));
    std::set<std::string> numbers;
    for (int frame = 0; frame < 130; frame++) {
        Frames(1);
        numbers.insert(Part("Enemy/Damage/Text").Text());
    }
    EXPECT_GE(numbers.size(), 4u);
    EXPECT_LE(numbers.size(), 7u);
    EXPECT_EQ(Part("Enemy/Text").Text(), "450/500"); // the bar misses none
}

TEST_F(FightViewTest, LifeOfAnySizeIsShownWholeOnOneLine) {
    auto screen = Screen::InMemory(540, 960);
    for (double life : {9999., 9.9e13, 9.9e19, 9.9e35, 3e38, 1.7e308}) {
        view.Begin({"云中剑客", life}, {"水鬼", life});
        // The place of the text has its width only after the layout, which must follow the change
        // of the text.
        Screen::Arrange();
        const Text& text = *Part("Enemy/Text").Get<Text>();
        EXPECT_LE(text.WantedWidth(), text.node.Place().width) << text.Get();
    }
    EXPECT_EQ(Part("Enemy/Text").Text(), "∞/∞");
    view.Begin({"云中剑客", 1}, {"水鬼", 7.53e33});
    // 沟 is 1e32, so 7.53e33 becomes 75.3 of them.
    EXPECT_EQ(Part("Enemy/Text").Text(), "75.3沟/75.3沟");
}

TEST_F(FightViewTest, TheLogIsKeptOnlyWhenItIsAskedFor) {
    // The pass without keeping comes second, so Begin must also clear the line that the first pass
    // kept.
    for (bool keeps : {true, false}) {
        view.keepsLog = keeps;
        view.ShowRollTip("上一场");
        view.Begin({"云中剑客", 1}, {"水鬼", 1});
        EXPECT_EQ(view.node.At("FightLog/Viewport/Content").Text(), keeps ? "上一场" : "");
    }
}

TEST(Fighters, ACharacterSaysWhatAMonsterIs) {
    // Notes on rank or kind behind the name don't count. 偷鸡黄鼠狼 holds 鸡 and 狼 but is a weasel, 竹叶青
    // is a snake without saying so, and a name that tells nothing gets 妖.
    constexpr std::pair<const char*, const char*> cases[] = {
        {"铁甲巨蟹【攻】", "蟹"}, {"守门石狮·12阶", "狮"}, {"乱云童子·3重[仙界]", "童"},
        {"千年狐妖", "狐"},       {"猫头鹰", "鹰"},        {"偷鸡黄鼠狼", "鼬"},
        {"竹叶青", "蛇"},         {"劫云·2阶", "云"},      {"", "妖"}};
    for (auto [name, character] : cases)
        EXPECT_EQ(PortraitOf(name), std::string("Brush/") + character) << name;
}

TEST(Fighters, EverySkyThatAPlaceMayGetCanBePainted) {
    for (std::string_view row : Split(Resources::Text("Config/PlaceSkies"), "#"))
        EXPECT_TRUE(row.empty() || Sky::Find(Split(row, ",").front())) << row;
    EXPECT_EQ(LandOf("废弃矿洞"), "Land/cave/废弃矿洞");
    EXPECT_EQ(LandOf("熔岩河"), "Land/fire/熔岩河");
}
