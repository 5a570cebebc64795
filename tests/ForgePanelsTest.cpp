/*
 * Drives the panels for equipment, gems and the city as a player does. A test fills the role and
 * the bag, taps its way to a panel and answers its questions, then reads the role, the bag and the
 * shown texts. Role, bag and scene are shared by the helpers, so the items have to be there before
 * the button that uses them is pressed.
 */
#include "equipment/GemView.h"
#include "equipment/Price.h"
#include "equipment/WornPieces.h"
#include "tests/MainScene.h"
#include "tests/TheRole.h"
#include <gmock/gmock.h>

using testing::HasSubstr;

namespace {
class ForgePanels : public MainScene {
protected:
    ForgePanels() {
        NameRole("云中剑客");
        // The bag starts empty, so later counts see only what the test puts in and what the panels
        // make.
        Role().level = 120;
        Role().bag.itemList.clear();
        Role().bag.equipmentList.clear();
    }
    static Piece Wear(Piece piece) {
        // The piece names its own slot; what was worn there is replaced and doesn't go back to the
        // bag.
        piece->use = true;
        return Role().equipmentlist[piece->WornAt()] = piece;
    }
    // Presses a button, which a player must be able to see.
    void Tap(const std::string& path) {
        // ASSERT leaves only Tap, not the test, which goes on with its next line after the failure
        // is noted.
        ASSERT_TRUE(At(path).IsVisible()) << path;
        Press(path);
        // What the press opened or closed gets a frame, so that the next Tap judges the new state.
        Frames(1);
    }
    void OpenWorkshop() {
        Tap("DownFunction/Other");
        Tap("UpFunction/FunctionBar_Other/Make");
    }
    void UseCornucopia() {
        Role().level = 400;
        for (int heart = 1; heart <= 9; heart++)
            Role().HeartAt(heart).SetCurrentLevel(8192);
        Role().SetExp(3e13);
        Role().SetGold(1e13);
        Role().SetyB(2e7);
        Role().log->maxItemBagCount = 200;
        At("Fight/CityPanel/Cornucopia").Show();
        At("Fight/CityPanel").Show();
        Frames(1);
        Tap("Fight/CityPanel/Cornucopia/ExChange");
        Answer();
    }
    void Choose(const char* dropdown, int entry) { At(dropdown).Get<Dropdown>()->Set(entry); }
};
}

TEST_F(ForgePanels, WorkOnAWornPieceOutlastsARestart) {
    Wear(Equipment::CreatEquipment(Equipment::Weapon, 50));
    Role().SetGold(1e6);
    for (const char* item : {"强化石", "卷轴·强化10", "刻铭符", "七级攻击宝石"})
        Put(item, 1);
    Tap("DownFunction/Role");
    Tap("Role/State/EquipmentItem2");
    // Each button comes into sight through those before it, so the order can't be changed: the
    // scroll's row, for example, needs AddSpecial first, and one panel is closed by Return before
    // the next is opened.
    for (const char* button :
         {"Content/Make/Intensify", "IntensifyEquipment/AddSpecial", "IntensifyEquipment/AddPanel/UsePropItem0",
          "IntensifyEquipment/Sure", "IntensifyEquipment/Return", "Content/Make/Inscription",
          "InscriptionEquipment/Sure", "InscriptionEquipment/Return", "Content/Make/Inlay", "InlayEquipment/Sure",
          "InlayEquipment/SelectGem/GemItem0"})
        Tap(std::string("ShowObject/") + button);
    EXPECT_THAT(At("ShowObject/Scroll ViewT2").Text(), HasSubstr("七级攻击宝石"));
    EXPECT_FALSE(At("ShowObject/InlayEquipment").IsShown());

    // From here on the role is the one that was loaded again, so the checks see what was saved.
    // The gem must be in the weapon and no longer in the bag.
    Restart();
    EXPECT_EQ(WornIn(Equipment::Weapon)->intensifyLV, 10);
    EXPECT_EQ(WornIn(Equipment::Weapon)->inscription, 1);
    EXPECT_EQ(Role().HoleList(Equipment::Weapon)[0].nickName, "七级攻击宝石");
    EXPECT_EQ(Held("七级攻击宝石"), 0);
}

