// The online events from their pages to their rewards: real games, one after the other, on a real server.
#include "activities/GetNetTime.h"
#include "engine/Inspection.h"
#include "engine/Screen.h"
#include "model/Calendar.h"
#include "partner/Partner.h"
#include "server/LoginRole.h"
#include "shell/GameWorld.h"
#include "shell/Panel.h"
#include "tests/BrokenLine.h"
#include "tests/Device.h"
#include "tests/TheRole.h"
#include <gmock/gmock.h>

namespace {

using testing::HasSubstr;

// Island and Contest are built from Events, which therefore has to stand before them: objects of
// one file are initialised from top to bottom.
const std::string Twilight = "Role/Activity/Node/Panle_15/", City = "Fight/CityPanel/",
                  Events = "Partner/Fight/MiJingPanel/", Island = Events + "JapanCopyPanel/",
                  Contest = Events + "FengYunZBPanel/", Ranking = "Scroll View/Viewport/Content/";

// One server and three devices on which the games run in turn. Play starts a game, and from then
// on Role(), Game() and OnCanvas mean that game, so the static helpers act on whichever was
// started last. A test changes players by calling Play again, and time passes only as far as
// SetClock and Driver::Play move it on.
class EventPages : public testing::Test {
protected:
    // Starts one of the games; the first time with a role that may take part in everything.
    void Play(int game) {
        // exchange marks the game as named and returns what was there before, so only the first
        // call for each device takes the other branch.
        if (std::exchange(named[game], true)) {
            games[game].Start();
        } else {
            games[game].StartWithRole(std::array{"李白", "杜甫", "王维"}[game]);
            Role().level = 520;
            // The events ask for a sign-in that lies some days back, seven for the twilight boss.
            // A whole December of them meets this in January.
            Role().log->signlist.clear();
            for (int day = 1; day <= 31; day++)
                Role().log->signlist.push_back(DateTime(2025, 12, day).Format("yyyy-MM-dd"));
            Role().SetStrongOrigin(50'000'000);
            Role().SetHeathOrigin(1'000'000);
            Game().UpdateTopUI(true, true);
            // Saved last, with all the raised values in place, since a later Start of this device
            // goes on from the save.
            Game().SaveGame(false);
        }
        Driver::Play(0.2);
        OnCanvas("Notice").Hide();
    }
    // Takes a step such as "+1d" or "+9h", or a full date and time.
    void SetClock(const std::string& time) { server.Command("clock " + time); }

    // A failed ASSERT leaves only this function, and the test goes on. The half second afterwards
    // gives the server time to answer and the page time to follow, so tests that want to act
    // before the answer press the button directly.
    static void Press(const std::string& path) {
        ASSERT_TRUE(OnCanvas(path).IsVisible()) << path;
        OnCanvas(path).Get<Button>()->Press();
        Driver::Play(0.5);
    }
    static void Agree() { Press("Dialog/Return"); }
    // Reads the dialog on the partner's own screen and hides it, so a second call gives an empty
    // text until something new is said. No dialog at all counts as empty too.
    static std::string PartnersDialog() {
        Object* dialog = OnCanvas("Partner").Find("Dialog");
        std::string text = dialog && dialog->IsShown() ? dialog->At("Image/Text").Text() : "";
        if (dialog)
            dialog->Hide();
        return text;
    }
    // An open dialog is closed first so that the page itself is checked. Flaws elsewhere don't
    // count: the pattern lets only those fail that lie on the event pages or in a log.
    static void ExpectNoFlaws() {
        ZederAvar::instance->notifier->CloseDialog();
        for (const auto& flaw : inspection::FindFlaws())
            EXPECT_THAT(flaw.Line(), testing::Not(testing::ContainsRegex("Panle_15|CityPanel|MiJingPanel|Log/")));
    }

