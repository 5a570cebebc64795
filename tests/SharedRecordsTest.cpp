#include "game_server/SharedRecords.h"
#include "engine/Application.h"
#include "engine/Strings.h"
#include "game_server/Merge.h"
#include "tests/ServerFixture.h"
#include <atomic>
#include <gmock/gmock.h>
#include <thread>

using testing::HasSubstr;

namespace {

constexpr auto Guild = "VuzuZodurud2", Melee = "SanGUO", Twilight = "OVERLOAD2", City = "27084361Y5Vale8",
               Raids = "30218894Y702148", Teams = "TEAMCOPY", Island = "PoMieACC1000", Contest = "FYZB0001";

// The members of an object, written with single quotes.
Json Members(std::string text) {
    std::ranges::replace(text, '\'', '"');
    return Json::Parse("{" + text + "}").value();
}

Json Changed(Json record, const std::string& members) {
    Json changes = Members(members);
    for (const auto& [name, member] : changes.Members())
        record = record.With(name, member);
    return record;
}

constexpr auto LookAgain = "'look again':true";

// Two games changed one copy; each side names the members it changed.
struct Meeting {
    const char* what;
    const char* account;
    std::string base, one, other, together;
};

std::string Hits(int first, int second) {
    return "'gangNumberList':[{'id':'1','cycleHit':" + std::to_string(first) +
           "},{'id':'2','cycleHit':" + std::to_string(second) + "}]";
}

std::string Raid(const std::string& life, const std::string& hitters) {
    return "'boss':[{'captain':{'id':'1'},'cTime':'A','mIndex':" + life + ",'lsp':[{'id':'1','hit':1}" + hitters +
           "]}]";
}

const std::string Boss = Hits(0, 0) + ",'mIndex':1,'numberOfWIN':[],'openBoss':['1_5'],'gangGoldCurrent':0";
const std::string Kill = Hits(100, 0) + ",'mIndex':0,'numberOfWIN':['0_5'],'gangGoldCurrent':500";
const std::string Treasury = "'gangGoldCurrent':3e20,'gangBuild':{'Level':1,'HP':1}";
const std::string Entrant = "'num':0,'zha':{'numberlist':[{'id':'1'}]},'yun':{'numberlist':[]}";
const std::string Result = "'num':1,'zha':{'numberlist':[]}";

const Meeting Meetings[] = {
    {"two donations", Guild, "'gangGoldCurrent':8e15", "'gangGoldCurrent':8.03e15", "'gangGoldCurrent':8.03e15",
     "'gangGoldCurrent':8.06e15"},
    {"a donation and an upgrade", Guild, Treasury, "'gangGoldCurrent':4e20",
     "'gangGoldCurrent':1e20,'gangBuild':{'Level':2,'HP':1}", "'gangGoldCurrent':2e20,'gangBuild':{'Level':2,'HP':1}"},
    {"one upgrade twice", Guild, Treasury, "'gangGoldCurrent':2e20,'gangBuild':{'Level':2,'HP':1}",
     "'gangGoldCurrent':2e20,'gangBuild':{'Level':2,'HP':1}", LookAgain},
    {"more spent than there is", Guild, Treasury, "'gangGoldCurrent':1e20", "'gangGoldCurrent':1e20", LookAgain},
    {"contribution at its limit", Guild, "'gangNumberList':[{'id':'1','allCon':1900000000}]",
     "'gangNumberList':[{'id':'1','allCon':1960000000}]", "'gangNumberList':[{'id':'1','allCon':1960000000}]",
     "'gangNumberList':[{'id':'1','allCon':2000000000}]"},
    {"one member joins twice", Guild, "'gangNumberList':[]", "'gangNumberList':[{'id':'1'}]",
     "'gangNumberList':[{'id':'1'}]", LookAgain},
    {"two leaders", Guild, "'gangNumberList':[{'id':'1','idt':1},{'id':'2','idt':1}]",
     "'gangNumberList':[{'id':'1','idt':9},{'id':'2','idt':1}]",
     "'gangNumberList':[{'id':'1','idt':1},{'id':'2','idt':9}]", LookAgain},
    {"two hits", Guild, Boss, Hits(25, 0) + ",'mIndex':0.75", Hits(0, 50) + ",'mIndex':0.5",
     Hits(25, 50) + ",'mIndex':0.25"},
    {"hits that beat it together", Guild, Boss, Hits(50, 0) + ",'mIndex':0.5", Hits(0, 50) + ",'mIndex':0.5",
     LookAgain},
    {"a hit and the kill", Guild, Boss, Kill, Hits(0, 1) + ",'mIndex':1", LookAgain},
    {"a donation and the kill", Guild, Boss, Kill, "'gangGoldCurrent':30", Kill + ",'gangGoldCurrent':530"},
    {"a join and the opening", Guild, "'gangNumberList':[],'openBoss':[],'mIndex':0", "'openBoss':['1_5'],'mIndex':1",
     "'gangNumberList':[{'id':'1','cycleHit':0}]",
     "'gangNumberList':[{'id':'1','cycleHit':0}],'openBoss':['1_5'],'mIndex':1"},
    {"sign-ups for two factions", Melee, Entrant + ",'alreadyReset':true",
     "'zha':{'numberlist':[{'id':'1'},{'id':'2'}]},'alreadyReset':false",
     "'yun':{'numberlist':[{'id':'3'}]},'alreadyReset':false",
     "'zha':{'numberlist':[{'id':'1'},{'id':'2'}]},'yun':{'numberlist':[{'id':'3'}]},'alreadyReset':false"},
    {"two results", Melee, Entrant, Result, Result, LookAgain},
    {"a sign-up and the result", Melee, Entrant, Result, "'yun':{'numberlist':[{'id':'3'}]}", LookAgain},
    {"two first fighters", Twilight, "'gangNumberList':[],'maxhp':70", "'gangNumberList':[{'id':'1'}]",
     "'gangNumberList':[{'id':'2'}]", LookAgain},
    {"two hits at twilight", Twilight, Hits(0, 0) + ",'maxhp':75,'numberOfWIN':['0_9'],'mIndex':1",
     "'gangNumberList':[{'id':'1','cycleHit':1e21},{'id':'2','cycleHit':0}],'mIndex':0.9",
     "'gangNumberList':[{'id':'1','cycleHit':0},{'id':'2','cycleHit':2e21}],'mIndex':0.8",
     "'gangNumberList':[{'id':'1','cycleHit':1e21},{'id':'2','cycleHit':2e21}],'mIndex':0.7"},
    {"two hits in the city", City, "'numberlist':[{'id':1,'hit':0},{'id':2,'hit':0}],'maxHp':5000,'cHp':1",
     "'numberlist':[{'id':1,'hit':3690},{'id':2,'hit':0}],'cHp':0.99262",
     "'numberlist':[{'id':1,'hit':0},{'id':2,'hit':1310}],'cHp':0.99738",
     "'numberlist':[{'id':1,'hit':3690},{'id':2,'hit':1310}],'cHp':0.99"},
    {"one team id twice", Teams, "'copyIndex':0,'teamList':[]", "'copyIndex':1,'teamList':[{'id':'A','leader':'1'}]",
     "'copyIndex':1,'teamList':[{'id':'A','leader':'2'}]", LookAgain},
    {"joining a team that is disbanded", Teams, "'teamList':[{'id':'A','numberList':[{'id':'1'}]}]", "'teamList':[]",
     "'teamList':[{'id':'A','numberList':[{'id':'1'},{'id':'2'}]}]", LookAgain},
    {"a sign-up and the battle", Contest, "'player':[{'id':1}],'logWin':[]", "'player':[],'logWin':[1]",
     "'player':[{'id':1},{'id':2}]", LookAgain},
    {"hits that clear a raid together", Raids, Raid("0.9", ""), Raid("0.5", ",{'id':'2','hit':3}"),
     Raid("0.5", ",{'id':'3','hit':3}"), LookAgain},
};

class SharedRecordsTest : public GameServerTest {
protected:
    struct Copy {
        std::string token;
        Json record;
    };
    Copy Borrow(const std::string& account, int area = 1) const {
        PGData login = Login(Account(account, area, Application::Setting("password." + account)));
        return {login.token, Json::Parse(UnpackText(login.roleInfo.playerData1).value()).value()};
    }
    std::string Write(const Copy& copy, const Json& record) const {
        return Upload("update", copy.token, Save(record.Text())).code;
    }
    std::string Change(const std::string& account, int area, const std::string& members) const {
        Copy copy = Borrow(account, area);
        return Write(copy, Changed(copy.record, members));
    }
    // Whether the record has these members.
    void Expect(const std::string& account, int area, const std::string& members) const {
        Json record = Borrow(account, area).record;
        EXPECT_EQ(record.Text(), Changed(record, members).Text());
    }
};

}