TEST_F(ForgePanels, ABatchMakesAsManyPiecesAsThereIsCloth) {
    Put("棉布3级", 100);
    At("Other/Set/Viewport/Content/MakeEquipment/InputField").Get<InputField>()->Set("500");
    OpenWorkshop();
    // Entry 7 is no cloth, so the press only brings the request to choose one.
    Choose("Other/Make/Material", 7);
    Tap("Other/Make/Make");
    EXPECT_THAT(Dialog(), HasSubstr("请先选择一种棉布"));

    Choose("Other/Make/Material", 2);
    Tap("Other/Make/Make");
    // Of the 500 pieces wished for, 100 cloths allow 100, one cloth for each. They are made 50 at
    // a time, the first 50 at the press and the rest some frames later, and Occlusion stays shown
    // until the batch is over.
    EXPECT_EQ(Held("棉布3级"), 50);
    EXPECT_TRUE(At("Occlusion").IsShown());
    Frames(40);
    EXPECT_EQ(Held("棉布3级"), 0);
    EXPECT_EQ(std::ranges::count(Role().bag.equipmentList, "云中剑客", &Equipment::madein), 100);
    EXPECT_TRUE(At("Occlusion").IsShown());
    Frames(40);
    EXPECT_FALSE(At("Occlusion").IsShown());
    EXPECT_TRUE(World::selllog);
}

TEST_F(ForgePanels, ABatchSaysWhatItSoldToMakeRoom) {
    Role().log->maxBagCount = 20;
    Role().log->clearEquipment = 8;
    Put("棉布3级", 49);
    At("Other/Set/Viewport/Content/MakeEquipment/InputField").Get<InputField>()->Set("49");
    OpenWorkshop();
    Choose("Other/Make/Material", 2);
    Tap("Other/Make/Make");
    // The pieces that are missing from the 49 were sold. With room for 20 that must be at least
    // 28, and the dialog has to name the exact number.
    auto sold = 49 - std::ssize(Role().bag.equipmentList);
    EXPECT_GE(sold, 28);
    EXPECT_THAT(Dialog(), HasSubstr("卖掉了" + std::to_string(sold) + "件装备"));
}

// Three buttons fill the same list. A row that was disabled, or that showed its own button, in one
// filling must not look so in the next: GemItem0 can't be pressed in the first, is pressed in the
// second, and has lost its button in the third.
TEST_F(ForgePanels, EachFillingOfTheListBringsItsOwnRows) {
    const std::string list = "Other/Make/SelectEquipment/";
    for (int slot = 0; slot < MainSlots; slot++)
        Wear(MakeGodPiece(slot, 350, 255));
    Put("精金石", 999);
    OpenWorkshop();
    Tap("Other/Make/GodEquipment");
    EXPECT_FALSE(At(list + "GemItem0").Get<Button>()->IsInteractable());
    Tap(list + "Return");
    Tap("Other/Make/MakeSuit");
    Tap(list + "Defence");
    Tap(list + "GemItem0");
    Answer();
    EXPECT_EQ(WornIn(0)->suit, 1);
    EXPECT_EQ(WornIn(0)->ad, 1);
    EXPECT_TRUE(At(list + "GemItem0/Button").IsShown());
    Tap(list + "Return");
    Tap("Other/Make/ReMake");
    EXPECT_FALSE(At(list + "GemItem0/Button").IsShown());
    EXPECT_FALSE(At(list + "Attack").IsShown());
}

TEST_F(ForgePanels, AGodPieceIsNotBoughtForASlotThatHasChanged) {
    Put("玄星石", 100);
    Put("极冰石胆", 20);
    OpenWorkshop();
    Tap("Other/Make/GodEquipment");
    Tap("Other/Make/SelectEquipment/GemItem2");
    // The slot gets another piece while the question is still open, so the answer has to look at
    // the slot again before it takes the 100 stones.
    Wear(Equipment::CreatEquipment(Equipment::Weapon, 50));
    Answer();
    EXPECT_EQ(Held("玄星石"), 100);
}

TEST_F(ForgePanels, TheGemViewFollowsTheSectAndSurvivesAStranger) {
    for (auto [sect, first] : {std::pair{Art::ShaoLin, "少林-常规5级宝石"}, {Art::GaiBang, "丐帮-常规5级宝石"}}) {
        Role().art = sect;
        GemView::instance->ViewGemAndHeart(Role(), true);
        // Entry 0 is no set of gems, so the sect's first one is entry 1. The options must be
        // filled anew at each view, since the sect may have changed.
        EXPECT_EQ(At("ShowGem/OneKeyGem").Get<Dropdown>()->Options().at(1), first);
    }
    Player stranger;
    stranger.level = 31;
    // Names come from other players and may hold markup, which must not reach a text that would
    // obey it.
    stranger.nickName = stranger.HoleList(0)[0].nickName = "<size=900>坏";
    GemView::instance->ViewGemAndHeart(stranger, false);
    EXPECT_THAT(At("ShowGem/Text2 (6)").Text(), testing::Not(HasSubstr("<size")));
    EXPECT_THAT(At("ShowGem/Text2 (0)").Text(), testing::Not(HasSubstr("<size")));
    EXPECT_FALSE(At("ShowGem/Sure").IsShown());
    EXPECT_FALSE(At("ShowGem/OneKeyGem").IsShown());
}

