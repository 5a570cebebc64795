/*
 * Plays the game's pages as a player would: presses buttons by their path in the scene, answers
 * dialogs, types into fields, and compares what is shown with the state of the role. Screens
 * prepares the role for the tests, and City opens the outer city on top of that. Where the numbers
 * matter more than the way to them, a test calls the function behind the page directly. Frames and
 * Driver::Play let time pass, and Restart shows what was really saved.
 */
#include "activities/NewDay.h"
#include "engine/Canvas.h"
#include "engine/Draggable.h"
#include "engine/Driver.h"
#include "engine/Input.h"
#include "engine/Preferences.h"
#include "engine/Screen.h"
#include "engine/Sprites.h"
#include "guild/Gang.h"
#include "inventory/FoodCalculator.h"
#include "inventory/QuickEat.h"
#include "model/Calendar.h"
#include "model/LoadConfig.h"
#include "model/Portraits.h"
#include "screens/DivineBeast.h"
#include "screens/OutCity.h"
#include "screens/RoleFacts.h"
#include "screens/RolePanel.h"
#include "server/WaitNote.h"
#include "shell/GameWorld.h"
#include "shell/NoticeText.h"
#include "shell/ScreenWidth.h"
#include "tests/MainScene.h"
#include "tests/TheRole.h"
#include <gmock/gmock.h>

namespace {

using testing::ElementsAre, testing::HasSubstr;

// The value of the first fact of that name; "none" without one.
std::string Value(const Facts& facts, const std::string& name) {
    auto found = std::ranges::find(facts, name, &Fact::name);
    return found == facts.end() ? "none" : found->value;
}

// A grown role with an empty bag in the real game.
class Screens : public MainScene {
protected:
    // Level 300 is above the 130 that guilds ask for and below the 399 for pets and the arena;
    // tests of those limits set their own. The dialog is closed so that Dialog() tells what the
    // test itself caused.
    Screens() {
        NameRole("云中剑客");
        Role().level = 300;
        Role().bag.itemList.clear();
        ZederAvar::instance->notifier->CloseDialog();
    }
    // leastWidth is static and outlives the scene, so a width chosen in one test would reach the
    // next.
    ~Screens() override { Canvas::leastWidth = Canvas::Width; }