TEST(Merge, WhatTwoDoAtOnceCountsForBothOrHappensOnce) {
    for (const Meeting& meeting : Meetings) {
        const RecordRules& rules = RecordRules::Of(meeting.account);
        Json base = Members(meeting.base);
        auto one = Admitted(rules, base, Changed(base, meeting.one));
        auto other = Admitted(rules, base, Changed(base, meeting.other));
        ASSERT_TRUE(one && other) << meeting.what;
        for (const auto& merged : {Merged(rules, base, *one, *other), Merged(rules, base, *other, *one)})
            EXPECT_EQ(merged.value_or(Changed(base, LookAgain)).Text(), Changed(base, meeting.together).Text())
                << meeting.what;
    }
}

TEST(Merge, ARaidLosesWhatItWouldHaveLostOneHitAfterTheOther) {
    auto merged = Merged(RecordRules::Of(Raids), Members(Raid("0.9", "")), Members(Raid("0.7", ",{'id':'3','hit':1}")),
                         Members(Raid("0.6", ",{'id':'2','hit':2}")));
    ASSERT_TRUE(merged);
    EXPECT_EQ(merged->Text(), Members(Raid("0.2", ",{'id':'2','hit':2},{'id':'3','hit':1}")).Text());
}

TEST(Merge, AWriteKeepsListsAndTheOperatorsMembers) {
    constexpr auto Refused = "'refused':true", Three = "'gangNumberList':[{'id':'1'},{'id':'2'},{'id':'3'}]";
    struct Case {
        const char *account, *base, *sent, *admitted;
    };
    for (Case write : {
             Case{Guild, Three, "'gangNumberList':[]", Refused},
             Case{Guild, Three, "'gangNumberList':[{'id':'1'},{'id':'1'},{'id':'4'}]", Refused},
             Case{Guild, Three, "", Three},
             Case{Guild, Three, "'gangNumberList':null", Three},
             Case{Guild, Three, "'gangNumberList':7", Three},
             Case{Guild, Three, "'gangNumberList':[{'id':'1'},{'id':'3'}]", "'gangNumberList':[{'id':'1'},{'id':'3'}]"},
             Case{Guild, "'loger':['a','b']", "'loger':[]", Refused},
             Case{Melee, "'num':0,'zha':{'numberlist':[{'id':'1'}]}", "'num':0,'zha':{'numberlist':[]}", Refused},
             Case{Teams, "'teamList':[{'id':'A'},{'id':'B'}]", "'teamList':[]", Refused},
             Case{Teams, "'Eexit':false", "'Eexit':true,'error':true", "'Eexit':false"},
             Case{"SuoNa", "'numberlist':[]", "'numberlist':['buy gold-at my site-7']", "'numberlist':[]"},
             Case{Guild, "'gangNickname':'A'", "'gangNickname':'B'", "'gangNickname':'A'"},
             Case{Twilight, "'sw':false", "", "'sw':false"},
             Case{Raids, "'boss':[{'cTime':'A','error':true}]",
                  "'boss':[{'cTime':'A','error':false},{'cTime':'B','error':true}]",
                  "'boss':[{'cTime':'A','error':true},{'cTime':'B'}]"},
         }) {
        auto admitted = Admitted(RecordRules::Of(write.account), Members(write.base), Members(write.sent));
        EXPECT_EQ(admitted.value_or(Members(Refused)).Text(), Members(write.admitted).Text()) << write.sent;
    }
}

