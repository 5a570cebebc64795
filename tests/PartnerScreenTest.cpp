/*
 * Drives the partner screen the way a player would, by pressing buttons along their paths, and
 * then checks the dialog, the chat and the partner's stored numbers. The fixture names the role,
 * raises it to level 70 and opens the screen, so a test body starts with the partner page in
 * front. Tests set levels or items directly, tap, let time pass with Wait, Frames or Driver::Play,
 * and read the outcome through Said or pc. Player::current, the partner's world and the clock's
 * scale are the state they share with the game, so the order of taps and waits matters.
 */
#include "engine/Application.h"
#include "engine/Driver.h"
#include "engine/Numbers.h"
#include "inventory/KnapsackPanel.h"
#include "model/ItemNames.h"
#include "partner/Growth.h"
#include "partner/Pieces.h"
#include "partner/Stages2.h"
#include "partner/Standing.h"
#include "partner/panels/Page.h"
#include "partner/panels/StartBattle2.h"
#include "tests/MainScene.h"
#include "tests/TheRole.h"
#include <gmock/gmock.h>

using testing::HasSubstr;
using testing::MatchesRegex;
using testing::Not;

namespace partner {
namespace {

class PartnerScreen : public MainScene {
protected:
    PartnerScreen() {
        NameRole("云中剑客");
        Player::current->level = 70;
        Press("DownFunction/Partner");
    }
    // Goes through Player::current on each call and keeps no reference, so it follows whichever
    // player is current.
    static PlayerCopy& pc() { return Player::current->pc; }
    void Tap(const std::string& path) { Press("Partner/" + path); }
    // Quarter seconds add up exactly in binary, so Wait(10) makes 40 steps and no rounding slips
    // in an extra one.
    void Wait(double realSeconds) {
        for (double waited = 0; waited < realSeconds; waited += 0.25)
            Scene::Advance(0.25);
    }
    // A missing dialog and a hidden one both give an empty string, so an empty result means
    // nothing is being said.
    std::string Said() {
        Object* dialog = At("Partner").Find("Dialog");
        return dialog && dialog->IsShown() ? dialog->At("Image/Text").Text() : "";
    }
    // Reaches a level through the game's own level-up: the partner is put one level lower with the
    // experience of that row, and adding zero then tips it over. Rise(15) sets level 14 first,
    // whatever the level was before.
    void Rise(int level) {
        Frames(1);
        pc().level = level - 1;
        pc().exp = NearestRow(ThePartner().tables.explist, pc().level).exp;
        AddExp(ThePartner(), 0);
        Frames(1);
    }
    // The caller must have opened the bag page. The item is added before the Prop tab is tapped,
    // so the tab is drawn with it, and it has to land in the first slot.
    void OpenFirstItem(const std::string& id) {
        ThePartner().bag.AddItem(id, 1);
        Tap("Bag/TopFunction/Prop");
        Tap("Bag/PropGroup/Image_0");
    }
};

TEST_F(PartnerScreen, ThePartnerFightsOnOutOfSightAndRefusesHaste) {
    Tap("Fight/NormalPanel/Next/Battle");
    Press("DownFunction/Role");
    EXPECT_FALSE(At("Partner").IsShown());
    Wait(40);
    EXPECT_GT(pc().killdog, 8);
    EXPECT_EQ(pc().normalLV, FirstNormal + 1);
    // Two ways to haste are tried while the fight runs, the game's own speed setting and the
    // powder; the scale must stay at 1 and the powder must be refused.
    Game().SetTime(10);
    EXPECT_EQ(Clock::Scale(), 1);
    Put(SpeedPowder, 1);
    EXPECT_FALSE(KnapsackPanel::instance->UseItem(*Role().bag.FindItem(SpeedPowder), 1));
    EXPECT_EQ(Dialog(), "伙伴战斗时无法使用神行");

    Press("DownFunction/Partner");
    EXPECT_THAT(Said(), HasSubstr("恭喜你升到"));
    Tap("Fight/Fighting/Exit");
    // Taken after the exit, so that a fight still running unseen would show as a higher count ten
    // seconds later.
    auto kills = pc().killdog;
    Wait(10);
    EXPECT_EQ(pc().killdog, kills);
}

TEST_F(PartnerScreen, LookingInOnAPartnerAtRestLeavesTheSpeedPowderRunning) {
    Press("DownFunction/Fight");
    Put(SpeedPowder, 1);
    KnapsackPanel::instance->UseItem(*Role().bag.FindItem(SpeedPowder), 1);
    // The partner screen brings the scale down to 1, and either way back to the role's fight must
    // restore the powder's 10. The second round also shows that the first one did not use the
    // powder up.
    for (const char* wayBack : {"DownFunction/Fight", "Partner/Fight/Fighting/ReturnZV"}) {
        Press("DownFunction/Partner");
        EXPECT_EQ(Clock::Scale(), 1);
        Tap("Fight/TopFunction/Fighting");
        Press(wayBack);
        EXPECT_EQ(Clock::Scale(), 10) << wayBack;
    }
}

TEST_F(PartnerScreen, WhatIsSaidJoinsWhatIsUnreadAndACheerReplacesOnlyACheer) {
    Press("DownFunction/Role");
    ThePartner().world.ShowTip("修炼结束");
    // The screen is hidden while these levels come, so their texts pile up. The line for 16 gives
    // way to the one for 17, but 15 stays together with its gem notice, and the tips before and
    // after keep their places.
    for (int level : {14, 15, 16, 17})
        Rise(level);
    ThePartner().world.ShowTip("报名成功");
    Press("DownFunction/Partner");
    EXPECT_THAT(Said(), MatchesRegex("修炼结束\n\n.*升到 15 级.*宝石功能已经开启.*升到 17 级.*\n\n报名成功"));
    EXPECT_THAT(Said(), Not(HasSubstr("升到 16 级")));

    Tap("Dialog/Return");
    Frames(1);
    // Twelve calls: the numbers 1 to 11, then a text that the dialog turns into advice to enter
    // the game again. The dialog must begin at 6, so 1 to 5 were dropped.
    for (int text = 1; text <= 12; text++)
        ThePartner().world.ShowTip(text == 12 ? "token" : numbers::Text(text));
    EXPECT_TRUE(Said().starts_with("6\n\n7\n\n8")) << Said() << ": of eleven texts the oldest five go";
    EXPECT_THAT(Said(), HasSubstr("重进游戏即可解决"));
}

TEST_F(PartnerScreen, WhatALevelOpensIsSaidWhenTheQuestionIsAnswered) {
    ThePartner().world.ShowTip("修炼结束");
    Tap("Dialog/Return");
    for (auto [level, button, said] : {std::tuple{15, "Return", "<.*升到 15 级.*宝石功能已经开启.*\n\n升级成功"},
                                       {80, "Cancel", "<.*升到 80 级.*强化.*"}}) {
        // While this question is open the level texts are held back. With Return, the answer's own
        // tip has to come after them, which fixes the order as level first, success second.
        ThePartner().world.Confirm("是否升级", [] { ThePartner().world.ShowTip("升级成功"); });
        Rise(level);
        Rise(level + 1);
        EXPECT_EQ(Said(), "是否升级");
        Tap(std::string("Dialog/") + button);
        Frames(1);
        EXPECT_THAT(Said(), MatchesRegex(said));
        Tap("Dialog/Return");
        Frames(1);
        EXPECT_EQ(Said(), "");
    }
}

// There is no Wait here, so the one kill belongs to the first start, and five rounds of leaving
// and hanging up again add none.
TEST_F(PartnerScreen, StoppingAndStartingWinsNothing) {
    Tap("Fight/NormalPanel/Next/Battle");
    for (int again = 0; again < 5; again++) {
        Tap("Fight/Fighting/Exit");
        Tap("Fight/NormalPanel/Next/HangUp");
    }
    EXPECT_EQ(pc().killdog, 1);
}

TEST_F(PartnerScreen, TheRolesSaveHoldsThePartnersBag) {
    ThePartner().bag.AddItem(ids::Crystal, 3);
    pc().level = 2;
    Game().SaveGame(false);
    Restart();
    EXPECT_EQ(ThePartner().bag.Count(ids::Crystal), 3);
    Press("DownFunction/Partner");
    EXPECT_TRUE(At("Partner/DownFunction/Other").IsVisible());
}

TEST_F(PartnerScreen, AClimbPausesTheStagesWhichThenGoOn) {
    pc().level = 500;
    Tap("DownFunction/Fight");
    Tap("Fight/NormalPanel/Next/Battle");
    // The second press comes while the climb is already under way and must not win another floor,
    // hence exactly 1 below.
    for (int twice = 0; twice < 2; twice++) {
        Tap("Fight/TopFunction/MiJing");
        Tap("Fight/MiJingPanel/LingShouTa/Battle");
    }
    EXPECT_EQ(pc().lingshouLV, 1);
    Wait(10);
    EXPECT_GT(pc().lingshouLV, 2);
    // The stage count stands still during the climb. Once the normal page is chosen the roles
    // swap: the floors stop and this count moves again.
    EXPECT_EQ(pc().dayHitCount, 1);

    Tap("Fight/TopFunction/Normal");
    int floors = pc().lingshouLV;
    Wait(10);
    EXPECT_EQ(pc().lingshouLV, floors);
    EXPECT_GT(pc().dayHitCount, 1);
}

TEST_F(PartnerScreen, TheTowerSaysWhatHoldsItUp) {
    // Occupies the battle with a task of 60 seconds, so the tower finds it busy. The lambda
    // captures nothing, which matters because the closure is gone after this statement while its
    // coroutine is still suspended.
    The<StartBattle2>().Interrupt([]() -> Task { co_await Seconds(60); }());
    Tap("DownFunction/Fight");
    Tap("Fight/TopFunction/MiJing");
    Tap("Fight/MiJingPanel/LingShouTa/Battle");
    EXPECT_EQ(pc().lingshouLV, 0);
    EXPECT_THAT(At("Partner/Fight/Chat").Text(), HasSubstr("还没打完"));
}

TEST_F(PartnerScreen, NextAfterACopyGoesOnWithTheStages) {
    pc().level = 500;
    Tap("DownFunction/Fight");
    Tap("Fight/TopFunction/Copy");
    Tap("Fight/SelectCopyMonster/SelectMonster0/Battle");
    // Next has to lead to the normal stages and not into another copy: copyLV stays one above its
    // first value while normalLV moves up by one.
    Tap("Fight/Fighting/Next");
    EXPECT_EQ(pc().copyLV, FirstCopy + 1);
    EXPECT_EQ(pc().normalLV, FirstNormal + 1);
}

TEST_F(PartnerScreen, ASpeedItemLastsItsRealSecondsAndHoldsThePlayer) {
    Tap("DownFunction/Bag");
    OpenFirstItem("67004");
    Tap("ShowItem/Use");
    // Off the fight page the item is refused with a hint. The same item window is then used again
    // from the fight page, so the refusal must not have spent it.
    EXPECT_THAT(Said(), HasSubstr("先切到战斗页"));
    Tap("DownFunction/Fight");
    Tap("ShowItem/Use");
    Press("DownFunction/Partner");
    Press("DownFunction/Role");
    EXPECT_TRUE(At("Partner").IsShown());
    EXPECT_EQ(Clock::Scale(), 10);

    // At scale 2, 29 real seconds are 58 scaled ones. The effect must still run then and be over
    // after 31, which pins it to real time.
    Clock::SetScale(2);
    Wait(29);
    EXPECT_TRUE(ThePartner().speedIn);
    Wait(2);
    EXPECT_EQ(Clock::Scale(), 1);
    Press("DownFunction/Role");
    EXPECT_FALSE(At("Partner").IsShown());
}

TEST_F(PartnerScreen, ADragonSpeakerHearsWhatAnotherJobCosts) {
    pc().level = 100;
    pc().jobs = DragonSpeaker;
    Tap("DownFunction/Bag");
    OpenFirstItem(ids::JobVoucher);
    Tap("ShowItem/Use");
    Tap("OtherPanel/SelectJob/AttackJob");
    EXPECT_THAT(Said(), HasSubstr("龙之证明"));
}

TEST_F(PartnerScreen, ALevelDoesNotTakeTheQuestionsPlace) {
    Tap("Fight/NormalPanel/Next/Battle");
    Tap("Fight/Fighting/ScreenExtinction");
    Wait(30);
    // Without a level gained during the wait, the rest would prove nothing. The level's text must
    // leave the question in place, so that Return still answers it and opens the hang-up view.
    ASSERT_GT(pc().level, 1);
    Tap("Dialog/Return");
    EXPECT_TRUE(At("HangUpModel").IsShown());
}

TEST_F(PartnerScreen, WithoutTheServersTimeTheSeclusionWaits) {
    // Points the game at a place where no server is expected to answer, so the request for the
    // time fails and the seclusion must not begin: both its start time and its kills stay 0.
    Application::Set("server", "http://127.0.0.1:1/");
    pc().level = 10;
    Tap("DownFunction/Role");
    Driver::Play(0.1);
    EXPECT_TRUE(Said().starts_with("连不上服务器")) << Said();
    EXPECT_EQ(pc().log.closedTime, 0);
    EXPECT_EQ(pc().killoff, 0);

    Tap("Dialog/Return");
    Tap("DownFunction/Other");
    Tap("Other/DongFuPanel/Closed");
    Driver::Play(0.1);
    EXPECT_TRUE(Said().starts_with("连不上服务器")) << "it can be asked for again";
}

TEST_F(PartnerScreen, TheBagSaysWhereItsPagesEnd) {
    // One more than a full page, so the second page holds a single piece. The first step down
    // reaches it and the second reports the end.
    for (int i = 0; i < 43; i++)
        ThePartner().bag.equipmentlist.push_back(CreatEquipment(ThePartner(), "", 10));
    Tap("DownFunction/Bag");
    // Compares only the end of the chat, so an earlier line with the same words does not count.
    auto lastSaid = [&](const char* words) { return At("Partner/Fight/Chat").Text().ends_with(words); };
    Tap("Bag/UpPage");
    EXPECT_TRUE(lastSaid("已经是第一页了"));
    Tap("Bag/DownPage");
    Tap("Bag/DownPage");
    EXPECT_TRUE(lastSaid("已经是最后一页了"));
    EXPECT_TRUE(At("Partner/Bag/PropGroup/Image_0").IsShown());
    EXPECT_FALSE(At("Partner/Bag/PropGroup/Image_1").IsShown());
}

TEST_F(PartnerScreen, TheTreasuresSlotShowsOnceThereIsATreasure) {
    // The two levels on either side of the border; the slot must be hidden at 59 and shown at 60.
    for (int level : {59, 60}) {
        Rise(level);
        Tap("DownFunction/Role");
        EXPECT_EQ(At("Partner/Role/RolePanle/Equipment/Equipment_11").IsShown(), level == 60);
    }
}

TEST_F(PartnerScreen, ItsTopBarShowsTheRolesPortrait) {
    Player::current->iconpath = 107;
    Press("DownFunction/Partner");
    EXPECT_EQ(At("Partner/TopUI/Portrait").Get<Image>()->Sprite(), "icon/Boy/107");
}

TEST_F(PartnerScreen, TheBagMarksOnlyWhatCanBeWorn) {
    auto piece = ThePartner().bag.equipmentlist.emplace_back(CreatEquipment(ThePartner(), "", 100));
    // With no reduction the piece needs exactly level 100, so 99 gets no arrow and 100 does.
    piece->lvReduce = 0;
    for (auto [level, marked] : {std::pair{99, false}, {100, true}}) {
        pc().level = level;
        Tap("DownFunction/Bag");
        Tap("Bag/TopFunction/Equipment");
        EXPECT_EQ(Contains(At("Partner/Bag/PropGroup/Image_0/Upgrade").Text(), "↑"), marked) << level;
    }
}

TEST_F(PartnerScreen, ARenamedPartnerKeepsItsName) {
    Player::current->nickName = "改过的";
    Press("DownFunction/Partner");
    EXPECT_EQ(pc().nick, "改过的");
    Tap("DownFunction/Bag");
    OpenFirstItem("64109");
    Tap("ShowItem/Use");
    // The first two names must be refused without spending the item, which is why the count is
    // checked before each attempt. Only the third is taken, and it outlasts reopening the screen
    // although the role's name is still the old one.
    for (const char* name : {"a_b", "改过的", "小青"}) {
        EXPECT_EQ(ThePartner().bag.Count("64109"), 1);
        At("TopPanel/BGClick/InputField").Get<InputField>()->Set(name);
        Press("TopPanel/BGClick/Sure");
    }
    Press("DownFunction/Partner");
    EXPECT_EQ(pc().nick, "小青");
    EXPECT_EQ(ThePartner().bag.Count("64109"), 0);
}

}
}
