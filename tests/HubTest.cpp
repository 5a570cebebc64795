/*
 * Plays the activity hub in the real main scene against a test server: opening the list, entering
 * pages, claiming cards and being turned away. The fixture names a role, raises it to level 200
 * and opens the role page, from which OpenHub and OpenPage go on. The tests press the scene's own
 * buttons and then read texts, visibility and the player's data. Driver::Play and Frames let game
 * time pass, which is needed before the effect of a press can be read.
 */
#include "activities/Menu.h"
#include "engine/Driver.h"
#include "engine/Input.h"
#include "engine/Screen.h"
#include "game_server/NoticeBoard.h"
#include "persistence/EncryptionCode.h"
#include "shell/NoticeText.h"
#include "tests/MainScene.h"
#include "tests/TestServer.h"
#include <gmock/gmock.h>

using testing::HasSubstr;

class Hub : public MainScene {
protected:
    Hub() {
        Application::Set("openActivities", "1,2,3,4,6,7,9,10,13,16,17,18");
        NameRole("云中剑客");
        Player::current->level = 200;
        Press("DownFunction/Role");
    }
    // The setting belongs to the application and outlives the fixture, so it is emptied for the
    // tests that follow.
    ~Hub() override { Application::Set("openActivities", ""); }

    void OpenHub() {
        Press("UpFunction/FunctionBar_Role/Button (7)");
        Driver::Play(0.2);
    }
    void OpenPage(int number) {
        Press("Role/Activity/Main/NormalLevelItem" + std::to_string(number));
        Frames(1);
    }
    Object& Page(int number) { return At("Role/Activity/Node/Panle_" + std::to_string(number)); }

    TestServer server{"2026-10-07 10:00:00"}; // a Wednesday with a gift, a holiday, the twilight and the puzzle
};

TEST_F(Hub, EveryEntryOpensAPageThatLeadsBack) {
    OpenHub();
    int entries = 0;
    for (Object* entry : At("Role/Activity/Main").Children()) {
        if (!entry->IsShown())
            continue;
        entries++;
        entry->Get<Button>()->Press();
        Driver::Play(0.1);
        auto framed = At("Role/Activity/Node").Children();
        // Counts the pages to be sure that the one before has closed, since two visible pages
        // would fail as well as none.
        EXPECT_EQ(
            std::ranges::count_if(framed, [](Object* o) { return o->IsVisible() && o->name.starts_with("Panle"); }), 1)
            << entry->name;
        Press("Role/Activity/Node/Return");
        EXPECT_TRUE(entry->IsVisible());
    }
    EXPECT_EQ(entries, std::ssize(MenuOf({}, "")));
}

TEST_F(Hub, AListThatWasLeftOpenOpensNothingThatHasEnded) {
    OpenHub();
    // The clock moves on while the list is open, so the list still offers an entry whose time is
    // over. The press must check again, and then take the entry away.
    LoginRole::instance->ParseTime(Game().Now() + 4 * DateTime::Day);
    OpenPage(1);
    EXPECT_EQ(Dialog(), "这个活动已经结束了");
    EXPECT_FALSE(Page(1).IsVisible());
    EXPECT_FALSE(At("Role/Activity/Main/NormalLevelItem1").IsShown());
}