TEST(Json, RefusesWhatIsTooDeepOrTooManyAndKeepsNumbersExact) {
    std::string many = "{\"a\":[0";
    for (int i = 0; i < 400'000; i++)
        many += ",0";
    for (const std::string& text : {"{\"a\":" + std::string(50'000, '[') + std::string(50'000, ']') + "}", many + "]}",
                                    std::string("{\"a\":1}x"), std::string("{\"a\":1e999}"), std::string()})
        EXPECT_FALSE(Json::Parse(text)) << text.substr(0, 20);
    std::string exact = R"({"a":9223372036854775807,"b":6.6666666e+24,"c":0.1,"d":"\"\n"})";
    EXPECT_EQ(Json::Parse(exact)->Text(), exact);
}

TEST_F(SharedRecordsTest, ManyJoinAndDonateOnOneCopyAndEachCountsOnce) {
    constexpr int Players = 40;
    std::vector<Copy> copies;
    for (int i = 0; i < Players; i++)
        copies.push_back(Borrow(Guild));
    std::atomic<int> written = 0;
    {
        std::vector<std::jthread> games;
        for (int i = 0; i < Players; i++)
            games.emplace_back([&, i] {
                Json mine = Changed(copies[i].record,
                                    "'gangGoldCurrent':3e13,'gangNumberList':[{'id':'" + std::to_string(i) + "'}]");
                written += Write(copies[i], mine) == "200";
                // The same upload arrives again.
                written += Write(copies[i], mine.With("gangNumberList", copies[i].record["gangNumberList"])) == "200";
            });
    }
    EXPECT_EQ(written, Players);
    Start();
    Json guild = Borrow(Guild).record;
    EXPECT_EQ(guild["gangNumberList"].Entries().size(), Players);
    EXPECT_EQ(guild["gangGoldCurrent"].Number(), Players * 3e13);
    EXPECT_EQ(Change(Guild, 1, "'gangNumberList':[]"), "422");
    EXPECT_EQ(Change(Guild, 299, "'gangNotice':'nobody plays here'"), "403");
}

