/*
 * Checks the shell's text rules by calling them directly, and its windows by playing a role
 * through the MainScene fixture. A scene test usually names a role, changes Player::current or
 * presses objects by their path, lets frames pass, and then reads the open dialog or an object's
 * state. Restart stands for closing and opening the game, so what is still there afterwards must
 * have been stored. Waiting dialogs come up one at a time, which is why Answer is often followed
 * by Frames before the next text is read.
 */
#include "engine/Application.h"
#include "engine/Canvas.h"
#include "engine/Input.h"
#include "engine/Log.h"
#include "engine/Preferences.h"
#include "engine/Screen.h"
#include "model/Batch.h"
#include "model/LoadConfig.h"
#include "persistence/EncryptionCode.h"
#include "server/OwnServer.h"
#include "shell/Names.h"
#include "shell/NoticeText.h"
#include "shell/developers/LifeGame.h"
#include "tests/MainScene.h"
#include <gmock/gmock.h>

using testing::HasSubstr;

namespace {

// Builds long logs from one short line. A count of zero or less gives an empty string.
std::string Repeated(const std::string& text, int times) {
    std::string all;
    for (int i = 0; i < times; i++)
        all += text;
    return all;
}

}

// Seven characters pass and eight are refused. The four rare characters are refused too: each
// takes two UTF-16 units, so they count as 4 × 2 = 8, although they are only four code points.
// Blank characters alone count as no name, but one between two letters is allowed.
TEST(Names, AreRefusedForWhatTheyHold) {
    struct Case {
        std::string name, banned;
        NameFault fault;
    };
    // The banned words are one string, divided by "+". An empty list or the empty pieces in "官方++"
    // must ban nothing, since an empty word is found inside every name and would refuse them all.
    for (const auto& [name, banned, fault] : std::vector<Case>{{"云中剑客一二三", "官方+管理", NameFault::None},
                                                               {"云中剑客一二三四", "官方", NameFault::Length},
                                                               {"𠮷𠮷𠮷𠮷", "官方", NameFault::Length},
                                                               {"", "官方", NameFault::Length},
                                                               {"\u3000\u200b ", "", NameFault::Length},
                                                               {"云\u3000客", "", NameFault::None},
                                                               {"我是官方人", "管理+官方", NameFault::Word},
                                                               {"云中剑客", "官方++", NameFault::None},
                                                               {"<b>云", "", NameFault::Sign},
                                                               {"云-客", "", NameFault::Sign},
                                                               {"a_b", "", NameFault::Sign}})
        EXPECT_EQ(FaultOf(name, banned), fault) << name;
}

// Both switches are set before either ends, so the second one finds the value already false. If
// each simply put back what it had found, ending the first would turn saving on too early, and
// ending the second would then leave it off for good.
TEST(Batches, KeepTheirSwitchWhoeverEndsFirstAndLeaveItAsItWas) {
    for (int first : {0, 1}) {
        bool saving = true;
        // Optionals let the loop end the two switches in either order, which plain local variables
        // could not do, as those end in reverse order of their creation.
        std::optional<ScopedSwitch> batches[2];
        for (auto& batch : batches)
            batch.emplace(saving, false);
        batches[first].reset();
        EXPECT_FALSE(saving) << "the other has taken a price, and not given all that it buys";
        batches[1 - first].reset();
        EXPECT_TRUE(saving);
    }
}

TEST(BattleLog, IsCutToItsLastLines) {
    // The first log has 159 + 1 = 160 lines and keeps its last 148. The second has 140 lines and
    // comes back whole, so being longer than the number passed in is not by itself a reason to
    // cut.
    EXPECT_EQ(TrimmedLog(Repeated("一\n", 159) + "二", 128), Repeated("一\n", 147) + "二");
    EXPECT_EQ(TrimmedLog(Repeated("一\n", 139) + "二", 128), Repeated("一\n", 139) + "二");
    // The third line ends a colour that began on a line that was cut off earlier.
    EXPECT_EQ(TrimmedLog("一\n二\n三</color>\n四\n五\n六", 128), "二\n三</color>\n四\n五\n六");
}