    static void OpenTwilight() {
        Game().SelectDownFuction("Role");
        Press("UpFunction/FunctionBar_Role/Button (7)");
        Press("Role/Activity/Main/NormalLevelItem15");
    }
    static void OpenHouse(const std::string& house) {
        Game().SelectDownFuction("Fight");
        OnCanvas("Fight/OutCity").Show();
        Driver::Play(0.1);
        // Put in by hand once the city page has had its moment to look for a guild. Done earlier,
        // the guild would be taken away again by that look, and the house couldn't be entered.
        GameWorld::gang.emplace();
        Press("Fight/OutCity/" + house);
    }
    static void OpenRaids() { OpenHouse("Boss"); }
    // Confirms a raid, with a role that is fit to be a captain and to beat the first raid alone until its values are
    // next calculated.
    static void AgreeToRaid() {
        Role().ce = 1e12F;
        Role().attack2 = 1e17F;
        Role().critTime = Role().finalHit = 10;
        Agree();
    }
    static void OpenPartners(const std::string& card) {
        Press("DownFunction/Partner");
        Press("Partner/Fight/TopFunction/MiJing");
        Press(Events + card);
    }

    // Island prizes go into the bag of the partner, so Count, which serves for the role's prizes,
    // isn't used for them.
    static double PartnersPrizes() { return partner::Partner::current->bag.Count("65032"); }
    static void SignIn() {
        GetNetTime::instance->SignButton();
        Driver::Play(1);
        OnCanvas("SignReceipt").Hide();
    }

    // Stands before the server and the games, so it is made first and destroyed last.
    std::unique_ptr<Screen> screen = Screen::InMemory(540, 960); // without one nothing is laid out to be checked
    TestServer server;                                           // on a Monday
    std::array<Device, 3> games;
    std::array<bool, 3> named{};
};

}

TEST_F(EventPages, TheTwilightBossIsFoughtOnTuesdayAndPaysOnWednesday) {
    SetClock("+1d");
    for (int game : {0, 1}) {
        Play(game);
        OpenTwilight();
        Press(Twilight + "JoinFight");
        EXPECT_TRUE(OnCanvas("NewLog").IsShown());
        Press("NewLog/Return");
    }
    EXPECT_EQ(Role().log->battleHH, 3);
    // The fighter has to rest after an attack, so the button is blocked at once.
    EXPECT_FALSE(OnCanvas(Twilight + "JoinFight").Get<Button>()->IsInteractable());
    EXPECT_THAT(OnCanvas(Twilight + "Rank/" + Ranking + "Text").Text(), HasSubstr("当前输出排行第 2 名"));
    ExpectNoFlaws();

    // The server starts anew between the fight and the prize, so the prize must come from what it
    // has kept.
    server.Start();
    SetClock("+1d");
    Play(1);
    SignIn();
    // The second round presses again after the prize was paid: the count stays at one and the
    // dialog says that nothing is left.
    for (int press = 0; press < 2; press++) {
        OpenTwilight();
        Press(Twilight + "GetReward");
        EXPECT_EQ(Count("9级黄昏礼包"), 1);
    }
    EXPECT_EQ(Dialog(), "没有可领取的奖励");
}

TEST_F(EventPages, TheCitysBossPaysOnlyForAnAttackThatArrived) {
    Play(0);
    OpenHouse("WorldBoss");
    {
        // The block ends the broken line right after the attack, so the starts that follow reach
        // the server again.
        BrokenLine line;
        Press(City + "WorldBoss/Fight");
    }
    EXPECT_THAT(Dialog(), HasSubstr("网络"));
    EXPECT_FALSE(OnCanvas("NewLog").IsShown());
    EXPECT_EQ(Role().kkb(), 0);

    Play(0);
    OpenHouse("WorldBoss");
    // Leaving the page loses nothing.
    OnCanvas(City + "WorldBoss/Fight").Get<Button>()->Press();
    // Hidden before the answer can have arrived; the coins must come although their page is no
    // longer there.
    OnCanvas("Fight/OutCity").Hide();
    Driver::Play(0.2);
    // Remembered to show that neither the restart nor the refused press below pays again.
    double coins = Role().kkb();
    EXPECT_GT(coins, 0);

    Play(0);
    OpenHouse("WorldBoss");
    Object& attack = OnCanvas(City + "WorldBoss/Fight");
    EXPECT_EQ(attack.Text(), "明日出战");
    Press(City + "WorldBoss/Fight");
    EXPECT_EQ(Dialog(), "一天只能攻打一次，请明日再来");
    EXPECT_EQ(Role().kkb(), coins);
    EXPECT_EQ(attack.Text(), "明日重进游戏再战");
    SetClock("+1d");
    // Makes the running game notice the new day. The page then asks for a restart and doesn't
    // offer the fight at once.
    LoginRole::instance->RefreshTime();
    Driver::Play(0.5);
    EXPECT_EQ(attack.Text(), "重进游戏再战");
    ExpectNoFlaws();
}