TEST_F(SharedRecordsTest, AWriteThatOutgrowsTheRecordTakesNoOtherWithIt) {
    constexpr int Players = 32, Area = 7;
    const std::string half(20 << 10, 'x');
    ASSERT_EQ(Change("SuoNa", Area, "'first':'" + half + "'"), "200");
    std::vector<Copy> copies;
    for (int i = 0; i < Players; i++)
        copies.push_back(Borrow("SuoNa", Area));
    std::vector<std::jthread> games;
    for (int i = 0; i < Players; i++)
        games.emplace_back([&, i] {
            // What a write leaves out stays, so each is short enough until it is merged.
            bool greedy = i % 4 == 0;
            Json mine = Json(Json::Object()).With("of " + std::to_string(i), greedy ? half : "x");
            EXPECT_EQ(Write(copies[i], mine), greedy ? "413" : "200");
        });
}

TEST_F(SharedRecordsTest, ItsWritesAreToldFromSavesBeforeTheyAreRead) {
    EXPECT_TRUE(SharedRecords::HoldsToken(Borrow(Guild).token));
    EXPECT_FALSE(SharedRecords::HoldsToken(NewPlayer("player").token + ToJson(Save("role"))));

    UpRole disguised;
    disguised.token = Borrow(Guild).token;
    disguised.update = ToJson(Save("{}"));
    EXPECT_THAT(Text("update", Replace(ToJson(disguised), "loan.", "loan\\u002e")), HasSubstr(R"("code":"400")"));
}