TEST(Notice, IsCutForItsReaders) {
    // The text is divided first by "^", then the last part by "￥", and the last piece of that by
    // "(". Counting from zero, parts 0 and 3 give the greeting and the news, and part 4 holds the
    // gifts, one to a line. The line without a gift code, "说明", makes no entry.
    auto notice = NoticeText::Read("欢迎^30^x^今日^新手礼包VIP666[面包*5]\r\n说明\r\n旧礼包999999[面包]\r\n^再见"
                                   "￥12345￥http://group￥a(h1(up(x(h4(h5");
    EXPECT_EQ(notice.greeting + notice.news + notice.closing, "欢迎今日再见");
    EXPECT_EQ(notice.group + notice.groupLink + notice.up, "12345http://groupup");
    auto gifts = notice.Gifts();
    ASSERT_EQ(gifts.size(), 2U);
    EXPECT_EQ(gifts[0].code, "VIP666");
    EXPECT_EQ(gifts[1].code, ""); // never offered, but it keeps its place in the list
    // Spaces, full-width brackets and a bracketed label around the code must not end up in it. The
    // four "^" put the line into part 4, where gifts are looked for.
    for (const char* line : {"礼包 VIP666 [面包]", "礼包VIP666【面包】", "礼包　VIP666　［面包］", "【礼包】VIP666"})
        EXPECT_EQ(NoticeText::Read(std::string("^^^^") + line).Gifts().at(0).code, "VIP666") << line;
    // The arguments are not positions in the list: 22, 23 and 28 lead to the pieces h1, h4 and h5,
    // which stand at 1, 4 and 5. A notice that lacks those pieces gives an empty string.
    EXPECT_EQ(notice.HallOfFame(22) + notice.HallOfFame(23) + notice.HallOfFame(28), "h1h4h5");
    EXPECT_EQ(NoticeText::Read("只有一句").HallOfFame(1), "");
}

TEST_F(MainScene, ANamedRoleIsThereAgainAfterARestart) {
    EXPECT_TRUE(At("StartGame").IsVisible());
    // The "<" makes this name a refused one, so the start window has to stay open and no file may
    // be written.
    NameRole("官<方");
    EXPECT_TRUE(At("StartGame").IsVisible());
    EXPECT_FALSE(std::filesystem::exists(PlayerInfo::filepath)) << "a role without a name is nobody's";

    // The blanks around the name are dropped before it is kept, as the comparison after the
    // restart shows.
    NameRole(" 云中剑客 ");
    EXPECT_FALSE(At("StartGame").IsVisible());
    auto bread = std::make_shared<Item>();
    // The "#" in the item's name has to survive being packed and read again.
    bread->nickName = "面包#1";
    Player::current->bag.itemList.push_back(bread);
    Game().SaveGame(false);

    Restart();
    EXPECT_FALSE(At("StartGame").IsVisible());
    EXPECT_EQ(Player::current->nickName, "云中剑客");
    EXPECT_EQ(Player::current->log->mod, "");
    // An assertion that ends the test, because the next line would read past the end of an empty
    // list.
    ASSERT_EQ(Player::current->bag.itemList.size(), 1U);
    EXPECT_EQ(Player::current->bag.itemList[0]->nickName, "面包#1");
}

TEST_F(MainScene, WhatCameSinceTheLastSaveIsKeptWhenThePlayerLeaves) {
    NameRole("云中剑客");
    // Nothing saves explicitly after this, so the gold can only outlast the restart if leaving the
    // game stores it.
    Player::current->SetGold(4321);
    ZederAvar::instance->BtnQuitClick(true);
    Answer();
    EXPECT_TRUE(Application::IsQuitting());
    Application::Quit(false);

    Restart();
    EXPECT_EQ(Player::current->Gold(), 4321);
}

TEST_F(MainScene, AGameThatIsKilledLosesAMinuteAtMost) {
    NameRole("云中剑客");
    for (double gold : {4321, 8765}) {
        Player::current->SetGold(gold);
        // At 60 frames a second this is 61 seconds, just over the minute that may be lost. The
        // second round shows that saving goes on: if the game had saved only once, 4321 would come
        // back instead of 8765.
        Frames(61 * 60);
    }
    Restart();
    EXPECT_EQ(Player::current->Gold(), 8765);
}