TEST_F(ForgePanels, TheMerchantSellsTheFirstGemOfAListAndSellsItAgain) {
    Role().log->SetGemstoneScore(1e6);
    Tap("DownFunction/Other");
    Tap("UpFunction/FunctionBar_Other/Event");
    Tap("Other/Event/GemStoneMan");
    Tap("Other/Event/ShopManStone/Ten");
    // The same entry is chosen twice, so the dropdown has to go back after a purchase, or the
    // second choice would be no change.
    for (int purchase = 0; purchase < 2; purchase++) {
        Choose("Other/Event/ShopManStone/Dropdown6", 1);
        Answer();
    }
    EXPECT_EQ(Held(FindGem(1, 6)->nickName), 20);
    // Two purchases of ten cost 1000000 - 602000 = 398000, that is 19900 for a gem.
    EXPECT_EQ(At("Other/Event/ShopManStone/Hundred/MatCount").Text(), "宝石积分:60.2万");
}

TEST_F(ForgePanels, ALockedGemChangesItsElementUntilTheStackIsGone) {
    Put("九级水晶石", 1);
    Put("属性转换符", 5);
    Role().bag.FindItem("九级水晶石")->lockItem = true;
    At("DragPanel2/ShopMan").Show();
    Frames(1);
    // The button is found by its place among the children, so reordering the panel breaks this
    // line.
    At("DragPanel2/ShopMan").Child(2).Get<Button>()->Press();
    Frames(1);
    // The first change uses up the only gem and one of the five tokens. The second finds no gem,
    // says so and takes no token.
    for (int element : {1, 5})
        At("DragPanel2/ChangeStone").Child(element).Get<Button>()->Press();
    EXPECT_EQ(Held("九级金晶石"), 1);
    EXPECT_EQ(Held("属性转换符"), 4);
    EXPECT_EQ(Dialog(), "数量不足");
}

TEST_F(ForgePanels, TheCornucopiaTellsOnlyOfTheChoresThatWereDone) {
    Put("副本重置卡", 301);
    Put("vip积分卡", 11);
    Put("神壕礼包", 10);
    UseCornucopia();
    // The dungeon chore takes 300 of the 301 reset cards and all 11 vip cards are used. The gift
    // packs stay, and the boss chore, which wasn't done, isn't told.
    EXPECT_EQ(Held(ArtifactFragment), 1);
    EXPECT_EQ(Held("副本重置卡"), 1);
    EXPECT_EQ(Held("vip积分卡"), 0);
    EXPECT_EQ(Held("神壕礼包"), 10);
    EXPECT_THAT(Dialog(), HasSubstr("不足300，扫荡副本成功"));
    EXPECT_THAT(Dialog(), testing::Not(HasSubstr("扫荡BOSS")));
    EXPECT_FALSE(Role().cardB);
    EXPECT_TRUE(World::save);
}

TEST_F(ForgePanels, TheCornucopiaLeavesTheCardsThatWouldCostVipGifts) {
    Role().SetVipscore2(4e7 - 15);
    Put("vip积分卡", 100);
    UseCornucopia();
    // A card adds one point. After 14 of the 100 the score is one short of 4e7, and the fifteenth
    // would reach it while gifts are still unclaimed.
    EXPECT_EQ(Role().Vipscore2(), 4e7 - 1);
    EXPECT_EQ(Held("vip积分卡"), 86);
    EXPECT_THAT(Dialog(), HasSubstr("还有508份没有领"));
}

TEST_F(ForgePanels, AfterTheLastStrengtheningOfTheArtifactsNoPriceIsNamed) {
    Role().YY = "--9-";
    At("Fight/CityPanel").Show();
    Object& artifacts = At("Fight/CityPanel/Artifact");
    for (auto [done, state] :
         {std::pair{200, "已强化200/201次，攻击+2000%，下一次"}, {201, "已强化201/201次，攻击+2010%"}}) {
        Role().sY = done;
        // The panel writes its text when it is shown, so it must be hidden first to notice the new
        // count.
        artifacts.Hide();
        artifacts.Show();
        EXPECT_THAT(artifacts.At("State").Text(), testing::StartsWith(state));
    }
    // After the loop the text is that of 201 of 201, which ends with the bonus: 201 * 10% = 2010%,
    // and no price behind it.
    EXPECT_THAT(artifacts.At("State").Text(), testing::EndsWith("%"));
}
