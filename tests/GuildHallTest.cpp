// The guild's pages in the real game, against a real server.
#include "engine/Input.h"
#include "engine/Inspection.h"
#include "engine/Screen.h"
#include "game_server/Database.h"
#include "game_server/Json.h"
#include "guild/GangJoin.h"
#include "partner/panels/Page.h"
#include "persistence/EncryptionCode.h"
#include "tests/BrokenLine.h"
#include "tests/Device.h"
#include "tests/TheRole.h"
#include <gmock/gmock.h>

namespace {

using testing::HasSubstr;

// Hall has to come first, since the names are built from left to right and Doors uses it.
const std::string Hall = "Role/Gang/", Doors = Hall + "Content/GangList/", Melee = "Fight/CityPanel/Disordered/";

// Presses a button that the player could see, then lets 0.2 seconds pass for the server's answer.
// A failed assertion leaves just this function, so the test goes on to its next line. Where two
// presses must come before an answer, tests call the button directly.
void Press(const std::string& path) {
    ASSERT_TRUE(OnCanvas(path).IsVisible()) << path;
    OnCanvas(path).Get<Button>()->Press();
    Driver::Play(0.2);
}

void Agree() {
    Answer();
    Driver::Play(0.2);
}

void Type(const std::string& field, const std::string& text) {
    // Hands the text straight to the field's end of editing. Nothing is focused or selected on the
    // way, so tests about the editing itself use Input instead.
    OnCanvas(field).Get<InputField>()->onEndEdit.Call(text);
    Driver::Play(0.2);
}

// The flaws that a tester would find on the open page.
std::string Flaws() {
    // An open dialog or notice would lie over the page to be checked, so both go first. Callers
    // must have read the dialog before this.
    ZederAvar::instance->notifier->CloseDialog();
    OnCanvas("Notice").Hide();
    std::string lines;
    for (const auto& flaw : inspection::FindFlaws())
        if (flaw.path.find("Gang") != std::string::npos || flaw.path.find("Disordered") != std::string::npos)
            lines += flaw.Line() + "\n";
    return lines;
}

// Runs two devices against one test server. Role() and Game() mean the device that started last,
// so starting a device is also how a test changes sides. The devices are declared after the server
// and therefore go before it at the end.
class GuildHall : public testing::Test {
protected:
    // Gives the role what the guild's pages ask for: level 300, today's signing in, the 15
    // signings that the melee wants, and gold for a donation. The save lets a later start find it.
    void Arrive(Device& device, const std::string& name) {
        device.StartWithRole(name);
        Role().level = 300;
        Role().log->signlist = {"2025-12-01", "2026-01-09"};
        Role().log->signCount = 15;
        Role().SetGold(1e14);
        Game().SaveGame(false);
    }
    void OpenHall() {
        Game().SelectDownFuction("Role");
        Press("UpFunction/FunctionBar_Role/Button (5)");
    }
    void Join(Device& device, const std::string& name) {
        Arrive(device, name);
        OpenHall();
        if (!GangJoin::IsMember()) // at once where notice.txt names the first role master
            Press(Doors + "Join");
        ASSERT_TRUE(GangJoin::IsMember());
    }
    // Stops at the question whether to donate; the caller agrees or cancels.
    void Donate() {
        for (const char* button :
             {"Content/GangList/Builds", "Build/Gold", "Build/Donate", "Build/Donate/DonatePanel/3"})
            Press(Hall + button);
    }
    // Takes members of the guild's JSON without the outer braces. A running game holds its own
    // copy of the guild, so tests start it or open the hall again to see the change.
    void ChangeGuildRecord(const std::string& members) { server.Command("record VuzuZodurud2 1 {" + members + "}"); }
    // Writes into the guild's record what neither a game nor an operator can write, but an old world may contain.
    void Spoil(const std::string& members) {
        // Merges at the top level: a member named here replaces the old one whole, a list
        // included, and the others stay.
        Json guild = Json::Parse(server.Command("record VuzuZodurud2 1")).value();
        Json spoilt = Json::Parse("{" + members + "}").value();
        for (const auto& [name, member] : spoilt.Members())
            guild = guild.With(name, member);
        // The server is down while the row is written, so it can't store its own state over it,
        // and it reads the spoilt record when it comes back.
        server.Stop();
        Database(server.data.path).Write([&](Connection& db) {
            return db.Do("UPDATE versions SET packed = ? WHERE account = 'VuzuZodurud2'",
                         EncryptionCode::CompressString(guild.Text()));
        });
        server.Start();
        first.Start();
    }
    void UseOwnServer() {
        // The mode is followed by a restart of the server, so call this before any device starts.
        server.singlePlayer = true;
        server.Start();
    }

    std::unique_ptr<Screen> screen = Screen::InMemory(540, 960); // without one nothing is laid out to be checked
    TestServer server{"2026-01-09 10:00:00"};                    // a Friday
    Device first, second;
};

}