TEST_F(MainScene, AConfirmedActionRunsOnce) {
    // One counter serves all three questions. The muted and the cancelled one must add nothing and
    // the accepted one exactly 1, so a stray run from any of them shows in the final count.
    int runs = 0;
    {
        SilentBatch muted;
        Game().Confirm("静音", [&] { runs++; });
        EXPECT_EQ(Dialog(), "");
    }
    Game().Confirm("继续？", [&] { runs++; });
    Answer("Cancel");
    EXPECT_EQ(Dialog(), "");
    Game().Confirm("继续？", [&] { runs++; });
    // The button is looked up once and kept, so that the second press reaches the same button
    // although the first has already answered the dialog. This is what a quick double click does.
    Button& agree = *ZederAvar::instance->notifier->OpenDialog()->At("Return").Get<Button>();
    agree.Press();
    agree.Press();
    EXPECT_EQ(runs, 1);
}

TEST_F(MainScene, DialogsSpeakToThePlayer) {
    Notifier& notifier = *ZederAvar::instance->notifier;
    // A raw server error and an empty message are both replaced by one general sentence. A
    // question that merely contains "token" is shown as it is, so the replacement must not apply
    // to what Confirm asks.
    notifier.ShowTip("500 Internal Server Error: token");
    EXPECT_EQ(Dialog(), "服务器繁忙，耐心等待公告或者联系群主。。。");
    notifier.ShowTip("");
    EXPECT_EQ(Dialog(), "服务器繁忙，耐心等待公告或者联系群主。。。");
    Game().Confirm("转让给 token", [] {});
    EXPECT_EQ(Dialog(), "转让给 token") << "a player's name must not hide the question";
    notifier.QuestionLog(7, "坏了");
    EXPECT_EQ(Dialog(), "<color=red>坏了\n错误代码:007</color>");
    // A hundred tips in a row must not leave a hundred objects behind: the root has to stay below
    // 60 children.
    for (int i = 0; i < 100; i++)
        notifier.ShowTip("还在");
    EXPECT_LT(At("").ChildCount(), 60);
}

TEST_F(MainScene, WhoWantsToSeeMoreHasAWiderCanvas) {
    // A wanted value within the limits becomes a width of three quarters of it: 650 × 0.75 = 487.5
    // and 1000 × 0.75 = 750. Both 199 and 1001 lie outside and give the usual 540.
    for (auto [wanted, width] : {std::pair{199, 540.F}, {650, 487.5F}, {1000, 750.F}, {1001, 540.F}}) {
        // The least width is shared by the whole program, so each round starts from the default.
        // Otherwise a refused value could pass or fail because of the round before it.
        Canvas::leastWidth = Canvas::Width;
        Preferences::SetInt("Resolution2", wanted);
        ZederAvar::instance->SetResolution();
        EXPECT_FLOAT_EQ(Canvas::Fit(540, 960).size.width, width) << wanted;
    }
    Canvas::leastWidth = 675;
    // With 675 as the least width the height is 675 × 16 / 9 = 1200 units, so 1080 pixels give a
    // scale of 0.9. The 850 units of width then cover 765 pixels of the monitor.
    Canvas monitor = Canvas::Fit(1920, 1080);
    EXPECT_FLOAT_EQ(monitor.scale, 0.9F);
    EXPECT_FLOAT_EQ(monitor.size.width, 850) << "it takes as much of the screen as before";
    Canvas::leastWidth = Canvas::Width;
}

TEST_F(MainScene, DevelopersKeysDoNothingForAPlayer) {
    Input::PressKey("G");
    Input::PressKey("Space");
    Frames(1);
    EXPECT_FALSE(At("GoldFinger").IsShown());
    EXPECT_EQ(Clock::Scale(), 1);
}

TEST(Life, GoesOnByItsRules) {
    using Grid = LifeGame::Grid;
    // A row of three turns upright: its ends have one neighbour and die, while the cells above and
    // below its middle have three and are born. Cells past the edge count as dead; if the grid
    // wrapped round, every empty cell here would have three neighbours.
    EXPECT_EQ(LifeGame::Next(Grid{{0, 0, 0}, {1, 1, 1}, {0, 0, 0}}), (Grid{{0, 1, 0}, {0, 1, 0}, {0, 1, 0}}));
    // Each living cell has one neighbour and dies, and each empty one has two, which is too few
    // for a birth. The empty grid on the next line must come back empty, without its first row
    // being read.
    EXPECT_EQ(LifeGame::Next(Grid{{1, 0}, {0, 1}}), (Grid{{0, 0}, {0, 0}}));
    EXPECT_EQ(LifeGame::Next(Grid{}), Grid{});
}