TEST_F(SharedRecordsTest, ASpoiltRecordIsTakenBackHoweverLongTheSpoilerWritesOn) {
    Change(Guild, 1, "'gangNotice':'good'");
    server->Command("clock +3d");
    for (int i = 0; i < 25; i++)
        ASSERT_EQ(Change(Guild, 1, "'gangNotice':'spoilt " + std::to_string(i) + "'"), "200");
    Copy late = Borrow(Guild);
    EXPECT_THAT(server->Command("versions VuzuZodurud2 1"), testing::ContainsRegex(" 1 2026-01-05 10:0.* 127.0.0.1"));
    EXPECT_THAT(server->Command("back VuzuZodurud2 1 2"), HasSubstr("refused"));
    EXPECT_EQ(server->Command("back VuzuZodurud2 1 1"), "done");
    EXPECT_EQ(Write(late, late.record.With("gangGoldCurrent", 5)), "409");
    Start("");
    Expect(Guild, 1, "'gangNotice':'good'");
}

TEST_F(SharedRecordsTest, ARecordStuffedSoThatItsWeekCannotEndIsTakenBack) {
    Copy copy = Borrow(Twilight, 0);
    std::size_t room = RecordRules::Of(Twilight).longest - copy.record.With("stuffing", "").Text().size();
    ASSERT_EQ(Write(copy, copy.record.With("stuffing", std::string(room, 'x'))), "200");
    server->Command("clock +7d");
    EXPECT_THAT(server->Command("record OVERLOAD2 0"), HasSubstr("refused"));
    EXPECT_THAT(server->Command("versions OVERLOAD2 0"), HasSubstr("127.0.0.1"));
    EXPECT_EQ(server->Command("back OVERLOAD2 0 0"), "done");
    EXPECT_TRUE(Borrow(Twilight, 0).record["stuffing"].IsNothing());
}

// The clock begins on a Monday.
TEST_F(SharedRecordsTest, TheTwilightBossGoesThroughItsWeekUnwatched) {
    server->Command("clock +1d");
    ASSERT_EQ(Change(Twilight, 0, "'gangNumberList':[{'id':'1'}],'mIndex':0.7"), "200");
    Copy ofTuesday = Borrow(Twilight, 0);
    server->Command("clock +1d");
    EXPECT_EQ(Write(ofTuesday, Changed(ofTuesday.record, "'lw':'late'")), "409");
    Expect(Twilight, 0, "'gangNumberList':[{'id':'1'}],'mIndex':1,'reset':1,'output':false,'numberOfWIN':['0_10']");
    server->Command("clock +6d");
    Start("");
    Expect(Twilight, 0, "'gangNumberList':[],'copyLV':12,'reset':0,'output':true,'numberOfWIN':['0_10','1_11']");
}

TEST_F(SharedRecordsTest, PeriodsBeginByTheServersClock) {
    struct Period {
        const char* account;
        int area;
        const char *played, *lasts, *over, *then;
    };
    for (Period period : {
             Period{Contest, 222, "'reset':true", "2026-01-05 23:58", "2026-01-06 00:00", "'reset':false"},
             Period{Raids, 1, "'boss':[{'cTime':'2026-01-06 00:00'}]", "2026-01-07 23:58", "2026-01-08 00:01",
                    "'boss':[]"},
             Period{City, 1, "'numberlist':[{'id':1}],'cHp':2,'timer':[282],'lv':282", "2026-01-11 23:58",
                    "2026-01-12 00:00", "'numberlist':[],'cHp':1,'timer':[],'lv':283"},
             Period{Island, 222, "'player':[{'id':1}]", "2026-01-31 23:58", "2026-02-01 00:00", "'player':[]"},
         }) {
        SCOPED_TRACE(period.account);
        server->Command("clock stand");
        ASSERT_EQ(Change(period.account, period.area, period.played), "200");
        server->Command(std::string("clock ") + period.lasts);
        Expect(period.account, period.area, period.played);
        server->Command(std::string("clock ") + period.over);
        Expect(period.account, period.area, period.then);
    }
}