TEST_F(GuildHall, OneDonatesTheMasterBuildsAndTheOtherGrowsStronger) {
    Join(first, "李白");
    std::string master = Role().id;
    Join(second, "杜甫");
    EXPECT_FALSE(GangJoin::IsMaster());
    Press(Doors + "Set");
    EXPECT_FALSE(OnCanvas(Hall + "Set").IsShown());
    // Measured while the attack building gives its first 5%; the last line of the test takes that
    // out and puts 10% in.
    float before = Role().attack2;
    Donate();
    // Cancelling must cost nothing and leave the day's donation open. At the end 3e13 of 1e14 is
    // gone, once.
    Answer("Cancel");
    Press(Hall + "Build/Donate");
    Press(Hall + "Build/Donate/DonatePanel/2000");
    EXPECT_THAT(Dialog(), HasSubstr("399级"));
    Press(Hall + "Build/Donate/DonatePanel/3");
    Agree();
    EXPECT_EQ(Role().Gold(), 7e13);
    EXPECT_EQ(Role().log->gx, 300'000);
    Press(Hall + "Build/Donate");
    EXPECT_EQ(Dialog(), "一天只能捐献一次\n从捐献的第二天起，签到后可以再捐");
    EXPECT_FALSE(OnCanvas(Hall + "Build/Upgrade").IsShown());
    ChangeGuildRecord(R"("gangNumberList":[{"id":")" + master + R"(","idt":9},{"id":")" + Role().id + R"("}])");

    first.Start();
    OpenHall();
    // The first upgrade raises the guild itself to level 2, which makes room for the attack
    // building. That one then reaches 2 as well and can go no further until the guild does.
    for (const char* button : {"Content/GangList/Builds", "Build/Upgrade", "Build/Attack", "Build/Upgrade"})
        Press(Hall + button);
    EXPECT_FALSE(OnCanvas(Hall + "Build/Upgrade").Get<Button>()->IsInteractable()) << "it has the guild's level";
    EXPECT_EQ(GangJoin::CurrentGang()->gangBuild.Attack, 2);
    EXPECT_NEAR(GangJoin::CurrentGang()->gangGoldCurrent, 2.639e13, 1e6);
    EXPECT_THAT(OnCanvas(Hall + "Build/Text").Text(),
                HasSubstr("当前等级：2\n当前加成：10%\n下级加成：15%\n升级需要:"));
    EXPECT_THAT(OnCanvas(Hall + "Content/Text").Text(), HasSubstr("\n等级：2\n人数：2\n"));

    second.Start(); // and never opens the hall
    EXPECT_FLOAT_EQ(Role().attack2, before / 1.05f * 1.10f);
}

TEST_F(GuildHall, AGuildThatDoesNotComeIsTalkedAboutWhenATabIsChosenAndComesWithinAMinute) {
    Join(first, "李白");
    // Copied before the setting is changed; the fake server passes requests on to it.
    std::string address = Application::Setting("server");
    {
        // Passes each request on to the real server except those that name the guild's account,
        // which get no content. So the role loads as usual and the guild alone stays away.
        FakeServer withoutGuild([&](const httplib::Request& request, httplib::Response& response) {
            if (!Contains(request.body, "VuzuZodurud2"))
                response.set_content(PostTo(address, request.path, request.body), "text/plain");
        });
        Application::Set("server", withoutGuild.Address());
        first.Start();
        ZederAvar::instance->notifier->CloseDialog();
        // More than two minutes without a dialog: the failed reads stay quiet until the player
        // chooses a tab that needs the guild.
        Driver::Play(130);
        EXPECT_EQ(Dialog(), "");
        Game().SelectDownFuction("Role");
        Driver::Play(1);
        EXPECT_EQ(Dialog(), "账号异常6");
        OpenHall();
        EXPECT_EQ(OnCanvas(Hall + "Sign/Text").Text(), "没能联系上帮派");
        // Restored before the block ends, because the fake server goes with it.
        Application::Set("server", address);
    }
    ASSERT_FALSE(Game().Gang());
    // Nothing is pressed here; the game has to ask again by itself.
    Driver::Play(60);
    EXPECT_TRUE(Game().Gang());
}

TEST_F(GuildHall, AnEndlessNoticePushesNoDoorOffTheScreen) {
    Join(first, "李白");
    ChangeGuildRecord(R"("gangNotice":")" + std::string(5000, 'x') + '"');
    first.Start();
    OpenHall();
    // Without the notice on the page the check below would pass for nothing.
    ASSERT_THAT(OnCanvas(Hall + "Content/Text").Text(), HasSubstr("xxx"));
    EXPECT_THAT(Flaws(), testing::Not(HasSubstr("off the screen")));
}

TEST_F(GuildHall, WhoPressesJoinWhileTheGuildTakesHimInIsWelcomed) {
    UseOwnServer();
    Join(second, "杜甫");
    Arrive(first, "李白");
    Game().SelectDownFuction("Role");
    Driver::Play(0.2);
    // Both buttons are pressed directly with no time between them. The helper would wait 0.2
    // seconds, and the guild might have taken him in before he presses Join.
    OnCanvas("UpFunction/FunctionBar_Role/Button (5)").Get<Button>()->Press();
    OnCanvas(Doors + "Join").Get<Button>()->Press();
    Driver::Play(0.5);
    EXPECT_TRUE(GangJoin::IsMember());
    EXPECT_THAT(Dialog(), HasSubstr("恭喜你加入本帮"));
}

TEST_F(GuildHall, AMasterTakesNobodysPostWhenTheGameStarts) {
    UseOwnServer();
    Arrive(first, "李白");
    OpenHall();
    EXPECT_THAT(OnCanvas(Doors + "Text").Text(), HasSubstr("加入后上任"));
    Press(Doors + "Join");
    // An earlier state of the guild, in which 8 stands third. The role becoming master at the
    // start must leave 8 the post he had there.
    Gang atKill;
    for (const std::string& id : {Role().id, std::string("7"), std::string("8")})
        atKill.gangNumberList.emplace_back().id = id;
    // The packed guild goes into the JSON text unescaped, so it must hold no quote mark or
    // backslash.
    ChangeGuildRecord(R"("old":")" + Pack(atKill) + '"');
    first.Start();
    ASSERT_TRUE(GangJoin::IsMaster());
    EXPECT_EQ(GangJoin::Instance->posts.Of("8")->name, "护法");
}

TEST_F(GuildHall, WhatAMasterTypesWhileAnAnswerIsOnItsWayIsKeptAndSent) {
    UseOwnServer();
    Join(first, "李白");
    Press(Doors + "Set");
    auto& notice = *OnCanvas(Hall + "Set/Notice/InputField").Get<InputField>();
    auto& limit = *OnCanvas(Hall + "Set/LimitLevel/InputField").Get<InputField>();
    // Leaves the new text unsent: it goes out when the next field is edited or editing ends.
    auto type = [](InputField& field, const std::string& text) {
        Input::Edit(field); // this leaves the other field
        field.Set(text);
    };
    // Editing the notice sends the limit. Its answer arrives while the notice holds unsent text,
    // and refreshing the page must not wipe that out.
    type(limit, "200");
    type(notice, "周六");
    Driver::Play(0.2);
    ASSERT_EQ(GangJoin::CurrentGang()->gangJoinLimit, 200);
    EXPECT_EQ(notice.Get(), "周六");

    // Leaving the notice sends it. If its answer refilled the limit's field, the selection would
    // be lost and typing would give 200250 instead of 250.
    Input::Edit(limit); // and selects its text, before the server has answered the notice
    Driver::Play(0.2);
    Input::Type("250");
    EXPECT_EQ(limit.Get(), "250");

    type(notice, "周日");
    type(limit, "300");
    // Now two writes are on their way at once, and the answer to the first must not bring back the
    // old limit.
    Input::EndEditing(); // before the server has answered the notice
    Driver::Play(0.5);
    EXPECT_EQ(GangJoin::CurrentGang()->gangNotice, "周日");
    EXPECT_EQ(GangJoin::CurrentGang()->gangJoinLimit, 300);

    Press(Doors + "Set");
    type(notice, "周六晚");
    Input::EndEditing();
    // Opening a boss is a third kind of write; it must not undo the notice sent just before it.
    OnCanvas(Hall + "Set/BossLV/InputField").Get<InputField>()->onEndEdit.Call("80");
    Answer();
    Driver::Play(0.5);
    EXPECT_EQ(GangJoin::CurrentGang()->gangNotice, "周六晚");
    EXPECT_EQ(GangJoin::CurrentGang()->copyLV, 80);
    EXPECT_GT(GangJoin::CurrentGang()->mIndex, 0);

    Press(Doors + "Set");
    // The field is focused but unchanged, so the newer notice may take its place, and what is
    // typed then continues the new text.
    Input::Edit(notice);
    ChangeGuildRecord(R"("gangNotice":"8点打BOSS")");
    // The lambda captures nothing because it is gone after this statement, while the coroutine
    // goes on.
    GangJoin::Instance->Run([]() -> Task { co_await GangJoin::GetGang(); }());
    Driver::Play(0.2);
    Input::Type("，都来");
    Input::EndEditing();
    Driver::Play(0.2);
    EXPECT_EQ(GangJoin::CurrentGang()->gangNotice, "8点打BOSS，都来") << "he had typed nothing yet";
}

TEST_F(GuildHall, APageShowsWhatOthersDidWhileTheRoleRestedInTheHall) {
    UseOwnServer();
    Join(first, "李白");
    Role().nickName = "青莲居士";
    // Rests 15 seconds in the hall before going through the door, so what the page shows has to be
    // newer than the hall's opening.
    auto open = [](const std::string& door) {
        Driver::Play(15);
        ZederAvar::instance->notifier->CloseDialog(); // what other features say when the server is gone
        Press(Doors + door);
    };
    auto button = [&] {
        open("Boss");
        const Object& shown = OnCanvas(Hall + "Boss/Button");
        // Read before Return hides the page. A hidden button counts as no offer.
        std::string text = shown.IsVisible() ? shown.Text() : "";
        Press(Hall + "Boss/Return");
        return text;
    };
    // The server's clock stands at 10:00 on 9 January. A next boss due at midnight that day can be
    // opened, one due on the 10th can't, and with mIndex at 1 there is a boss to fight.
    for (auto [boss, offered] : {std::pair{R"("mIndex":0,"next":"2026-01-09 00:00")", "开启BOSS"},
                                 {R"("mIndex":0,"next":"2026-01-10 00:00")", ""},
                                 {R"("mIndex":1,"next":"2026-01-14 00:00","gangBuild":{"Level":30})", "攻打"}}) {
        ChangeGuildRecord(boss);
        EXPECT_EQ(button(), offered) << boss;
    }

    // With the server gone the page falls back on the guild it holds and offers the same as
    // before, without an error.
    server.Stop();
    EXPECT_EQ(button(), "攻打");
    EXPECT_EQ(Dialog(), "");
    open("Member");
    EXPECT_EQ(OnCanvas(Hall + "Member/Viewport/Content").Child(0).At("nickname").Text(), "青莲居士");
}

TEST_F(GuildHall, WhatTheServerDoesNotTakeCostsNothing) {
    UseOwnServer();
    Join(first, "李白");
    Press(Doors + "Set");
    // Neither text may be read up to its first odd character: 1,500 is not taken as 1, and 200级
    // leaves the limit at 130.
    Type(Hall + "Set/BossLV/InputField", "1,500");
    EXPECT_EQ(Dialog(), "boss的等级应在1-6999级");
    Type(Hall + "Set/LimitLevel/InputField", "200级");
    EXPECT_EQ(GangJoin::CurrentGang()->gangJoinLimit, 130);
    Type(Hall + "Set/BossLV/InputField", "80");
    Agree();
    EXPECT_EQ(Dialog(), "开启成功");

    // From here no write arrives. Gold, contribution and both fights must be as before, and the
    // cover that blocks presses during a request must be gone.
    server.Stop();
    Donate();
    Agree();
    Press(Hall + "Build/Return");
    Press(Doors + "Boss");
    Press(Hall + "Boss/Button");
    EXPECT_EQ(Role().Gold(), 1e14);
    EXPECT_EQ(Role().log->gx, 0);
    EXPECT_EQ(Role().log->battleGang, 2);
    EXPECT_FALSE(Role().log->donate);
    EXPECT_FALSE(OnCanvas("Occlusion").IsShown());
    OpenHall();
    EXPECT_TRUE(Game().Gang()) << "the held guild stays";
}

namespace {

// A write that costs or pays something, and a number of the role or its guild that it changes.
struct Errand {
    const char* name;
    std::vector<std::string> presses; // the buttons' paths below the hall; "" agrees to a question
    double (*value)();
    double change;
};

// GoogleTest finds this through the argument's namespace and makes the test's name from it, so
// names must be unique and consist of letters, digits or underscores.
void PrintTo(const Errand& errand, std::ostream* out) {
    *out << errand.name;
}

// Runs each errand under each way of losing a request. A test breaks the line inside a block, runs
// the errand there, and checks after the block, when the line is whole again. ExpectChanged
// compares the running game with the value before, ExpectChangedForGood what is left after a save,
// a new day and a restart.
class LostInTheGuild : public GuildHall, public testing::WithParamInterface<Errand> {
protected:
    // Builds one world in which every errand is possible: seals and an heir named in the clipboard
    // for handing over, gold for an upgrade, an open boss to fight, and a beaten one whose 60
    // rounds are enough for a reward.
    void SetUp() override {
        UseOwnServer();
        Join(first, "李白");
        Put("传帮玉玺", 2);
        Application::SetClipboard("杜甫_7");
        Gang atKill;
        atKill.numberOfWIN = {"0_80"};
        // A copy of the held member, so the 60 rounds go into the snapshot and not into the
        // current guild.
        atKill.gangNumberList.emplace_back(*GangJoin::CurrentGang()->Member(Role().id)).cycleCount = 60;
        ChangeGuildRecord(R"("gangGoldCurrent":1e13,"mIndex":1,"copyLV":900,"next":"2026-01-14 00:00","old":")" +
                          Pack(atKill) + R"(","gangNumberList":[{"id":"7"},{"id":")" + Role().id + R"("}])");
        // Leaves the tab and comes back, so the hall takes in the changed record before the
        // starting value is read.
        Game().SelectDownFuction("Fight");
        OpenHall();
        before = GetParam().value();
    }
    void RunErrand() {
        OpenHall();
        // Goes back to the hall's first page, so that a second run finds the same buttons as the
        // first.
        GangJoin::Instance->SelectNode("Content");
        for (const std::string& button : GetParam().presses)
            button.empty() ? Agree() : Press(Hall + button);
        Driver::Play(0.5);
    }
    // The change carries its sign: one fight is -1, one donation 300,000.
    void ExpectChanged(int times) { EXPECT_EQ(GetParam().value() - before, times * GetParam().change); }
    void ExpectChangedForGood(int times) {
        Game().SaveGame(false);
        server.Command("clock +1d");
        first.Start();
        ExpectChanged(times);
        // An errand still noted in the list would be made up for again later, so it has to be
        // empty by now.
        EXPECT_THAT(Role().log->activelist, testing::IsEmpty());
    }

    double before = 0;
};

INSTANTIATE_TEST_SUITE_P(
    , LostInTheGuild,
    testing::Values(
        Errand{"Donation",
               {"Content/GangList/Builds", "Build/Gold", "Build/Donate", "Build/Donate/DonatePanel/3", ""},
               []() -> double { return Role().log->gx; },
               300'000},
        Errand{
            "Fight", {"Content/GangList/Boss", "Boss/Button"}, []() -> double { return Role().log->battleGang; }, -1},
        Errand{
            "Reward", {"Content/GangList/Boss", "Boss/GetReward"}, []() -> double { return Role().log->gx; }, 120'000},
        Errand{"Upgrade",
               {"Content/GangList/Builds", "Build/Upgrade"},
               []() -> double { return GangJoin::CurrentGang()->gangBuild.Level; },
               1},
        Errand{"HandingOver",
               {"Content/GangList/Set", "Set/TransferMaster", ""},
               []() -> double { return Role().bag.Count("传帮玉玺"); },
               -1}),
    testing::PrintToStringParamName());

}

TEST_P(LostInTheGuild, AnAnswerIsMadeUpForAtOnce) {
    {
        // The write arrives and its answer is lost, but reads still work, so the game can find out
        // at once that it counted.
        BrokenLine line(BrokenLine::TheAnswer);
        RunErrand();
    }
    ExpectChanged(1);
    ExpectChangedForGood(1);
}

TEST_P(LostInTheGuild, AWriteThatArrivesTwiceCountsOnce) {
    {
        // The answer to the first try is lost, so the game sends the write again; the server must
        // recognise it.
        BrokenLine line(BrokenLine::TheFirstAnswer);
        RunErrand();
    }
    ExpectChanged(1);
    ExpectChangedForGood(1);
}

TEST_P(LostInTheGuild, AnAnswerIsMadeUpForAtTheNextStart) {
    {
        // With reads cut as well the game can't learn what happened. It shows no change yet, keeps
        // the errand noted, and settles it at the next start.
        BrokenLine line(BrokenLine::TheAnswerAndReads);
        RunErrand();
    }
    ExpectChanged(0);
    ExpectChangedForGood(1);
    EXPECT_FALSE(Role().log->donate) << "yesterday's donation leaves today's";
}

TEST_P(LostInTheGuild, ASecondPressDoesNothingTwice) {
    {
        BrokenLine line(BrokenLine::TheAnswerAndReads);
        RunErrand();
        // One run on this line leaves the value as it was; the second finds out about the first
        // and must not add its own, so the sum is one change, not two.
        RunErrand();
    }
    ExpectChanged(1);
    ExpectChangedForGood(1);
}

TEST_P(LostInTheGuild, AKillAfterAnySaveLeavesTheErrandDoneOrNoted) {
    // Looks at the role at each save and writes down what a game killed right after it would find:
    // the errand still open, noted in the list, or done with no note left.
    struct Witness : Panel {
        void BeforeSave(Player& role) override {
            states += role.log->activelist.empty() ? GetParam().value() == before ? "open " : "done " : "noted ";
        }
        double before = GetParam().value();
        std::string states;
    };
    auto& witness = OnCanvas("Top").Add<Witness>();
    RunErrand();
    // There must be a noted save between open and done. Going straight from open to done would
    // mean that nothing on disk told of the write while it was on its way.
    EXPECT_THAT(witness.states, testing::MatchesRegex("(open )*(noted )+(done )+"));
}

TEST_P(LostInTheGuild, AWriteThatNeverArrivedCountsForNothing) {
    {
        // Here the write itself is lost, so the note must be dropped at the next start without
        // paying or charging.
        BrokenLine line;
        RunErrand();
    }
    ExpectChangedForGood(0);
}

TEST_P(LostInTheGuild, ANoticeThatFollowsIsSent) {
    {
        BrokenLine line(BrokenLine::TheAnswerAndReads);
        RunErrand();
    }
    // The errand is still unsettled when the notice is written. The notice has to get through, and
    // the errand must still count once.
    GangJoin::Instance->SelectNode("Set");
    Type(Hall + "Set/Notice/InputField", "周六");
    Driver::Play(0.5);
    EXPECT_EQ(GangJoin::CurrentGang()->gangNotice, "周六");
    ExpectChangedForGood(1);
}

TEST_P(LostInTheGuild, AnUpgradeThatFollowsIsMadeOnce) {
    {
        BrokenLine line(BrokenLine::TheAnswerAndReads);
        RunErrand();
    }
    GangJoin::Instance->SelectNode("Build");
    Press(Hall + "Build/Level");
    Press(Hall + "Build/Upgrade");
    Driver::Play(0.5);
    // From level 1 to 2 for each errand. Where the lost errand was itself this upgrade, the second
    // press completes it instead of raising the guild to 3.
    EXPECT_EQ(GangJoin::CurrentGang()->gangBuild.Level, 2);
    ExpectChangedForGood(1);
}

TEST_F(GuildHall, AnotherBuildingIsRaisedThoughTheLastOnesAnswerWasLost) {
    UseOwnServer();
    Join(first, "李白");
    // Guild level 5 leaves both buildings room to rise, so nothing but the lost answer could hold
    // the second one back.
    ChangeGuildRecord(R"("gangGoldCurrent":1e14,"gangBuild":{"Level":5})");
    OpenHall();
    GangJoin::Instance->SelectNode("Build");
    auto raise = [](const std::string& building) {
        Press(Hall + "Build/" + building);
        Press(Hall + "Build/Upgrade");
        Driver::Play(0.5);
    };
    {
        BrokenLine line(BrokenLine::TheAnswerAndReads);
        raise("Attack");
    }
    raise("Defence");
    EXPECT_EQ(GangJoin::CurrentGang()->gangBuild.Attack, 2);
    EXPECT_EQ(GangJoin::CurrentGang()->gangBuild.Defence, 2);
}

TEST_F(GuildHall, ItsBonusIsSavedAtOnceForTheNextTimeAway) {
    Join(first, "李白");
    ChangeGuildRecord(R"("gangBuild":{"EXP":5})");
    first.Start();
    Driver::Play(2);
    // Reads the stored role instead of the running one. The bonus is 1.75, which is 1 plus five
    // levels of 0.15.
    PlayerInfo::ReadGame(true);
    EXPECT_FLOAT_EQ(Unpack<Player>(PlayerInfo::player)->speExp, 1.75f);
}

TEST_F(GuildHall, LevelsBelowZeroAndEndlessTextsReachNoSave) {
    Join(first, "李白");
    std::string endless(100'000, '<');
    ChangeGuildRecord(R"("gangBuild":{"EXP":-2147483647,"Money":2147483647},"gangId":")" + endless +
                      R"(","gangNickname":"帮)" + std::string(100'000, 'x') + '"');
    first.Start();
    // The level far below zero counts like one level, 1 plus 0.15.
    EXPECT_FLOAT_EQ(Role().speExp, 1.15f);
    EXPECT_FLOAT_EQ(Role().speGold, 26);
    // Both texts are cut to 64 bytes, not characters: the first character of the nickname takes
    // three of them in UTF-8.
    EXPECT_EQ(Role().gang.size(), 64);
    EXPECT_EQ(Role().gangnickname.size(), 64);
}

TEST_F(GuildHall, AFightIsReportedAndClosesTheShop) {
    Join(first, "李白");
    ChangeGuildRecord(R"("mIndex":1,"copyLV":80,"next":"2026-01-14 00:00")");
    Role().log->gx = 1'000'000;
    Press(Doors + "Shop");
    EXPECT_EQ(Flaws(), "");
    // The typed 2 serves the first purchase. The second question speaks of all that can be had, so
    // the bag ends with more than 2.
    Type(Hall + "Shop/InputField", "2");
    for (int purchase = 0; purchase < 2; purchase++) {
        Press(Hall + "Shop/GemItem6");
        EXPECT_THAT(Dialog(), HasSubstr(purchase == 0 ? "*2" : "所有的"));
        Agree();
    }
    EXPECT_GT(Role().bag.Count("咖喱饭"), 2);

    OpenHall();
    Press(Doors + "Boss");
    EXPECT_EQ(Flaws(), "");
    Press(Hall + "Boss/Button");
    EXPECT_EQ(Flaws(), "");
    // Lets the fight run to its end; the log then closes with the blank rounds.
    Driver::Play(15);
    EXPECT_THAT(OnCanvas(Hall + "Boss/Boss/FightLog/Viewport/Content").Text(),
                testing::EndsWith("%\n----\n----\n----\n----\n----"));
    Press(Hall + "Boss/Boss/Return");
    EXPECT_THAT(Dialog(), HasSubstr("你本次攻击回合为：" +
                                    std::to_string(GangJoin::CurrentGang()->gangNumberList[0].cycleCount)));
    // Having fought closes the shop until the game is started again.
    Press(Doors + "Shop");
    EXPECT_EQ(Dialog(), "需要重启游戏才能打开帮会商店");
    Press("Dialog/Cancel");

    // The day changes on the server alone. The game learns of it when the rank page brings the
    // time, and from then on it asks for a restart, which agreeing in the shop carries out.
    server.Command("clock +1d");
    OpenHall();
    Press(Doors + "Boss");
    Press(Hall + "Boss/Rank"); // brings the server's time
    EXPECT_EQ(OnCanvas(Hall + "Boss/Button").Text(), "需重启游戏");
    Press(Hall + "Boss/Return");
    Press(Doors + "Shop");
    Agree();
    EXPECT_TRUE(Application::IsQuitting());
}

TEST_F(GuildHall, ABossHidesNoRewardForTheLastOneNorThatItNeedsAnotherFight) {
    Join(first, "李白");
    Gang atKill;
    atKill.numberOfWIN = {"0_80"};
    // 60 rounds in the last boss's record, above the 50 that a reward needs, so one is waiting to
    // be fetched.
    atKill.gangNumberList.emplace_back(*GangJoin::CurrentGang()->Member(Role().id)).cycleCount = 60;
    ChangeGuildRecord(R"("mIndex":1,"next":"2026-01-09 00:00","old":")" + Pack(atKill) + '"');
    auto own = [&] {
        OpenHall();
        Press(Doors + "Boss");
        return OnCanvas(Hall + "Boss/Own").Text();
    };
    EXPECT_THAT(own(), HasSubstr("上一只BOSS的奖励还没领"));
    {
        // The reward is booked on the server but the role doesn't hear of it, so the next start
        // has to pay it along with the 60 rounds.
        BrokenLine line(BrokenLine::TheAnswerAndReads);
        Press(Hall + "Boss/GetReward");
    }
    first.Start(); // it pays now
    EXPECT_EQ(Role().abe, 60) << "the guild's shop goes by it";
    EXPECT_THAT(own(), HasSubstr("谁再打一场"));
    // Moves the next boss to tomorrow, and the page goes back to telling the usual condition.
    ChangeGuildRecord(R"("next":"2026-01-10 00:00")");
    EXPECT_THAT(own(), HasSubstr("满50回合才有奖励"));
}

TEST_F(GuildHall, TheBossPageTellsWhatTheShopSavesNow) {
    Join(first, "李白");
    Gang atKill;
    // The snapshot's boss level differs from the guild's 200, so the page can't mix them up
    // unnoticed.
    atKill.copyLV = 100;
    // 29 and 30 lie on either side of a step from 40% to 75%. The saving doesn't simply grow with
    // the guild: at 100 it is 55%.
    for (auto [guild, saved] : {std::pair{1, "减少40%"}, {29, "减少40%"}, {30, "减少75%"}, {100, "减少55%"}}) {
        ChangeGuildRecord(R"("copyLV":200,"old":")" + Pack(atKill) + R"(","gangBuild":{"Level":)" +
                          std::to_string(guild) + '}');
        OpenHall();
        Press(Doors + "Boss");
        Press(Hall + "Boss/Gift");
        EXPECT_THAT(Dialog(), testing::EndsWith(saved)) << guild;
    }
}

TEST_F(GuildHall, HandingOverCostsASealAndDissolvingNone) {
    UseOwnServer();
    Join(second, "杜甫");
    Arrive(first, "李白");
    OpenHall(); // a guild with a master takes him in by itself
    ASSERT_TRUE(GangJoin::IsMaster());
    Role().iconpath = 9999; // no game has that portrait
    // Saved to the server, because the other device shows this role from there. A portrait that
    // doesn't exist has to end as the default picture.
    Game().SaveGame(true);
    Driver::Play(0.2);
    // From here on Role() is the second player, who holds the seals.
    second.Start();
    OpenHall();
    Put("传帮玉玺", 2);
    Press(Doors + "Member");
    OnCanvas(Hall + "Member/Viewport/Content").Child(1).Get<Button>()->Press();
    Driver::Play(0.2);
    EXPECT_EQ(OnCanvas(Hall + "Member/View/head/Text").Text(), "李白");
    EXPECT_EQ(OnCanvas(Hall + "Member/View/head").GetBelow<Image>()->Sprite(), "ps/icon");
    EXPECT_THAT(OnCanvas(Hall + "Member/View/introduce").Text(), HasSubstr("\n金币:100"));
    EXPECT_EQ(Flaws(), "");
    Press(Hall + "Member/Return");

    Press(Doors + "Set");
    EXPECT_EQ(Flaws(), "");
    // Both ways of leaving the post are pressed, but the one seal that goes, from 2 to 1, is the
    // handover's.
    Press(Hall + "Set/Dissolution");
    Press(Hall + "Set/TransferMaster");
    Agree();
    EXPECT_THAT(GangJoin::CurrentGang()->Master[0], HasSubstr("李白"));
    EXPECT_EQ(Role().bag.Count("传帮玉玺"), 1);
}

TEST_F(GuildHall, ABadRecordOfAnotherPlayerBreaksNoPage) {
    Application::Set("newYear", "true");
    Join(first, "李白");
    // Wrong types where numbers or members belong, a date that is none, a path leading out of its
    // folder, and names with markup that would change the text around them. The role's own entry
    // comes first and holds just its id, so the rest has to be filled in.
    Spoil(
        R"("copyLV":2147483647,"mIndex":1,"old":"H4sIAAAAbroken","next":"soon","gangIcon":"../x","numberOfWIN":["_"],)"
        R"("gangNumberList":[{"id":")" +
        Role().id +
        R"("},7,{"id":5,"level":"high","aAttack":"?","cycleHit":-1e30},)"
        R"({"id":"a_b","idt":9,"nickname":"<size=300>巨","art":"</color>"}])");
    OpenHall();
    // Needed while the hall opens, and taken back so that later tests don't see it.
    Application::Set("newYear", "");
    EXPECT_EQ(Flaws(), "");
    for (auto [door, page] : {std::pair{"Member", "Member"},
                              {"Builds", "Build"},
                              {"Practice", "Practice"},
                              {"Shop", "Shop"},
                              {"Festival", "Festival"},
                              {"Boss", "Boss"}}) {
        Press(Doors + door);
        EXPECT_EQ(Flaws(), "") << page;
        Press(Hall + page + "/Return");
    }
    Press(Doors + "Boss");
    Press(Hall + "Boss/Rank");
    Press(Hall + "Boss/Button");
    // The list began with an entry without numbers, and the fight still ends in a proper one.
    EXPECT_EQ(GangJoin::CurrentGang()->numberOfWIN.back(), "1_1");
}

TEST_F(GuildHall, APlayerAloneEntersOnFridayWinsOnSaturdayAndClaimsOnSunday) {
    Arrive(first, "李白");
    // Hiding and showing the page makes it load again, which it needs after a change of the clock
    // or the role.
    auto visit = [] {
        OnCanvas("Fight/CityPanel").Show();
        OnCanvas("Fight/CityPanel/Disordered").Hide();
        OnCanvas("Fight/CityPanel/Disordered").Show();
        Driver::Play(0.5);
    };
    visit();
    // One signing short of 15, to see the refusal before the entry succeeds. The second entry then
    // is told that he is already in.
    Role().log->signCount = 14;
    Press(Melee + "BG (1)/SignUp");
    Agree();
    EXPECT_THAT(Dialog(), HasSubstr("14/15"));
    Role().log->signCount = 15;
    for (const char* answer : {"报名成功", "无需重复报名"}) {
        Press(Melee + "BG (1)/SignUp");
        Agree();
        EXPECT_THAT(Dialog(), HasSubstr(answer));
    }
    Role().xo->sanguo = false; // as after an answer that was lost
    Press(Melee + "BG (1)/First");
    EXPECT_EQ(Flaws(), "");
    Role().SetLingShi(1000);
    Press(Melee + "DonatePanel/Ray (1)");
    // No time passes after this answer, unlike with Agree, so the bet is still on its way when the
    // tab is tapped and the tap has to be refused.
    Answer();
    EXPECT_THROW(Driver::Tap(OnCanvas("DownFunction/Role")), Driver::Refused) << "it would drop the bet";
    Driver::Play(0.5);
    EXPECT_EQ(Role().LingShi(), 0);

    server.Command("clock +1d");
    visit();
    EXPECT_THAT(OnCanvas(Melee + "NumberCount").Text(), HasSubstr(Role().xo->sanguoGang + "成为了帮派霸主"));
    // Kept to show that looking at the ranking and the fights doesn't play the melee again.
    std::string result = server.Command("record SanGUO 7");
    for (const char* window : {"Rank", "PK"}) {
        Press(Melee + window);
        EXPECT_EQ(Flaws(), "") << window;
        visit();
    }
    EXPECT_EQ(server.Command("record SanGUO 7"), result);
    EXPECT_THAT(OnCanvas(Melee + "RankScroll View/Viewport/Content/Text").Text(),
                HasSubstr("</color>\n<color=red>第1名 "));

    server.Command("clock +1d");
    Press(Melee + "BG (1)/GetReward");
    EXPECT_EQ(Role().bag.Count("青椒肉丝"), 720);

    Role().xo->sanguo = true; // as of an older melee that he never claimed
    visit();
    EXPECT_EQ(OnCanvas(Melee + "Own").Text(), "报名后可以点台上的帮派押注");
}

TEST_F(GuildHall, ACloudReadBringsGuildAndPartnerBackAndEndsWhatTheOldRoleWaitedFor) {
    constexpr auto Crystal = "70101";
    Join(first, "李白");
    partner::ThePartner().bag.AddItem(Crystal, 5);
    // This copy with 5 crystals goes to the server; the later save with 4 more stays on the
    // device. Finding 5 at the end tells that the role came from the server.
    Game().SaveGame(true);
    Driver::Play(1);
    server.Command("reads " + Role().id + " 1");

    first.Start();
    partner::ThePartner().bag.AddItem(Crystal, 4);
    Game().SaveGame(false);
    bool paid = false;
    // The flag comes in by reference and lives in the test, so it outlasts the coroutine that may
    // write to it.
    auto payLater = [](bool& paid) -> Task {
        co_await RealSeconds(2);
        paid = true;
    };
    // Due after 2 seconds. The loop below takes at most 100 frames, about 1.7 seconds, and 4 more
    // follow, so the payment would have come by then if the old role's waiting work had not been
    // ended.
    LoginRole::instance->Run(payLater(paid));
    LoginRole::instance->Run(LoginRole::instance->GetRoleInfoRead());
    // Whatever saves while the old role leaves must not store it over the copy that replaces it.
    for (int frame = 0; frame < 100 && Player::current; frame++)
        Driver::Play(1.0 / 60);
    EXPECT_FALSE(Player::current);
    EXPECT_FALSE(World::save);
    Driver::Play(4);
    EXPECT_TRUE(World::save);
    EXPECT_FALSE(paid);
    EXPECT_EQ(partner::ThePartner().bag.Count(Crystal), 5);
    // The partner must hang on the new role's data; a pointer to the old role's would outlive it.
    EXPECT_EQ(&partner::ThePartner().pc, &Role().pc);
    EXPECT_TRUE(GangJoin::IsMember() && Game().Gang());
    EXPECT_NE(Role().gangnickname, "无");
}