TEST_F(MainScene, AnOlderSaveIsBroughtUpToDate) {
    NameRole("云中剑客");
    Player::current->level = 150;
    // The 200 older entries are to be dropped, while the 100 newer ones in front of them and the
    // sign-in added at the end stay, which makes the 101 counted below.
    Player::current->active.assign(200, "last week_105547");
    Player::current->active.insert(Player::current->active.begin(), 100, "this week_105548");
    Player::current->active.push_back("2023-11-14 00:00签到神装");
    Player::current->xo->oldAcTime.clear();
    Player::current->mo->YB3 = 5;
    Player::current->heart8.skill1.use = true;
    for (const char* item : {"筑基丹", "昊元丹", "培婴丹", "化神丹", "造化丹", "技能·真·天罚"})
        Player::current->bag.AddItem(*GetItem(item, ByName), true, 3, 1);
    Game().SaveGame(false);
    // Reads the saved strings back so that the role can be unpacked, given an older version and
    // leaving time, and packed again. Equipment and bag are written back just as they were read.
    PlayerInfo::ReadGame(true);
    Player stored = Unpack<Player>(PlayerInfo::player).value();
    stored.log->version = "1.1.5";
    stored.log->exittime = "2023-11-14 22:00";
    PlayerInfo::SaveGame(Pack(stored), PlayerInfo::equipment, PlayerInfo::bag);

    Restart();
    auto has = [](const char* name) { return Player::current->bag.FindItem(name) != nullptr; };
    EXPECT_FALSE(has("筑基丹") || has("昊元丹") || has("培婴丹") || has("化神丹"));
    EXPECT_TRUE(has("造化丹"));
    EXPECT_TRUE(has("技能·真·天罚")) << "it still raises what the role has learned";
    EXPECT_EQ(Player::current->active.size(), 101U);
    EXPECT_EQ(Player::current->active.front(), "this week_105548");
    EXPECT_EQ(Player::current->mo->YB3, 0);
    // The welcome and the four removed items are told in separate dialogs in this order. Each must
    // be answered, and a frame must pass, before the next can be read.
    for (const char* news : {"欢迎回来", "筑基丹", "昊元丹", "培婴丹", "化神丹"}) {
        EXPECT_THAT(Dialog(), HasSubstr(news));
        Answer();
        Frames(1);
    }

    // The new month's reset happens only once.
    Player::current->mo->YB3 = 5;
    Game().SaveGame(false);
    Restart();
    EXPECT_EQ(Player::current->mo->YB3, 5);
}

TEST_F(MainScene, ALateRoleIsRepairedAfterAnOldVersionAlone) {
    NameRole("云中剑客");
    Player::current->level = 300;
    Game().SaveGame(false);
    PlayerInfo::ReadGame(true);
    Player stored = Unpack<Player>(PlayerInfo::player).value();
    // Only the first version lowers the level. Versions have to be compared number by number: as
    // text "2.10.0" would come before "2.2.77" and be repaired as well. An empty version is not
    // taken for an old one.
    for (auto [version, level] : {std::pair{"2.2.77", 299.F}, {"2.10.0", 300.F}, {"3.7.0", 300.F}, {"", 300.F}}) {
        stored.log->version = version;
        // The same unpacked role, still at level 300, is written in every round, so a repair made
        // in one round does not carry over to the next.
        PlayerInfo::SaveGame(Pack(stored), PlayerInfo::equipment, PlayerInfo::bag);
        Restart();
        EXPECT_EQ(Player::current->level, level) << version;
    }
}

TEST_F(MainScene, ADamagedBagIsNotTakenForAChangedOne) {
    NameRole("云中剑客");
    Player::current->level = 50;
    Game().SaveGame(false);
    PlayerInfo::ReadGame(true);
    // Only the first 12 bytes of the bag are kept while the role itself is written whole. Its
    // level must survive, and the unreadable bag must not leave a mark in mod.
    PlayerInfo::SaveGame(PlayerInfo::player, PlayerInfo::equipment, PlayerInfo::bag.substr(0, 12));
    Restart();
    EXPECT_EQ(Player::current->level, 50);
    EXPECT_EQ(Player::current->log->mod, "");
}