    std::string Log() { return At("Fight/BigLog/Viewport/Content").Text(); }
    void Type(const std::string& path, const std::string& text) {
        // Set alone is not the end of typing, so the handler that takes over the text is called as
        // well.
        auto* field = At(path).GetBelow<InputField>();
        field->Set(text);
        field->onEndEdit.Call(text);
    }
};

// ---- the role's pages

TEST_F(Screens, TheRealmIsNamedByItsLastLevelOrElseByTheStage) {
    // At 59.9 the level names the realm although the stage is 5; at 60 the stage decides, 0 for 炼气
    // and 1 for 筑基. Stages without a name, such as 24 and -100, fall back to the first realm.
    for (auto [level, stage, title] : {std::tuple{59.9f, 5, "[炼气](可突破)"},
                                       {60, 0, "[炼气]"},
                                       {60, 1, "[筑基]"},
                                       {255, 7, "[大乘](可突破)"},
                                       {999, 22, "[主宰](可突破)"},
                                       {1000, 23, "[天道]"},
                                       {1000, 24, "[炼气]"},
                                       {1, -100, "[炼气]"}}) {
        Role().level = level;
        Role().rb = static_cast<Rebirth>(stage);
        EXPECT_EQ(RealmTitle(Role()), title) << level << " " << stage;
    }
}

TEST_F(Screens, ValuesAreWholeUpToTheirLimitAndTheImmortalRealmTellsItsOwn) {
    Player& role = Role();
    // 1e8 is still written out in full and 2e8 is shortened to 2.0亿, while 元宝 stays whole even at
    // 3e9.
    role.attack2 = 1e8f;
    role.defence2 = 2e8f;
    role.SetyB(3e9);
    auto [left, right] = StatusDetails(role);
    EXPECT_EQ(Value(left, "攻击"), "100000000");
    EXPECT_EQ(Value(left, "防御"), "2.0亿");
    EXPECT_EQ(Value(right, "元宝"), "3000000000");
    EXPECT_EQ(Value(right, "狗粮"), "none");

    role.mo->soarState = 1;
    role.mo->LT[4].lv = 3;
    role.mo->HN1 = role.mo->HN2 = 1;
    role.mo->kenl.gl = 5;
    role.mo->kenl.sgl = 7;
    // The value changes over at 27000 draws: one fewer still shows gl, which is 5, and from there
    // on it is sgl, 7.
    for (auto [draws, food] : {std::pair{26'999, "5"}, {27'000, "7"}}) {
        role.mo->petinfo.kennel = draws;
        EXPECT_EQ(Value(StatusSummary(role).right, "狗粮"), food);
    }
    TwoColumns soaring = StatusDetails(role);
    EXPECT_EQ(Value(soaring.left, "最终伤害"), "1.50%");
    EXPECT_EQ(Value(soaring.left, "专属"), "虎年专属[传说]");
    EXPECT_EQ(Value(soaring.right, "专属"), "未获得兔年专属");
    EXPECT_EQ(Value(soaring.right, "命中"), "none");
}

TEST_F(Screens, BonusesAreListedWhereThereAreAny) {
    Player& role = Role();
    role.SetSky3(0);
    Put("古兰玉", 1);
    Facts facts = BonusFacts(role);
    EXPECT_EQ(Value(facts, "通天塔加成"), "none");
    EXPECT_EQ(Value(facts, "古兰玉加成"), "none");
    EXPECT_EQ(Value(facts, "黑市重置次数"), "30");

    role.SetSky3(1);
    Put("古兰玉", 1);
    role.SetVipscore2(9e6);
    role.speExp = 1.15f;
    role.log->iconlist = "101+205+";
    facts = BonusFacts(role);
    EXPECT_EQ(Value(facts, "通天塔加成"), "全属性+100(1层)");
    EXPECT_EQ(Value(facts, "古兰玉加成"), "全属性+6");
    EXPECT_EQ(Value(facts, "黑市重置次数"), "50");
    EXPECT_EQ(Value(facts, "经验加成"), "15%[帮会加成]");
    EXPECT_EQ(Value(facts, "解锁头像"), "2/100");

    role.cardlv = true;
    role.log->vipstartdate30 = "2023-11-15"; // the day up to which it has paid
    role.log->vipenddate30 = "2023-11-20";
    // From the 15th to the 20th is 5 days; the card whose dates were not set shows 无.
    EXPECT_EQ(CardFacts(role), (Facts{{"黄金月卡", "5天"}, {"钻石月卡", "无"}, {"累计签到", "1次"}}));
}

TEST_F(Screens, GuildsOpenAWeekAfterTheFirstDayBeganAndAtTheirLevel) {
    // Without a sign-in the week counts from the start of the present day: the 15th at 6 o'clock
    // gives the 22nd at midnight.
    DateTime now(2023, 11, 15, 6);
    Role().log->signlist.clear();
    EXPECT_EQ(GuildsOpenAt(Role(), now), DateTime(2023, 11, 22));

    Role().log->signlist = {"2023-11-09 23"};
    OpenPage("Role", "Button (5)");
    EXPECT_EQ(Dialog(), "此功能将于 2023-11-16 00:00 开放并且等级需要达到130级");
    // Counted from the 8th, the week was over when the 15th began, so the level is the next thing
    // asked for: 129 is refused and 130 gets in.
    Role().log->signlist = {"2023-11-08 23"};
    Role().level = 129;
    OpenPage("Role", "Button (5)");
    EXPECT_EQ(Dialog(), "130级才能加入帮派");
    EXPECT_TRUE(At("Role/State").IsVisible());
    Role().level = 130;
    OpenPage("Role", "Button (5)");
    EXPECT_TRUE(At("Role/Gang").IsVisible());
}

TEST_F(Screens, TheDetailsLeadBackToThePageTheyWereOpenedFrom) {
    Press("DownFunction/Other");
    Press("UpFunction/FunctionBar_Other/Set");
    Press("Top/DetailInfo");
    EXPECT_TRUE(At("Role/State/BGClick").IsVisible());
    Press("Role/State/BGClick/Return");
    EXPECT_TRUE(At("Other/Set").IsVisible());

    // The details lie inside Role/State, so on the way back from there the page itself stays and
    // just BGClick goes away.
    Press("DownFunction/Role");
    Press("Top/DetailInfo");
    Press("Role/State/BGClick/Return");
    EXPECT_TRUE(At("Role/State").IsVisible());
    EXPECT_FALSE(At("Role/State/BGClick").IsVisible());
}

TEST_F(Screens, ALookAtTheDetailsLeavesTheSpeedPowder) {
    auto state = [&] { return std::pair(Role().quickFight, Clock::Scale()); };
    for (auto [tab, speed] : {std::pair<std::string, int>{"Fight", 10}, {"Article", 1}, {"Shop", 1}, {"Other", 1}}) {
        Press("DownFunction/" + tab);
        Role().quickFight = true; // as after the speed powder, taken on this tab
        Game().SetTime(speed);
        Press("Top/DetailInfo");
        EXPECT_EQ(state(), std::pair(true, static_cast<float>(speed))) << tab;
        Press("Role/State/BGClick/Return");
        EXPECT_TRUE(At(tab).IsVisible());
        EXPECT_EQ(state(), std::pair(true, static_cast<float>(speed))) << tab;
    }
    // Leaving by a tab or a list, and not by Return, does end the powder: quickFight is false and
    // the clock is back at 1.
    for (const char* way : {"UpFunction/FunctionBar_Role/Button", "UpFunction/FunctionBar_Role/Button (2)",
                            "DownFunction/Role", "DownFunction/Article"}) {
        Press("DownFunction/Fight");
        Role().quickFight = true;
        Press("Top/DetailInfo");
        Press(way);
        EXPECT_EQ(state(), std::pair(false, 1.f)) << way;
        EXPECT_FALSE(At("Role/State/BGClick").IsShown()) << way;
    }
}

TEST_F(Screens, WhoWaitsForTheServerIsToldSoUnlessTheGameAskedByItself) {
    // The release of the input is the moment from which the seconds count. The note lives for the
    // inner block, and the second played after it would still bring a late message to light.
    auto tells = [&](bool byPlayer, double secondsBefore, double secondsWaited) {
        At("Fight/BigLog/Viewport/Content").SetText("");
        Input::Release();
        Driver::Play(secondsBefore);
        {
            WaitNote note(byPlayer);
            Driver::Play(secondsWaited);
        }
        Driver::Play(1);
        return Contains(Log(), "等待服务器");
    };
    // The player is told once the wait lasts past a moment between 0.4 and 0.6 seconds after the
    // release: 0 + 0.6 and 0.4 + 0.2 are enough, 0 + 0.4 is not. A note that begins 0.6 seconds
    // after the release no longer counts as his doing, even if it then lasts 2 seconds.
    EXPECT_TRUE(tells(true, 0, 0.6));
    EXPECT_TRUE(tells(true, 0.4, 0.2)) << "after another request";
    EXPECT_FALSE(tells(true, 0, 0.4));
    EXPECT_FALSE(tells(true, 0.6, 2));
    EXPECT_FALSE(tells(false, 0, 2));
}

TEST_F(Screens, AFailedUploadWaitsUntilWhatWasGainedHasBeenRead) {
    // The upload fails here, but its message may not cover the gain: that dialog comes after the
    // other one has been answered.
    Game().SaveGame(true);
    Game().ShowTip("获得灵石*300");
    Driver::Play(0.5);
    EXPECT_EQ(Dialog(), "获得灵石*300");
    Answer();
    Driver::Play(0.1);
    EXPECT_THAT(Dialog(), HasSubstr("云存档没有传上去"));
}

TEST_F(Screens, TheSignInSaysThatItIsDone) {
    LoginRole::instance->notice.emplace().playerData2 = Application::Version();
    OpenPage("Role", "Button (3)");
    EXPECT_EQ(At("Role/Blessing/Sign").Text(), "签到");
    Press("Role/Blessing/Sign");
    Press("Role/Blessing/Sign");
    Driver::Play(0.5); // no ranking comes, and the places last known count
    EXPECT_TRUE(At("SignReceipt").IsVisible());
    EXPECT_FALSE(At("SignPanel").IsVisible());
    EXPECT_EQ(Role().bag.Count("500元宝"), 257);
    OpenPage("Role", "Button (3)");
    EXPECT_EQ(At("Role/Blessing/Sign").Text(), "已签到") << Dialog();
    EXPECT_THAT(Dialog(), HasSubstr("都算数，进度已经保存在本机")) << "only the upload has failed";

    // Moves the server's time on by a day. One frame later the button offers the sign-in again,
    // without the page being reopened.
    LoginRole::instance->ParseTime(static_cast<int>(LoginRole::instance->Now() + DateTime::Day));
    Frames(1);
    EXPECT_EQ(At("Role/Blessing/Sign").Text(), "签到");
}

TEST_F(Screens, OnlyAPickedPortraitOfTheRolesSexIsKept) {
    const std::string picker = "Role/Blessing/IconList/";
    auto top = [this] { return At("Top/Icon").Get<Image>()->Sprite(); };
    Role().sex = true;
    Role().iconpath = 100;
    // The picker goes by number and not by the order of this list: Button (0) is 101 and Button
    // (1) is 120. 205 belongs to the list of the other sex, and x is no number and must be passed
    // over.
    Role().log->iconlist = "120+205+x+101+";
    OpenPage("Role", "Button (3)");
    Press("Role/Blessing/ViewIcon");
    Press(picker + "Button (1)");
    EXPECT_EQ(top(), "icon/Boy/120");
    // A tap shows the portrait at the top at once, and Return without Sure has to take that back.
    Press(picker + "Return");
    EXPECT_EQ(top(), "icon/Boy/100");

    // A woman's portrait that was selected doesn't stay selected in the men's list.
    Press("Role/Blessing/ViewIcon");
    Press(picker + "Sex");
    Press(picker + "Button (0)");
    Press(picker + "Sure");
    EXPECT_THAT(Log(), HasSubstr("无法使用异性头像"));
    Press(picker + "Sex");
    Press(picker + "Sure");
    EXPECT_EQ(Role().iconpath, 100);

    Press(picker + "Button (0)");
    Press(picker + "Sure");
    Restart();
    EXPECT_EQ(Role().iconpath, 101);
    EXPECT_EQ(Sprites::Get(PortraitPath(199)).character, Sprites::Get(PortraitPath(100)).character);
}

TEST_F(Screens, AQuestionWithoutAnAnswerLeadsToTheUpdatePage) {
    Application::Set("storePage", "https://127.0.0.1/game");
    std::ostringstream log;
    // The page that would be opened is written to std::clog, so the test reads it there. The usual
    // buffer has to be back before log goes out of scope, or std::clog would go on writing into a
    // destroyed one.
    std::streambuf* usual = std::clog.rdbuf(log.rdbuf());
    OpenPage("Role", "Button (6)");
    for (const char* button : {"Help/Ask", "Question/Button (4)", "Question/Button (3)"})
        Press(std::string("Role/") + button);
    std::clog.rdbuf(usual);
    Application::Set("storePage", "");
    EXPECT_EQ(log.str(), "opens https://127.0.0.1/game\n");
}

TEST_F(Screens, ALinkOutOfTheGameIsShownOnlyWithAnAddress) {
    OtherPlat& platform = ZederAvar::instance->op;
    auto doors = [&](const std::string& sister, const std::string& group, bool contact) {
        Application::Set("sisterPage", sister);
        platform.url = group;
        platform.addContackGM = contact;
        Panel::Tell(&Panel::NoticeRead, NoticeText());
        Press("Top/DetailInfo");
        std::vector shown{At("Notice/AddGroup").IsShown(), At("Role/State/BGClick/AttHelp").IsShown()};
        OpenPage("Other", "About");
        shown.push_back(At("Other/About/Update").IsShown());
        // Application::Set acts beyond this call, so the address is taken out again.
        Application::Set("sisterPage", "");
        return shown;
    };
    constexpr auto page = "https://127.0.0.1/game";
    // addContackGM alone opens none of the three. A sister page alone opens the help in the
    // details, and with the group's address as well all three are shown.
    EXPECT_THAT(doors("", "", true), ElementsAre(false, false, false));
    EXPECT_THAT(doors(page, "", false), ElementsAre(false, true, false));
    EXPECT_THAT(doors(page, page, true), ElementsAre(true, true, true));
}

TEST_F(Screens, HelpBeginsAtItsFirstPageAndTheQuestionsGoWithIt) {
    OpenPage("Role", "Button (6)");
    Press("Role/Help/Page (7)");
    EXPECT_FALSE(At("Role/Help/Text (1)").IsVisible());
    EXPECT_THAT(At("Role/Help/Text (7)").Text(), HasSubstr("存档"));
    Press("Role/Help/Ask");
    EXPECT_THAT(At("Role/Question/State").Text(), HasSubstr("挑战关卡"));
    Press("Role/Question/Button (2)");
    EXPECT_THAT(At("Role/Question/State").Text(), HasSubstr("三转攻略征集中"));
    // Opening the help again starts over: the question is closed and page 7 has given way to page
    // 1.
    OpenPage("Role", "Button (6)");
    EXPECT_FALSE(At("Role/Question").IsVisible());
    EXPECT_TRUE(At("Role/Help/Text (1)").IsVisible());
    EXPECT_FALSE(At("Role/Help/Text (7)").IsVisible());

    // A name that leads to no page falls back to Role/State.
    At("Role").Get<RolePanel>()->SelectNode("Nowhere");
    EXPECT_TRUE(At("Role/State").IsVisible());
}

// ---- the home

TEST_F(Screens, TheFilterNamesTheLevelBelowWhichItHides) {
    OpenPage("Other", "Set");
    Toggle& filter = *At("Other/Set/Viewport/Content/Filter").GetBelow<Toggle>();
    // The limit is the level less 25, kept between 0 and 255: 20 gives 0, 279 gives 254, 280 gives
    // 255, and 600 would give 575 but stops at 255.
    for (auto [level, hidden] : {std::pair{20.f, "0"}, {279, "254"}, {280, "255"}, {600, "255"}}) {
        Role().level = level;
        // Off first, so that the second call is a change even if the filter was on already.
        filter.Set(false);
        filter.Set(true);
        EXPECT_TRUE(Log().ends_with(std::string("不显示") + hidden + "级以下的地图")) << level;
    }
}

TEST_F(Screens, AWidthOutsideTheLimitsChangesNothingAndTheSliderTakesWholeSteps) {
    OpenPage("Other", "Set");
    // The cases build on each other: a refused text leaves the value stored before it, 0 at first
    // and 650 later. Both ends, 650 and 1000, are allowed, while a fraction or a word is not.
    for (auto [typed, stored] :
         {std::pair{"649", 0}, {"650", 650}, {"1001", 650}, {"700.5", 650}, {"宽", 650}, {"1000", 1000}}) {
        Type("Other/Set/Viewport/Content/SetResolution", typed);
        EXPECT_EQ(Preferences::GetInt("Resolution2"), stored) << typed;
    }
    Press("DragUI");
    Press("DragPanel/SetResolutionButton");
    Slider& slider = *At("DragPanel2/SetResolution/Slider").Get<Slider>();
    EXPECT_EQ(slider.Value(), 1000);
    slider.Set(699.8f);
    EXPECT_EQ(Preferences::GetInt("Resolution2"), 700);
    EXPECT_EQ(Canvas::leastWidth, 525);
}

TEST_F(Screens, TheLargestLettersLeaveTheTabsOnTheScreen) {
    auto screen = Screen::InMemory(540, 960);
    ScreenWidth::Choose(ScreenWidth::Narrowest);
    // The tabs lie below the page, so a page that needs too much height shows itself by pushing
    // their bottom edge past the height of the canvas.
    auto look = [&](const std::string& page) {
        Screen::Arrange();
        EXPECT_LE(At("DownFunction").Place().Bottom(), Canvas::Fit(540, 960).size.height) << page;
    };
    for (const char* page : {"Button", "Button (1)", "Button (2)", "Button (3)", "Button (4)", "Button (6)"}) {
        OpenPage("Fight", page);
        look(page);
    }
    Role().mo->soarState = 1;
    Role().mo->normalLV.assign(20, 1);
    OpenPage("Fight", "Button");
    look("SoarPanel");
    Press("Fight/SoarPanel/NormalLevelItem0");
    look("SoarFightLog");
    OpenPage("Other", "Pet");
    look("Pet");
    OpenPage("Role", "Button (7)");
    // The pages below Node are shown without going through their buttons, and each goes back to
    // its former state before the next one is looked at.
    At("Role/Activity/Main").Hide();
    At("Role/Activity/Node").Show();
    for (Object* page : At("Role/Activity/Node").Children()) {
        bool shown = page->IsShown();
        page->Show();
        look(page->name);
        page->Show(shown);
    }
    Press("DownFunction/Partner");
    Press("Partner/DownFunction/Role");
    Press("Partner/Role/TopFunction/VIP");
    Screen::Arrange();
    EXPECT_LE(At("Partner/DownFunction").Place().Bottom(), At("DownFunction").Place().y);
}

TEST_F(Screens, TheSettingsDoNotSpeakAgainWhenTheHomeIsReopened) {
    OpenPage("Other", "Set");
    Answer();
    Press("DownFunction/Role");
    Press("DownFunction/Other");
    EXPECT_EQ(Dialog(), "");
}

TEST_F(Screens, TheRepairPageBuysScrollsAndCardsBackForNotes) {
    OpenPage("Other", "Fix");
    Put("卷轴·五级速度", 3);
    Put("卷轴·一级速度", 2);
    // The locked scrolls stay, both of them, while the 3 others are bought at 9 notes each, 27 in
    // all.
    Role().bag.FindItem("卷轴·一级速度")->lockItem = true;
    Press("Other/Fix/SpeedClear/Recycle");
    EXPECT_THAT((std::array{Count("卷轴·五级速度"), Count("卷轴·一级速度"), Count("1000元宝")}),
                testing::ElementsAre(0, 2, 27));

    Put("BOSS刷新卡", 5);
    Put("副本重置卡", 5);
    Role().bag.FindItem("副本重置卡")->lockItem = true; // whoever types a number means it
    Press("Other/Fix/RecoveryBOSS");
    EXPECT_FALSE(At("TopPanel/BGClick").IsShown()) << "only for VIPs";
    Role().SetVipscore2(100'000);
    Role().UpdateVIP();
    // The notes add up over the cases: 6 is more than the 5 cards there and -1 is no amount, 2
    // cards bring 2 * 10 = 20, and 5 of the other kind bring 5 * 30 = 150 more, 170 in all.
    for (auto [button, typed, notes] : {std::tuple{"RecoveryBOSS", "6", 0},
                                        {"RecoveryBOSS", "-1", 0},
                                        {"RecoveryBOSS", "2", 20},
                                        {"RecoveryCOPY", "5", 170}}) {
        Press(std::string("Other/Fix/") + button);
        Type("TopPanel/BGClick", typed);
        Press("TopPanel/BGClick/Sure");
        EXPECT_EQ(Count("10000元宝"), notes) << typed;
    }
    Restart();
    EXPECT_THAT((std::array{Count("BOSS刷新卡"), Count("副本重置卡"), Count("10000元宝")}),
                testing::ElementsAre(3, 0, 170));
}

TEST_F(Screens, WhatIsNotYetCollectedIsClearedOnlyWithThePlayersWord) {
    OpenPage("Other", "Fix");
    Role().logcollection.emplace_back();
    // The press only asks; it is the answer to the dialog that clears the list.
    Press("Other/Fix/Collection");
    EXPECT_EQ(Role().logcollection.size(), 1U);
    Answer();
    EXPECT_TRUE(Role().logcollection.empty());
}

TEST_F(Screens, PetsWaitForTheirLevel) {
    for (auto [level, opens] : {std::pair{398.f, false}, {399, true}}) {
        Role().level = level;
        OpenPage("Other", "Pet");
        EXPECT_EQ(At("Other/Pet").IsVisible(), opens);
    }
}

// ---- the floating button and its tools

TEST_F(Screens, TheFloatingButtonKeepsItsPlaceAndStaysOnTheScreen) {
    Point before = At("DragUI").Offset();
    At("DragUI").Get<Draggable>()->onDrag.Call({-100, 300});
    Game().SaveGame(false);
    Restart();
    Frames(2);
    EXPECT_EQ(At("DragUI").Offset(), (Point{before.x - 100, before.y + 300}));

    // A stored place outside the screen is pulled back to the edge: 5000 to the width less 44, and
    // -80 to 0.
    Role().log->draguiposition = {5000, -80, 0};
    Frames(1);
    EXPECT_EQ(At("DragUI").Offset(), (Point{Canvas::Width - 44, 0}));
}

TEST_F(Screens, TheFloatingButtonLiesAboveTheSpeechThatPointsAtItAndNoLonger) {
    Game().ShowGuide("找到@", false, true);
    Frames(1);
    EXPECT_GT(At("DragUI").Index(), ZederAvar::instance->notifier->OpenDialog()->Index());
    Press("DragUI");
    Frames(1);
    EXPECT_EQ(Dialog(), "");
    EXPECT_TRUE(At("DragPanel").IsVisible());
    EXPECT_LT(At("DragUI").Index(), At("DragPanel").Index());
}

TEST_F(Screens, AQuickMealTakesWhatFitsAndCreditsOnlyWhatWasEaten) {
    Player& role = Role();
    // With room for 100000, a 牛排 of 57600 and a 烧鸡 of 28800 make 86400, and the 13600 left over
    // are too few for another of either.
    auto starve = [&role] {
        role.SetMaxenergy(100'000);
        role.SetEnergy(0);
    };
    Put("牛排", 2);
    Put("烧鸡", 5);
    starve();
    EXPECT_EQ(QuickEatSure1(true), 86'400);
    Answer();
    EXPECT_EQ(role.Energy(), 86'400);
    EXPECT_EQ(std::pair(role.bag.Count("牛排"), role.bag.Count("烧鸡")), std::pair(1.0, 4.0));

    starve();
    // The meal is planned here and eaten at the answer. The 牛排 leaves the bag in between, so the
    // 28800 of the 烧鸡 are what may be credited.
    QuickEatSure1(true);
    role.bag.AddItem(*GetItem("牛排", ByName), false, 1, 0);
    Answer();
    EXPECT_EQ(role.Energy(), 28'800);

    role.SetExcessenergy(1);
    // The excess of 1 is added to the food's own 14400.
    EXPECT_EQ(MealEnergy("蛋炒饭", role), 14'401);

    Put("牛排", 400);
    role.SetMaxenergy(19'900'000);
    QuickEatSure1(true);
    EXPECT_THAT(Dialog(), testing::ContainsRegex("可恢复1[0-9]{7}点精力"));
}

TEST_F(Screens, TheCalculatorCountsLockedAndOpenFoodsApart) {
    Put("牛排", 3);
    Put("面包", 10);
    Put("粽子", 9);
    Role().bag.FindItem("牛排")->lockItem = true;
    // The 3 locked 牛排 count 960 each, 2880 together; the open foods make 300, and the sum is 3180.
    EXPECT_THAT(FightScore(Role()), HasSubstr("上锁食物总魂魄：2880\n非上锁食物总魂魄：300\n全部食物总魂魄：3180\n"));
    EXPECT_THAT(FightScore(Role()), HasSubstr("全部食物总战功：22.3万"));
    Role().speBattleCry = 50;
    EXPECT_THAT(FightScore(Role()), HasSubstr("单个魂魄消耗精力：25"));
}

TEST_F(Screens, TheQueryFindsAMonsterByItsName) {
    auto boss = LoadConfig::instance->FindMonster("木桩");
    ASSERT_TRUE(boss);
    At("DragPanel2/QueryDrop").Show();
    // The space in front is ignored. A name that is not found leaves the last answer in place.
    Type("DragPanel2/QueryDrop/InputField", " 木桩");
    EXPECT_THAT(At("DragPanel2/QueryDrop/Title").Text(), HasSubstr(boss->nickName));
    Type("DragPanel2/QueryDrop/InputField", "查无此怪");
    EXPECT_EQ(Dialog(), "没有这个怪物");
    EXPECT_THAT(At("DragPanel2/QueryDrop/Title").Text(), HasSubstr(boss->nickName));
}

// ---- the outer city

class City : public Screens {
protected:
    City() {
        OpenPage("Fight", "Button (6)");
        // Shown directly, past the conditions that Enter would check.
        At("Fight/OutCity").Show();
        // A + ends a row and a - parts its fields. The row in the middle lacks the fields and is
        // skipped, so 白无痕 becomes the second row and not the third.
        ZederAvar::instance->hof = "甲-好-青云子-0-+坏的一行+乙-更好-白无痕-0-+";
    }
    void Knock(const std::string& door) { Press("Fight/OutCity/" + door); }
};

TEST_F(City, TheGuardsAskForEverythingAtOnce) {
    struct Case {
        const char* what;
        std::function<void(Player&)> change;
        std::string lacks;
    };
    const Case cases[] = {
        {"all there", [](Player&) {}, ""},
        {"an allowance too small", [](Player& role) { role.articlemaxlv = 6; }, "等级"},
        {"no guild", [](Player&) { GameWorld::gang.reset(); }, "帮派"},
        {"power", [](Player& role) { role.ce = 1e9f; }, "战力"},
        {"floor", [](Player& role) { role.SetSky3(1000); }, "通天塔"},
        {"sign-ins", [](Player& role) { role.log->signlist.pop_back(); }, "签到"},
        {"a young account", [](Player&) { LoginRole::instance->pdd.time += DateTime::Day; }, "账号天数（再等1天）"},
    };
    for (const auto& [what, change, lacks] : cases) {
        // The role meets the conditions anew in each round, and then change takes one away, so the
        // dialog has to name just that one.
        Player& role = Role();
        role.level = 250;
        role.articlemaxlv = 7;
        role.ce = 2e9f;
        role.SetSky3(1001);
        role.log->signlist.clear();
        for (int day = 0; day < 14; day++)
            ResetDay(role, DayKey(DateTime(2023, 10, 1) + day * DateTime::Day));
        // The account is exactly 14 days old. Moving its start on by a day leaves 13, hence the
        // one more day to wait.
        LoginRole::instance->pdd.time = static_cast<int>(LoginRole::instance->Now() - 14 * DateTime::Day);
        GameWorld::gang.emplace();
        change(role);
        At("Fight/OutCity").Hide();
        At("Fight/OutCity").Get<OutCity>()->Enter();
        EXPECT_EQ(At("Fight/OutCity").IsShown(), lacks.empty()) << what;
        if (!lacks.empty())
            EXPECT_THAT(Dialog(), testing::EndsWith("你还差：<color=orange>" + lacks + "</color>"));
    }
    EXPECT_THAT(Dialog(), HasSubstr("进外城要满足"));
}

TEST_F(City, ARefusedDoorLeavesTheCityAsItWasAndAnotherListClosesIt) {
    EXPECT_TRUE(At("Fight/OutCity/PVP/Note").IsVisible()); // no level opens the arena
    // One level short of the arena. With hof empty there are no rows to show either, and the door
    // has to say so rather than open an empty panel.
    Role().level = 398;
    ZederAvar::instance->hof.clear();
    for (auto [door, refusal] :
         {std::pair{"PVP", "竞技场"}, {"FengYun", "暂未开放"}, {"Hof", "服务器异常"}, {"Artifact", "服务器异常"}}) {
        Knock(door);
        EXPECT_THAT(Dialog(), HasSubstr(refusal));
        EXPECT_FALSE(At("Fight/CityPanel").IsShown()) << door;
    }
    Role().level = 399;
    Knock("Baby");
    Press("Fight/CityPanel/Return");
    Knock("PVP");
    EXPECT_TRUE(At("Fight/CityPanel/PVP").IsVisible());
    EXPECT_FALSE(At("Fight/CityPanel/Baby").IsShown());

    Press("UpFunction/FunctionBar_Fight/Button");
    EXPECT_FALSE(At("Fight/OutCity").IsShown());
    EXPECT_FALSE(At("Fight/CityPanel").IsShown());
}

TEST_F(City, AWorshipIsUsedUpOnlyWhenItsPearlsHaveCome) {
    const std::string rows = "Fight/CityPanel/Hof/Viewport/Content/GemItem0 ";
    Knock("Hof");
    EXPECT_EQ(At(rows + "(1)/Text").Text(), "白无痕");
    EXPECT_FALSE(At(rows + "(2)").IsShown());

    Put("玄武宝珠", 1);
    // A full stack leaves no room for another of these pearls. The worship has to fail as a whole,
    // with canClick still true and none of the 青龙宝珠 given.
    Role().bag.FindItem("玄武宝珠")->SetCount(Knapsack::LargestStack);
    Press(rows + "(1)/Button");
    EXPECT_TRUE(Role().log->canClick);
    EXPECT_EQ(Role().bag.Count("青龙宝珠"), 0);

    Role().bag.itemList.clear();
    Press(rows + "(1)/Button");
    // The first worship has used up the chance, so this press adds nothing: the count stays at 500
    // and the dialog names 白无痕.
    Press(rows + "(0)/Button");
    EXPECT_EQ(Role().bag.Count("青龙宝珠"), 500);
    EXPECT_THAT(Dialog(), HasSubstr("白无痕"));
    EXPECT_FALSE(At(rows + "(0)/Button").Get<Button>()->IsInteractable());
}

TEST_F(City, TheBeastGrowsWithLevelAndEssence) {
    Role().level = 60;
    EXPECT_EQ(Value(BeastFacts(Role()), "血量"), "+47.6万");
    Role().level = 256;
    Put("神兽精华", 1000);
    EXPECT_EQ(Value(BeastFacts(Role()), "攻击"), "+3.4亿");
}

TEST_F(City, TheBeastsPageAlsoTellsWhatCounts) {
    // Without essence the line is there and says +0; Value would give "none" if it were left out.
    EXPECT_EQ(Value(ActualBeastFacts(Role()), "防御"), "+0");
    Put("神兽精华", 1000);
    EXPECT_EQ(Value(ActualBeastFacts(Role()), "攻击"), "+5.1亿");
    EXPECT_EQ(Value(ActualBeastFacts(Role()), "防御"), "+1.3亿");
}

TEST_F(Screens, TheAllowanceAndTheStoreOfExperienceAreWorkedOutAtTheStart) {
    Role().heart5.use = Role().heart5.skill2.use = true;
    Role().heart5.SetCurrentLevel(247);
    Role().rb = Rebirth::Eight;
    // Saved as 0, so that the values after the restart cannot come from the save and must have
    // been worked out anew.
    Role().articlemaxlv = Role().MAXEXP = 0;
    Game().SaveGame(false);
    Restart();
    EXPECT_EQ(Role().articlemaxlv, 16);
    EXPECT_EQ(Role().MAXEXP, 140);
}

}

TEST_F(MainScene, WhoGoesFromTheTowerToThePartnerComesBackToTheLog) {
    auto screen = Screen::InMemory(540, 960);
    NameRole("李白");
    Player::current->level = 300;
    Press("UpFunction/FunctionBar_Fight/Button (6)");
    ASSERT_TRUE(At("Fight/OutField").IsVisible());
    Press("DownFunction/Partner");
    Press("Partner/Fight/NormalPanel/Next/Battle");
    Press("Partner/Fight/Fighting/ReturnZV");
    Screen::Arrange();
    // The tower's page must have given its height back, or the log could not fill more than nine
    // tenths of the page.
    EXPECT_GT(At("Fight/BigLog").Place().height, 0.9 * At("Fight").Place().height);
}