TEST_F(EventPages, ARaidOfThreePaysEachOnce) {
    Play(0);
    OpenRaids();
    Press(City + "Boss/Creat");
    ExpectNoFlaws();
    Press(City + "Boss/Dialog/Select/Option0");
    AgreeToRaid();
    EXPECT_EQ(Dialog(), "创建副本成功");
    Press("BossLog/Return");
    EXPECT_THAT(OnCanvas(City + "Boss/Viewport/Content/GemItem0 (0)/Text (1)").Text(), HasSubstr("还差2人"));
    // Asking too early opens a question. After Cancel the captain must still belong to the raid,
    // as he claims his share further down.
    Press(City + "Boss/GetReward");
    Press("Dialog/Cancel");
    server.Start();
    for (int game : {1, 2}) {
        Play(game);
        OpenRaids();
        Press(City + "Boss/Viewport/Content/GemItem0 (0)/Button");
        AgreeToRaid();
        Press("BossLog/Return");
    }
    ExpectNoFlaws();
    for (int game : {2, 0}) {
        Play(game);
        OpenRaids();
        // Two presses with no answer between them; the count of ten below shows that only one of
        // them paid.
        OnCanvas(City + "Boss/GetReward").Get<Button>()->Press(); // no answer yet
        Press(City + "Boss/GetReward");
        EXPECT_THAT(Dialog(), HasSubstr("李白"));
        // A look at one's own raid is still under way when the reward is asked for again, and
        // mustn't open the way to a second payment.
        OnCanvas(City + "Boss/My").Get<Button>()->Press(); // no answer yet
        Press(City + "Boss/GetReward");
        EXPECT_THAT(Dialog(), HasSubstr("没有可领取"));
        EXPECT_EQ(Count("神器の碎片"), 10);
        // One raid has used one of five chances to take part.
        EXPECT_EQ(OnCanvas(City + "Boss/TextCount").Text(), "奖励次数：2\n参与次数：4");
    }

    // A role that comes back after its raid is gone is free to join another.
    SetClock("+7d");
    Play(1);
    OpenRaids();
    Press(City + "Boss/Creat");
    EXPECT_TRUE(OnCanvas(City + "Boss/Dialog").IsVisible());
}

TEST_F(EventPages, ALookAtAnotherServersRaidsLeavesTheRoleItsOwn) {
    Play(0);
    OpenRaids();
    Press(City + "Boss/Creat");
    Press(City + "Boss/Dialog/Select/Option0");
    AgreeToRaid();
    TestServer friends;
    // The other server comes first and the game is saved after the visit. A role that had lost its
    // raid there would come back to its own server without one.
    for (auto [visited, raid] : {std::pair{&friends, "你还没有加入队伍"}, {&server, "当前所属队伍"}}) {
        visited->Start();
        Play(0);
        OpenRaids();
        GameWorld::gang.emplace(); // once more, since the game has looked at the hall and found no guild
        Press(City + "Boss/My");
        EXPECT_THAT(Dialog(), HasSubstr(raid));
        Game().SaveGame(false);
    }
}

TEST_F(EventPages, ASecondRaidInTheSameMinuteDoesNotLeadBackIntoTheFirst) {
    for (int start = 0; start < 2; start++) {
        // Sets the clock back to the same moment for the second round. Raids of one captain are
        // told apart by their time, which is written to the minute, so these two would look the
        // same.
        SetClock("2026-01-05 10:00:00");
        Play(0);
        // A captain of "1" stands for no raid, so the role forgets the first one and may try to
        // open another.
        Role().log->bossCopy2 = "1";
        OpenRaids();
        Press(City + "Boss/Creat");
        Press(City + "Boss/Dialog/Select/Option0");
        AgreeToRaid();
    }
    EXPECT_THAT(Dialog(), HasSubstr("刚刚创建过"));
    OpenRaids();
    Press(City + "Boss/My");
    // The refusal must not tie the role to the raid that is still in the record under its name.
    EXPECT_EQ(Dialog(), "你还没有加入队伍");
}