TEST_F(MainScene, AFolderThatTakesNothingIsNotSaidToKeepTheRole) {
    NameRole("云中剑客");
    Player::current->level = 50;
    Game().SaveGame(false);
    // Puts a folder that is not empty where the save's temporary file belongs, so that file can't
    // be created. With the server keeping nothing either, the role has no place left, and the
    // second dialog must say so instead of calling it unaffected.
    std::filesystem::create_directories(PlayerInfo::filepath + ".new/full");
    OwnServer::mishap.keepsNothing = true;
    Restart();
    EXPECT_THAT(Dialog(), HasSubstr("存档写入失败"));
    Answer();
    Frames(2);
    EXPECT_THAT(Dialog(), testing::AllOf(HasSubstr("退出后也不会保留"), testing::Not(HasSubstr("不受影响"))));
    Log::TakeErrors();
}

TEST_F(MainScene, TheOuterFieldLeadsBackToTheLog) {
    NameRole("云中剑客");
    Player::current->level = 255;
    Press("UpFunction/FunctionBar_Fight/Button (6)");
    Frames(1);
    EXPECT_TRUE(At("Fight/OutField").IsVisible());
    Press("Fight/OutField/Return");
    Frames(1);
    EXPECT_FALSE(At("Fight/OutField").IsVisible());
    EXPECT_TRUE(At("Fight/BigLog").IsVisible());
}

TEST_F(MainScene, ToastsStandOnNothingThatCanBePressed) {
    auto screen = Screen::InMemory(540, 960);
    NameRole("云中剑客");
    Frames(500);
    Notifier& notifier = *ZederAvar::instance->notifier;
    notifier.CloseDialog();
    Press("Notice/Return");
    Player::current->level = 120;
    // Sixty pieces of equipment fill the list on that page, so that there are things to press
    // where the toasts might otherwise stand over empty space.
    for (int piece = 0; piece < 60; piece++)
        Equipment::Customized(0, 260);
    // Raises four toasts and probes the area of their pile for anything that can be pressed
    // beneath it. The pile must have a height and lie within the root, since the probing of an
    // empty area would find nothing and prove nothing.
    auto expectClear = [&](const char* page) {
        for (int i = 0; i < 4; i++)
            notifier.ShowRollTip("得到面包*1");
        Frames(1);
        Rect pile = At("TipPool").Place();
        EXPECT_TRUE(pile.height > 0 && At("").Place().Holds(pile)) << page;
        // Probes every 16 units, starting 1 inside the edge, so a control of 16 by 16 units or
        // more that lies wholly under the pile can't slip between the points. A touched object
        // counts if it or anything above it is a control. A failure leaves only this lambda, and
        // the remaining pages are still checked.
        for (float y = pile.y + 1; y < pile.Bottom(); y += 16)
            for (float x = pile.x + 1; x < pile.Right(); x += 16)
                if (Object* under = Input::ObjectTouchedAt({x, y}); under && under->name != "Beside")
                    ASSERT_FALSE(under->GetAbove<Control>()) << page << ": " << under->Path();
    };
    expectClear("the maps");
    EXPECT_TRUE(At("Fight/BigLog").Place().Holds(At("TipPool").Place()));
    for (const char* button : {"DownFunction/Role", "DownFunction/Article", "UpFunction/FunctionBar_Article/Equipment",
                               "DownFunction/Other", "Top/SettingPanel"}) {
        Press(button);
        expectClear(button);
    }
    notifier.ShowTip("背包已满");
    expectClear("a dialog");
    EXPECT_GT(At("TipPool").Index(), notifier.OpenDialog()->Index());
}

TEST_F(MainScene, TheLogShowsItsNewestLineHoweverManyCameAtOnce) {
    auto screen = Screen::InMemory(540, 960);
    NameRole("云中剑客");
    auto& log = *At("Fight/BigLog/Viewport").Get<ScrollView>();
    // Starts at one end, at the other and halfway, because the log has to follow new lines
    // wherever the player had scrolled to. Position 1 is the end with the newest line.
    for (float before : {0.f, 1.f, 0.5f}) {
        log.ScrollTo(before);
        for (int i = 0; i < 30; i++)
            Game().ShowRollTip("一行");
        Screen::Arrange();
        EXPECT_EQ(log.Position(), 1) << before;
    }
}