TEST_F(Hub, OnePressClaimsOneCard) {
    Player::current->SetSky3(45'000);
    OpenHub();
    OpenPage(19);
    for (int press = 0; press < 3; press++)
        Press("Role/Activity/Node/Panle_19/Node1");
    // The cards left move up into the first place, which is why the same button can be pressed for
    // the next card. The food is counted after a restart to show that the claims were saved.
    EXPECT_EQ(Page(19).At("Node1/Title").Text(), "通天达成800");
    Restart();
    EXPECT_EQ(Player::current->bag.Count("蛋炒饭"), 9);
}

TEST_F(Hub, CardsKeepTheirNumbersWhenOthersAreTaken) {
    Player::current->xo->vip = 3;
    Player::current->lr = {"59", "89"};
    OpenHub();
    OpenPage(24);
    for (const char* card : {"Node1", "Node1", "Node3"})
        Page(24).At(card).Get<Button>()->Press();
    // The second press on Node1 brings nothing: 10,000 and 30,000 are the cards Node1 and Node3,
    // once each. On this page the cards keep their places, so Node3 still means the third card
    // after Node1 is taken.
    EXPECT_EQ(Player::current->bag.Count("圣装碎片"), 10'000 + 30'000);
    EXPECT_TRUE(Page(24).At("Node2").IsVisible());

    Press("Role/Activity/Node/Return");
    OpenPage(16);
    EXPECT_FALSE(Page(16).At("Node1").IsVisible());
    EXPECT_EQ(Page(16).At("Node3/Title").Text(), "105级");
    EXPECT_EQ(Page(16).At("Node15/Title").Text(), "补偿奖励");
}

TEST_F(Hub, WhoLeavesAnOfferingKeepsItAndCanMakeTheNext) {
    Player::current->SetyB(1'000'000);
    OpenHub();
    OpenPage(8);
    Press("Role/Activity/Node/Panle_8/Luck");
    Press("Role/Activity/Node/Panle_8/Luck");
    // One second is too short for the wheels to finish. Leaving now must still settle the prize,
    // so the balance is above its start once the page is closed.
    Driver::Play(1);
    Press("Role/Activity/Node/Return");
    EXPECT_EQ(Player::current->activity.godreachPercent, 2);
    double before = Player::current->yB();
    EXPECT_GT(before, 1'000'000);

    OpenPage(8);
    Press("Role/Activity/Node/Panle_8/Luck");
    Driver::Play(6.5);
    std::string wheels;
    for (Object* wheel : Page(8).At("NumList").Children())
        wheels += wheel->Text();
    // The wheels show the prize digit by digit and the offering costs 188,888, so the prize is the
    // change in the balance plus that price. A prize of 200,000 would raise the balance by 11,112.
    EXPECT_EQ(std::stod(wheels), Player::current->yB() - before + 188'888);
    EXPECT_TRUE(Dialog().starts_with("财神感觉到了你的虔诚"));
}

TEST_F(Hub, AFingerSlidesToThePuzzlePieceItMeans) {
    auto screen = Screen::InMemory(540, 960);
    OpenHub();
    OpenPage(14);
    Object& page = Page(14);
    Answer();
    Driver::Play(2); // the village head and the notice have waited behind the dialog
    Answer();
    At("Notice").Hide();
    auto pieces = page.At("Chess").Children();
    auto isBlack = [](Object* piece) { return piece->At("Image").Get<Image>()->Sprite().ends_with("black"); };
    // Both searches count on the puzzle having at least one piece of each colour.
    Object *black = *std::ranges::find_if(pieces, isBlack), *white = *std::ranges::find_if_not(pieces, isBlack);
    auto slide = [&](Object* from, Object* to) {
        // A frame passes after the press, the move and the release, so that the game sees three
        // separate states of the finger.
        Input::Press(Driver::Reach(*from));
        Frames(1);
        Input::Move(Driver::Reach(*to));
        Frames(1);
        Input::Release();
        Frames(1);
    };
    // Sliding the black piece onto a white one is no move and costs no step. The other direction
    // exchanges the pictures while the objects stay, so black then names a place that is no longer
    // black.
    slide(black, white);
    EXPECT_EQ(page.At("StepText").Text(), "步数：0/30");
    slide(white, black);
    EXPECT_EQ(page.At("StepText").Text(), "步数：1/30");
    EXPECT_FALSE(isBlack(black));
}

TEST_F(Hub, GatesKeepThePlayerOnTheList) {
    Player::current->log->signlist = {"2026-10-01 10:30"};
    OpenHub();
    OpenPage(15);
    EXPECT_EQ(Dialog(), "此功能将于 2026-10-08 10:30 开放并且等级需要达到150级");
    // Half an hour after the time named in the dialog, which is seven days after the first
    // sign-in. Both pages still refuse for now, and the list must stay open.
    LoginRole::instance->nowtime = DateTime(2026, 10, 8, 11); // a Thursday
    OpenPage(15);
    OpenPage(14);
    EXPECT_TRUE(At("Role/Activity/Main").IsVisible());
}

TEST_F(Hub, NeedsTheServer) {
    server.Stop();
    OpenHub();
    EXPECT_EQ(Dialog(), "需要联网才参与活动");
    EXPECT_TRUE(At("Role/State").IsVisible());
}

TEST_F(Hub, TheNoticeSwitchesItOff) {
    OpenHub();
    PlayerData record = NoticeBoard("【活动开关】\n关\n【新区福利】\n105\n", "1").Record("", {});
    // Puts the switch where the game keeps what it has got from the server, as if the notice had
    // arrived while the hub was open.
    FromJson(record.playerData2, LoginRole::instance->kn.emplace());
    OpenPage(20);
    EXPECT_EQ(Dialog(), "活动正在维护中，请关注Q群公告");
    EXPECT_FALSE(At("Role/Activity").IsVisible());
    OpenHub();
    EXPECT_TRUE(At("Role/State").IsVisible());
    EXPECT_FALSE(At("Role/Activity").IsVisible());

    // The notice's text travels apart from the switch: playerData1 holds a packed PGSave, whose
    // own playerData1 is the encrypted text.
    std::string notice = EncryptionCode::Decrypt(Unpack<PGSave>(record.playerData1).value().playerData1);
    EXPECT_EQ(NoticeText::Read(notice).welfare, "105");
}