TEST_F(EventPages, ARaidThatDidNotArriveCostsNothing) {
    Play(0);
    OpenRaids();
    Press(City + "Boss/Creat");
    Press(City + "Boss/Dialog/Select/Option0");
    // Lasts to the end of the test, so the raid can't reach the server later either.
    BrokenLine line;
    AgreeToRaid();
    EXPECT_THAT(Dialog(), HasSubstr("网络"));
    EXPECT_EQ(Role().log->bossCopy2, "1");
    // Still the full five, although the raid was confirmed: a chance is spent only on one that
    // arrived.
    EXPECT_EQ(Role().log->bcHelp, 5);
}

TEST_F(EventPages, ATeamIsMadeJoinedLeftAndDisbanded) {
    // Presses a button, agrees to its question and returns what the game answers.
    auto agreeTo = [](const std::string& button) {
        Press(City + "Degenerate/" + button);
        Agree();
        return Dialog();
    };
    Play(0);
    OpenHouse("Degenerate");
    EXPECT_EQ(agreeTo("ExChange"), "创建队伍成功");
    Play(1);
    OpenHouse("Degenerate");
    ExpectNoFlaws();
    EXPECT_THAT(agreeTo("TeamALL/Viewport/Content/Button (0"), HasSubstr("成功加入"));
    EXPECT_EQ(agreeTo("Exit"), "已退出队伍");
    Play(0);
    OpenHouse("Degenerate");
    EXPECT_EQ(agreeTo("Destroy"), "队伍已解散");
    // With its only team disbanded the list shows its note for an empty list.
    EXPECT_TRUE(OnCanvas(City + "Degenerate/TeamALL/Empty").IsVisible());
}

TEST_F(EventPages, APageThatIsOpenOverMidnightShowsTheNewRecordAndLeavesAQuestionOpen) {
    Play(0);
    OpenHouse("Degenerate");
    Press(City + "Degenerate/ExChange");
    // Written straight into the server's record, so the open page can learn of this team only by
    // reading again.
    server.Command(R"(record TEAMCOPY 3 {"teamList":[{"id":"7","leader":"7","leaderNick":"杜甫",)"
                   R"("numberList":[{"id":"7","nick":"杜甫"}]}]})");
    SetClock("+1d");
    {
        // While reads fail the page can't yet show the new team, and the question about creating
        // one must stay open in spite of the change of day.
        BrokenLine line(BrokenLine::TheAnswerAndReads);
        LoginRole::instance->RefreshTime();
        Driver::Play(0.5);
        EXPECT_THAT(Dialog(), HasSubstr("是否要创建"));
    }
    for (int dialog = 0; dialog < 2; dialog++) { // the next is the task of a new role
        ZederAvar::instance->notifier->CloseDialog();
        Driver::Play(0.5);
    }
    Object& team = OnCanvas(City + "Degenerate/TeamALL/Viewport/Content/Button (0");
    // The page was never left: once the line is back it has fetched the record by itself.
    ASSERT_TRUE(team.IsVisible());
    EXPECT_EQ(team.At("Leader").Text(), "杜甫");
}

TEST_F(EventPages, TheSignInEntersAMightyRoleAndLongListsHavePages) {
    std::string entries;
    // Sixty entries, more than one page holds.
    for (int id = 1; id <= 60; id++)
        entries += (id > 1 ? "," : "") + ("{\"id\":" + std::to_string(id) + "}");
    server.Command("record DeifyRank 7 {\"numberlist\":[" + entries + "]}");
    Play(0);
    Role().SetVipscore2(3e7);
    // The sign-in itself enters the role in the record; its page has not been opened yet at this
    // point.
    SignIn();
    EXPECT_THAT(server.Command("record DeifyRank 7"), HasSubstr("李白"));
    OpenHouse("DeifyRank");
    Press(City + "DeifyRank/" + Ranking + "Down");
    // The first place on the second page has number 51, so a page shows fifty.
    EXPECT_EQ(OnCanvas(City + "DeifyRank/" + Ranking + "Place0/Number").Text(), "51");
    ExpectNoFlaws();
}