TEST_F(MainScene, TheEnergyBelowTheMapsFollowsTheRoles) {
    NameRole("云中剑客");
    Player::current->SetEnergy(50'000);
    Frames(120);
    EXPECT_TRUE(At("Fight/BigLog/Energy").IsVisible());
    // Amounts are shown in units of 万, ten thousand, with one decimal: 50,000 / 10,000 = 5.0.
    EXPECT_EQ(At("Fight/BigLog/Energy").Text(), "精力 5.0万");
}

TEST_F(MainScene, AdviceStaysInTheLogAndWaitsForTheEndOfABatch) {
    NameRole("云中剑客");
    ZederAvar::instance->notifier->CloseDialog();
    {
        // Speeches given during the batch are held back even when a frame passes. Once it has
        // ended they come up as dialogs, and the log has both with the speaker's name and without
        // the size tags.
        SilentBatch batch;
        Game().ShowGuide("<size=23>去英雄墓园</size>", true, false);
        Game().ShowGuide("去荒冢", true, false);
        Frames(1);
        EXPECT_EQ(Dialog(), "");
    }
    Frames(1);
    EXPECT_EQ(Dialog(), "<size=23>去英雄墓园</size>");
    EXPECT_TRUE(At("Fight/BigLog/Viewport/Content").Text().ends_with("村长：去英雄墓园\n村长：去荒冢"));
}

TEST_F(MainScene, ASpeechIsNeitherCutOffByTheNextNorLostToATip) {
    NameRole("云中剑客");
    ZederAvar::instance->notifier->CloseDialog();
    Game().ShowGuide("去打造", true, false);
    Frames(1);
    Game().ShowGuide("去加群", true, false);
    EXPECT_EQ(Dialog(), "去打造");
    Answer();
    Frames(1);
    EXPECT_EQ(Dialog(), "去加群");
    // The tip arrives while the second speech is still open. One answer must do away with the tip
    // alone and bring that speech back, which then needs an answer of its own.
    Game().ShowTip("通关了");
    Answer();
    Frames(1);
    EXPECT_EQ(Dialog(), "去加群");
    Answer();
    Frames(1);
    EXPECT_EQ(Dialog(), "");
}

// Speeches pile up when stored experience becomes ten levels within a second.
TEST_F(MainScene, SpeechesThatPileUpAreEachSaidOnceAndEscapeClosesThem) {
    NameRole("云中剑客");
    ZederAvar::instance->notifier->CloseDialog();
    // Two of the five repeat a speech that is still open or waiting. They are dropped, and the
    // rest keep the order in which they first came.
    for (const char* speech : {"锁上", "上限", "扫荡", "上限", "锁上"})
        Game().ShowGuide(speech, true, false);
    for (const char* speech : {"锁上", "上限", "扫荡"}) {
        EXPECT_EQ(Dialog(), speech);
        Input::PressKey("Escape");
        Frames(2);
    }
    EXPECT_EQ(Dialog(), "");
}

TEST_F(MainScene, TheSectWindowGivesWayToADialogAndComesBack) {
    auto screen = Screen::InMemory(540, 960);
    NameRole("云中剑客");
    Answer();
    Game().ChangeArt();
    Game().ShowTip("通关了");
    Frames(2);
    // The window is made fully transparent while the dialog is up, and its alpha returns to 1
    // after the answer.
    EXPECT_EQ(At("SelectArt").Alpha(), 0);
    Answer();
    Frames(2);
    EXPECT_EQ(At("SelectArt").Alpha(), 1);
}

TEST_F(MainScene, APageIntroducesItselfByADialogOnlyOnce) {
    NameRole("云中剑客");
    Press("UpFunction/FunctionBar_Fight/Button (4)");
    EXPECT_THAT(Dialog(), HasSubstr("挖矿"));
    Answer();
    Press("UpFunction/FunctionBar_Fight/Button (4)");
    EXPECT_EQ(Dialog(), "");
}

namespace {
// A panel that writes down the tabs it hears of, refuses one of them, and changes the role just
// before it is saved.
struct Listener : Panel {
    void TabChosen(const std::string& tab) override { heard += tab + " "; }
    void BeforeSave(Player& role) override { role.rongyu = 7; }
    bool AllowsTab(const std::string& tab) override { return tab != "Shop"; }
    std::string heard;
};
}

TEST_F(MainScene, AHiddenPanelThatTheShellDoesNotKnowHearsOfTabsAndSaves) {
    NameRole("云中剑客");
    Object& window = At("").Create("New");
    // Hidden before the panel is added, because calls about tabs and saves must reach it all the
    // same. The refused "Shop" is missing from what it heard, and the 7 it sets in BeforeSave must
    // be part of the stored role.
    window.Hide();
    auto& listener = window.Add<Listener>();
    for (std::string tab : {"Role", "Shop", "Article"})
        Press("DownFunction/" + tab);
    EXPECT_EQ(listener.heard, "Role Article ");
    Game().SaveGame(false);
    Restart();
    EXPECT_EQ(Player::current->rongyu, 7);
}

TEST_F(MainScene, ASaveThatFailsIsToldOnceEvenInASilentBatch) {
    NameRole("云中剑客");
    Answer();
    std::filesystem::create_directories(PlayerInfo::filepath + ".new/in the way");
    {
        // Tips are muted only while the save fails, yet the failure must still be shown once the
        // switch has ended. The second failing save brings neither a new dialog nor a second error
        // in the log.
        ScopedSwitch muted(World::noshowtip, true);
        Game().SaveGame(false);
    }
    Frames(1);
    EXPECT_THAT(Dialog(), HasSubstr("存档写入失败"));
    Answer();
    Game().SaveGame(false);
    EXPECT_THAT(Dialog(), testing::Not(HasSubstr("存档写入失败")));
    EXPECT_EQ(Log::TakeErrors().size(), 1U);
}

TEST_F(MainScene, ARoleThatIsNoLongerSavedIsToldSoOnce) {
    NameRole("云中剑客");
    Answer();
    // This name serves as a marker: if any of the refused saves got through, the reload would
    // bring it back instead of the old one.
    Player::current->nickName = "不再保存";
    // The pairs point into the current role, so it must not be replaced during the loop. The first
    // value stays too high in the second round, and the new reason must be told nevertheless, each
    // reason once.
    for (auto [value, reason] : {std::pair{&Player::current->ce2, "战力超出"}, {&Player::current->level, "等级超出"}}) {
        *value = 2e32F;
        Game().SaveGame(false);
        Game().ShowTip("购买成功");
        Answer();
        ZederAvar::instance->notifier->PaceToasts();
        EXPECT_THAT(Dialog(), HasSubstr(reason));
        Answer();
        Game().SaveGame(false);
        EXPECT_EQ(Dialog(), "");
    }
    Reload();
    EXPECT_EQ(Player::current->nickName, "云中剑客");
}

TEST_F(MainScene, ToastsStayAsLongWhateverTheFrames) {
    auto screen = Screen::InMemory(540, 960);
    NameRole("云中剑客");
    Answer();
    // Gives earlier toasts time to go. The measuring loop waits until no toast at all is shown, so
    // one left over would lengthen the result.
    Frames(600);
    Press("Notice/Return");
    // The seconds until the last of that many toasts is gone.
    auto stay = [&](int toasts, double frame) {
        for (int toast = 0; toast < toasts; toast++)
            Game().ShowRollTip("元宝不足");
        double start = Clock::Real();
        while (std::ranges::any_of(At("TipPool").Children(), [](const Object* toast) { return toast->IsShown(); }))
            Scene::Advance(frame);
        return Clock::Real() - start;
    };
    for (double frame : {1.0 / 60, 1.0 / 144}) {
        // Three toasts take about a second longer than one, not three times as long. The tolerance
        // of 0.05 seconds is three frames at 60 a second and about seven at 144, so durations
        // counted in frames would fail at one of the two rates.
        EXPECT_NEAR(stay(1, frame), 1.77, 0.05);
        EXPECT_NEAR(stay(3, frame), 2.8, 0.05);
    }
}

TEST_F(MainScene, EscapeTakesBackAQuestionForSomethingTypedBeforeItAsksToQuit) {
    NameRole("云中剑客");
    Answer();
    // With one of these windows open, Escape only closes it and asks nothing. The question about
    // quitting comes when it is pressed again with neither of them open.
    for (const char* window : {"Fight/ClearUp", "TopPanel/BGClick"}) {
        At(window).Show();
        Input::PressKey("Escape");
        Frames(1);
        EXPECT_FALSE(At(window).IsShown());
        EXPECT_EQ(Dialog(), "");
    }
    Input::PressKey("Escape");
    Frames(1);
    EXPECT_THAT(Dialog(), HasSubstr("是否要退出"));
}