TEST_F(EventPages, TheIslandPaysThePartnerOnceADayAndSpeaksOnItsScreen) {
    Play(0);
    OpenPartners("JapanCopy");
    ExpectNoFlaws();
    {
        BrokenLine line;
        Press(Island + "Attack");
    }
    EXPECT_THAT(PartnersDialog(), HasSubstr("网络"));
    // The message belongs on the partner's screen, and the role's dialog must stay silent.
    EXPECT_EQ(Dialog(), "");
    EXPECT_EQ(PartnersPrizes(), 0);

    // The second press comes before the answer to the first, and the prize below still counts only
    // once.
    OnCanvas(Island + "Attack").Get<Button>()->Press();
    Press(Island + "Attack");
    EXPECT_TRUE(OnCanvas("Partner/Fight/Fighting").IsVisible());
    Play(0);
    OpenPartners("JapanCopy");
    Press(Island + "Attack");
    EXPECT_EQ(PartnersDialog(), "今日已参与过战斗，需要休整");
    // Neither the double press nor the restart and third attack added to it.
    EXPECT_EQ(PartnersPrizes(), 10'000);
    SetClock("+1d");
    // A new day opens the fight again without a restart, unlike the city's boss.
    Press(Island + "Attack");
    EXPECT_EQ(PartnersPrizes(), 20'000);
}

TEST_F(EventPages, WhoSignsUpAfterSixWaitsForTheBattleAndIsInTheNext) {
    for (int game : {0, 1, 2}) {
        Play(game);
        OpenPartners("FengYunZB");
        // The third player signs up after six in the evening, when the day's battle is already due
        // with the two before him.
        if (game == 2)
            SetClock("+9h");
        Press(Contest + "Sign");
        EXPECT_THAT(PartnersDialog(), HasSubstr("报名成功"));
    }
    // The role here is the late one: he took no part, so he gets no honour from the battle he
    // sees.
    EXPECT_EQ(Role().rongyu, 0);
    Press(Contest + "BattleMore");
    EXPECT_THAT(OnCanvas(Contest + "RankPanel/Title").Text(), HasSubstr("共有 2 名玩家"));
    Press(Contest + "RankPanel/RankPanel/ReturnPanel/Return");
    // The late player is alone on the list for the next battle.
    Press(Contest + "RankIndex");
    EXPECT_THAT(OnCanvas(Contest + "RankPanel/Title").Text(), HasSubstr("已有 1 名玩家"));

    server.Start();
    for (int game : {0, 1}) {
        Play(game);
        OpenPartners("FengYunZB");
        EXPECT_THAT(PartnersDialog(), HasSubstr("MVP"));
        // The second player looks a day later and is still paid for the battle he fought in.
        EXPECT_GE(Role().rongyu, 600);
        ExpectNoFlaws();
        SetClock("+1d"); // the other's look begins the next battle, without him
    }
}

TEST_F(EventPages, WhatTheServerTookIsPaidOnceThoughItsAnswerWasLost) {
    Play(0);
    {
        // The requests reach the server and are carried out, but the games never hear of it. Four
        // events in a row end like this.
        BrokenLine line(BrokenLine::TheAnswer);
        OpenHouse("WorldBoss");
        Press(City + "WorldBoss/Fight");
        OpenRaids();
        Press(City + "Boss/Creat");
        Press(City + "Boss/Dialog/Select/Option0");
        AgreeToRaid();
        OpenPartners("JapanCopy");
        Press(Island + "Attack");
        Press(Island + "Return");
        Press(Events + "FengYunZB");
        Press(Contest + "Sign");
    }
    // Nothing is paid on a mere hope: a sum of zero means that both purses are empty.
    EXPECT_EQ(Role().kkb() + PartnersPrizes(), 0);
    EXPECT_EQ(Role().log->bossCopy2, "1");
    // Cleared so that the check at the end proves that the sign-up is found again on the server.
    Role().log->ff.sign = 0;

    SetClock("+1d");
    // The first start collects what is owed, and the second shows that it isn't collected twice.
    for (int start = 0; start < 2; start++) {
        Play(0);
        OpenHouse("WorldBoss");
        EXPECT_EQ(Role().htc, 30);
        EXPECT_GT(Role().kkb(), 0);
        OpenRaids();
        EXPECT_EQ(Role().log->bossCopy2, Role().id);
        EXPECT_EQ(Role().log->bcHelp, 4);
        OpenPartners("JapanCopy");
        EXPECT_EQ(PartnersPrizes(), 10'000);
        Press(Island + "Return");
        Press(Events + "FengYunZB");
        EXPECT_NE(Role().log->ff.sign, 0);
    }
}

TEST_F(EventPages, AnAnswerLostOnTheLastDayOfTheWeekAndMonthIsPaidAllTheSame) {
    SetClock("2026-05-31 10:00:00"); // a Sunday
    Play(0);
    {
        BrokenLine line(BrokenLine::TheAnswer);
        OpenHouse("WorldBoss");
        Press(City + "WorldBoss/Fight");
        OpenPartners("JapanCopy");
        Press(Island + "Attack");
    }
    // Now it is Monday and the first of June, so a new week and a new month begin between the
    // attack and its payment.
    SetClock("+1d");
    Play(0);
    OpenHouse("WorldBoss");
    OpenPartners("JapanCopy");
    EXPECT_GT(Role().kkb(), 0);
    EXPECT_EQ(PartnersPrizes(), 10'000);
    // The day of the fight is noted, not the day of the payment, so the attack of the first of
    // June is still free.
    EXPECT_THAT(Role().log->activelist, testing::ElementsAre("-2026-5-31-"));
}

TEST_F(EventPages, AnIslandFightThatAStrangerWroteLeavesNothingInTheRole) {
    Play(0);
    // The entry carries the role's id, but this role never sent an attack. A record alone is no
    // ground for a payment.
    server.Command(R"(record PoMieACC1000 222 {"player":[{"Whit":999999,"time":["-2026-1-6-"],"id":)" + Role().id +
                   "}]}");
    OpenPartners("JapanCopy");
    EXPECT_EQ(PartnersPrizes(), 0);
    EXPECT_THAT(Role().log->activelist, testing::IsEmpty());
}

namespace {

// A week of keen players. On each day a player starts his game once, and does all that is open.
class EventWeek : public EventPages {
protected:
    void Visit(int game, Weekday day) {
        Play(game);
        Role().SetVipscore2(3e7);
        // The sign-in gives shards too. They are kept apart so that the end can count those from
        // the events alone.
        double shards = Count("神器の碎片");
        SignIn();
        shardsOfSignIns[game] += Count("神器の碎片") - shards;
        FightCityBoss();
        VisitTwilight(day);
        FightOnIsland();
        // Starts from the page on which FightOnIsland ends, so the two have to follow each other.
        Press(Events + "FengYunZB");
        Press(Contest + "Sign");
        EXPECT_THAT(PartnersDialog(), HasSubstr("报名成功"));
    }

    static void FightCityBoss() {
        double coins = Role().kkb();
        OpenHouse("WorldBoss");
        Press(City + "WorldBoss/Fight");
        Press("NewLog/Return");
        EXPECT_GT(Role().kkb(), coins);
    }
    // The boss is fought on Tuesday and Saturday and pays on the day after; on the other days
    // there is nothing to do.
    static void VisitTwilight(Weekday day) {
        if (day == Weekday::Tuesday || day == Weekday::Saturday) {
            OpenTwilight();
            Press(Twilight + "JoinFight");
            Press("NewLog/Return");
        } else if (day == Weekday::Wednesday || day == Weekday::Sunday) {
            OpenTwilight();
            Press(Twilight + "GetReward");
            EXPECT_THAT(Dialog(), HasSubstr("获得排名奖励"));
        }
    }
    static void FightOnIsland() {
        OpenPartners("JapanCopy");
        Press(Island + "Attack");
        EXPECT_THAT(PartnersDialog(), HasSubstr("获得"));
        Press("Partner/Fight/TopFunction/MiJing");
    }
    // The first to come opens the raid, the others join the one at the top of the list.
    static void JoinRaid(int turn) {
        OpenRaids();
        if (turn == 0) {
            Press(City + "Boss/Creat");
            Press(City + "Boss/Dialog/Select/Option0");
        } else {
            Press(City + "Boss/Viewport/Content/GemItem0 (0)/Button");
        }
        AgreeToRaid();
        Press("BossLog/Return");
    }
    static void JoinTeam(int turn) {
        OpenHouse("Degenerate");
        Press(City + "Degenerate/" + (turn == 0 ? "ExChange" : "TeamALL/Viewport/Content/Button (0"));
        Agree();
    }
    static void ClaimRaidReward() {
        OpenRaids();
        Press(City + "Boss/GetReward");
        EXPECT_THAT(Dialog(), HasSubstr("成功战胜了"));
    }
    // Looks at the contest's result. The first to look works the battle out.
    static void LookAtContest() {
        // Leaves the partner's screen first, so that OpenPartners finds its buttons wherever the
        // game was before.
        Game().SelectDownFuction("Fight");
        OpenPartners("FengYunZB");
        Press(Contest + "BattleMore");
        EXPECT_THAT(OnCanvas(Contest + "RankPanel/Title").Text(), HasSubstr("共有 3 名玩家"));
    }

    // Counted by player and not by turn, because the turns change from day to day.
    std::array<double, 3> shardsOfSignIns{};
};

}

// Most of the time goes into starting games, so whoever has played last stays on for what comes next.
TEST_F(EventWeek, ThreeGamesPlayFromMondayToMonday) {
    for (int date = 5; date <= 12; date++) {
        SCOPED_TRACE(date);
        DateTime day(2026, 1, date);
        SetClock(day.Format("yyyy-MM-dd 10:00:00"));
        // A Thursday and the Monday after it, so the two raids fall into different weeks.
        bool raid = date == 8 || date == 12;
        for (int turn : {0, 1, 2}) {
            SCOPED_TRACE(turn);
            // Moves the order on by one each day: player 2 begins on the fifth, player 0 on the
            // sixth.
            Visit((date + turn) % 3, WeekdayOf(day));
            if (date == 5)
                JoinTeam(turn);
            if (raid)
                JoinRaid(turn);
            // Once a day the server starts anew between two visits, after the second on odd dates
            // and after the first on even ones.
            if (turn == date % 2)
                server.Start();
        }
        if (raid) {
            // Only now have all three hit. The last visitor's game is still running and claims
            // first, which saves a start.
            ClaimRaidReward();
            for (int turn : {0, 1}) {
                Play((date + turn) % 3);
                ClaimRaidReward();
            }
        }
        // Seven in the evening, after the contest's battle at six.
        SetClock("+9h");
        LookAtContest();
    }

    for (int game : {0, 1, 2}) {
        Play(game);
        LookAtContest();
        EXPECT_EQ(Count("9级黄昏礼包"), 2);
        // Two twilight prizes of 50 shards and two raids of 10 each.
        EXPECT_EQ(Count("神器の碎片") - shardsOfSignIns[game], 2 * 50 + 2 * 10);
        EXPECT_EQ(Role().htc, 8 * 30);
        EXPECT_EQ(PartnersPrizes(), 8 * 10'000);
        // Honour is paid once a day, and on the first day only the player who looked that evening was paid.
        EXPECT_EQ(Role().log->ff.list.size(), game == (5 + 2) % 3 ? 8U : 7U);
        // A single claim leaves 2 as well, so the second raid's week has started with a full
        // count.
        EXPECT_EQ(Role().log->bcCount, 2);
        EXPECT_THAT(server.Command("record DeifyRank 7"), HasSubstr(Role().nickName));
        EXPECT_THAT(server.Command("record TEAMCOPY 3"), HasSubstr(Role().nickName));
    }
    // The record of Monday's boss has no attacks from earlier days.
    EXPECT_THAT(server.Command("record 27084361Y5Vale8 1"), testing::Not(testing::ContainsRegex("[0-9]-[0-9]+-")));
}
