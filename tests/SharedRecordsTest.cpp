/*
 * Tests how the server keeps records that many games change at once. A game logs in to a record's
 * account, gets the record with a token and sends it back changed; Borrow and Write do this over
 * HTTP in SharedRecordsTest. What a write may change is tested directly on Admitted, and how two
 * changes to one copy become one record on Merged, both with tables of cases. RecordsInTime leaves
 * the network out and sets the clock itself, to see when a record's periods end.
 */
#include "game_server/SharedRecords.h"
#include "engine/Application.h"
#include "engine/Strings.h"
#include "game_server/Admission.h"
#include "game_server/Merge.h"
#include "tests/ServerFixture.h"
#include <atomic>
#include <ctime>
#include <gmock/gmock.h>
#include <thread>

using testing::HasSubstr;

namespace {

constexpr auto Guild = "VuzuZodurud2", Melee = "SanGUO", Twilight = "OVERLOAD2", City = "27084361Y5Vale8",
               Raids = "30218894Y702148", Teams = "TEAMCOPY", Island = "PoMieACC1000", Contest = "FYZB0001";

// The hour at which a case is judged unless it names another. Both the melee, due on Saturday, and
// the contest, due in the evening, may be held at it.
const DateTime Now(2026, 1, 10, 19); // a Saturday evening

// The members of an object, written with single quotes.
Json Members(std::string text) {
    // Each single quote becomes a double one, so the text can't hold an apostrophe. Bad JSON
    // throws at value() and fails the test.
    std::ranges::replace(text, '\'', '"');
    return Json::Parse("{" + text + "}").value();
}

Json Changed(Json record, const std::string& members) {
    // Kept in a variable, so that it lives as long as the loop over its members. A member is
    // replaced whole: a list in `members` takes the place of the old list and isn't joined to it.
    Json changes = Members(members);
    for (const auto& [name, member] : changes.Members())
        record = record.With(name, member);
    return record;
}

// Stands in the table for a merge that yields nothing, so that such cases can be written and
// compared like the others.
constexpr auto LookAgain = "'look again':true";

// Two games changed one copy. `one` and `other` are the members that each changed, `together` what the server makes of
// both.
struct MergeCase {
    const char* what;
    const char* account;
    std::string base, one, other, together;
};

std::string Hits(int first, int second) {
    return "'gangNumberList':[{'id':'1','cycleHit':" + std::to_string(first) +
           "},{'id':'2','cycleHit':" + std::to_string(second) + "}]";
}

// The life comes as text, to go into the JSON as written. `hitters` follows a first entry, so it
// is either empty or begins with a comma.
std::string Raid(const std::string& life, const std::string& hitters) {
    return "'boss':[{'captain':{'id':'1'},'cTime':'A','mIndex':" + life + ",'lsp':[{'id':'1','hit':1}" + hitters +
           "]}]";
}

// These strings must stand above MergeCases, which is filled from them at the start of the
// program, in the order of definition. Kill is Boss after member 1 has beaten it: hits of 100,
// life 0, one more line in the log and 500 gold.
const std::string Boss = Hits(0, 0) + ",'mIndex':1,'numberOfWIN':[],'openBoss':['1_5'],'gangGoldCurrent':0";
const std::string Kill = Hits(100, 0) + ",'mIndex':0,'numberOfWIN':['0_5'],'gangGoldCurrent':500";
const std::string Treasury = "'gangGoldCurrent':3e20,'gangBuild':{'Level':1,'HP':1}";
const std::string Entrant = "'num':0,'zha':{'numberlist':[{'id':'1'}]},'yun':{'numberlist':[]}";
const std::string Result = "'num':1,'zha':{'numberlist':[]}";

const MergeCase MergeCases[] = {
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
    {"a hit and one that claims more than it took", Guild, Boss, Hits(50, 0) + ",'mIndex':0.5",
     Hits(0, 1000) + ",'mIndex':0.99", Hits(50, 1000) + ",'mIndex':0.5"},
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
    {"sign-ups while a camp is empty", Contest, "'player':[{'id':1,'sign':1}]",
     "'player':[{'id':1,'sign':1},{'id':2,'sign':2}]", "'player':[{'id':1,'sign':1},{'id':3,'sign':2}]", LookAgain},
    {"hits that clear a raid together", Raids, Raid("0.9", ""), Raid("0.5", ",{'id':'2','hit':3}"),
     Raid("0.5", ",{'id':'3','hit':3}"), LookAgain},
};

class SharedRecordsTest : public GameServerTest {
protected:
    // A record is lent only to an address where a player is logged in, so without this Borrow
    // would get nothing.
    SharedRecordsTest() { NewPlayer("member"); }

    struct Copy {
        std::string token;
        Json record;
    };
    Copy Borrow(const std::string& account, int area = 1) const {
        PGData login = Login(Account(account, area, Application::Setting("password." + account)));
        return {login.token, Json::Parse(UnpackText(login.roleInfo.playerData1).value()).value()};
    }
    // Gives the server's code: 200 for a write that is taken, 401 when the player behind the loan
    // is banned, 409 for a copy from before a period's end or a step back, 413 for a merged record
    // that is too long and 422 for a change that isn't admitted.
    std::string Write(const Copy& copy, const Json& record) const {
        return Upload("update", copy.token, Save(record.Text())).code;
    }
    std::string Change(const std::string& account, int area, const std::string& members) const {
        Copy copy = Borrow(account, area);
        return Write(copy, Changed(copy.record, members));
    }
    // Fills the record so that it has room for only that many more bytes.
    void Stuff(const std::string& account, int area, std::size_t room) const {
        // Measured with an empty `lw` in place, so its name and quotes are already counted and
        // each x adds one byte. With a limit of 1000, a size of 300 and room for 100, 600 letters
        // make a record of 900 bytes. The record must have at least `room` left, as the
        // subtraction is unsigned.
        std::size_t size = Borrow(account, area).record.With("lw", "").Text().size();
        std::string stuffing(RecordRules::Of(account).longest - size - room, 'x');
        server->Command("record " + account + " " + std::to_string(area) + R"( {"lw":")" + stuffing + "\"}");
    }
    // Expects the record to have these members.
    void Expect(const std::string& account, int area, const std::string& members) const {
        Json record = Borrow(account, area).record;
        // Laying the members over the record changes nothing if it has them already, so the texts
        // are equal just then. Members that aren't named go unchecked.
        EXPECT_EQ(record.Text(), Changed(record, members).Text());
    }
};

// The records on a machine whose clock the test sets. It begins on a Thursday, with something played in each record
// that the clock changes.
class RecordsInTime : public testing::Test {
protected:
    RecordsInTime() {
        Start();
        for (const auto& [account, area, members] : std::initializer_list<std::tuple<const char*, int, const char*>>{
                 {City, 1, R"({"numberlist":[{"id":1}],"cHp":0.5})"},
                 {Raids, 1, R"({"boss":[{"captain":{"id":"1"},"cTime":"2026-01-15 11:00"}]})"},
                 {Island, 222, R"({"player":[{"id":1}]})"},
                 {Twilight, 0, R"({"gangNumberList":[{"id":"1"}]})"},
                 {Contest, 222, R"({"reset":true})"},
                 {Guild, 1, R"({"next":"2026-01-20 00:00"})"}}) {
            records->Edit(account, area, members);
            accounts.emplace_back(account, area);
        }
        played = All();
    }

    void Start() {
        // The records refer to the clock, so they go before it is replaced. The database, `shown`
        // and `running` stay, as on a machine where just the server starts again.
        records.reset();
        clock = std::make_unique<ServerClock>(database, [this] { return MachineTime{shown, running}; });
        records = std::make_unique<SharedRecords>(database, *clock, [](int) { return true; });
    }
    // Real time moves both counts. A clock that is set wrongly changes `shown` alone, and by that
    // difference a jump can be told from time that has passed.
    void Pass(std::int64_t seconds) {
        shown += seconds;
        running += seconds;
    }
    // Reading is what makes a record catch up with the clock, so some tests call this for its
    // effect alone.
    std::vector<std::string> All() {
        std::vector<std::string> texts;
        for (const auto& [account, area] : accounts)
            texts.push_back(records->Text(account, area));
        return texts;
    }
    Json Read(const std::string& account, int area = 1) { return Json::Parse(records->Text(account, area)).value(); }

    std::int64_t shown = SomeTimeInSeconds + 10 * DateTime::Day, running = 1000;
    TemporaryFolder folder;
    Database database{folder.path};
    std::unique_ptr<ServerClock> clock;
    std::unique_ptr<SharedRecords> records;
    std::vector<std::pair<std::string, int>> accounts;
    std::vector<std::string> played;
};

// A jump of the clock is not yet believed after a Moment, but is after a Long.
constexpr std::int64_t Moment = 5 * DateTime::Minute, Long = 11 * DateTime::Minute, Year = 365 * DateTime::Day;

}

TEST_F(RecordsInTime, AClockThatIsWrongForAMomentEndsNoPeriod) {
    // Four days on from Thursday is Monday, past the end of the city's week; forty days pass the
    // end of the month too. The same steps back try a clock that lags.
    for (std::int64_t slip : {4 * DateTime::Day, 40 * DateTime::Day, -4 * DateTime::Day, -40 * DateTime::Day}) {
        SCOPED_TRACE(slip / DateTime::Day);
        shown += slip;
        EXPECT_EQ(All(), played);
        Pass(Moment);
        records->Edit(Guild, 1, R"({"gangIcon":"2"})");
        records->Edit(Guild, 1, R"({"gangIcon":"1"})");
        if (slip < 0) // as when a machine has started but doesn't know the time yet
            Start();
        EXPECT_EQ(All(), played);
        shown -= slip;
        EXPECT_EQ(All(), played);
        Pass(Long);
        EXPECT_EQ(All(), played);
        EXPECT_FALSE(Log::TakeErrors().empty()); // it says so
    }
    // When four days really pass, the week does end, so the checks above don't hold merely because
    // nothing ever changes.
    Pass(4 * DateTime::Day);
    EXPECT_TRUE(Read(City)["numberlist"].Entries().empty());
}

TEST_F(RecordsInTime, EventsGoOnAfterAClockThatRanAheadForAYear) {
    shown += Year;
    All();
    EXPECT_EQ(Log::TakeErrors().size(), 1U);
    Pass(Long);
    EXPECT_TRUE(Read(City)["numberlist"].Entries().empty());
    records->Edit(City, 1, R"({"numberlist":[{"id":1}]})");
    // Dates from the year ahead. Once the clock is right again they have to move back with it: the
    // guild's next day, 2027-01-20, is expected as 2026-01-20 below. Left as it was, it would keep
    // the guild's boss waiting for a year.
    records->Edit(Raids, 1, R"({"boss":[{"captain":{"id":"1"},"cTime":"2027-01-15 11:00"}]})");
    records->Edit(Guild, 1, R"({"next":"2027-01-20 00:00"})");
    shown -= Year;

    // Nobody plays for long on his own server.
    for (int evening = 0; evening < 2; evening++) {
        Start();
        All();
        Pass(Long);
        EXPECT_EQ(Read(City)["numberlist"].Entries().size(), 1);
        EXPECT_EQ(Read(Raids)["boss"].Entries().size(), 1);
        EXPECT_EQ(Read(Guild)["next"], "2026-01-20 00:00");
        Pass(DateTime::Day);
    }
    // Two evenings and two more days lead from Thursday to Monday, so the city's week is over, and
    // so are the raid's two days.
    Pass(2 * DateTime::Day);
    Start();
    EXPECT_TRUE(Read(City)["numberlist"].Entries().empty());
    EXPECT_TRUE(Read(Raids)["boss"].Entries().empty());
}

TEST_F(RecordsInTime, WhatAnOperatorSetsCountsAtOnceAndWhatHeBringsBackStays) {
    clock->Set("+4d");
    EXPECT_TRUE(Read(City)["numberlist"].Entries().empty());
    // A version number, not the member of the same name. Entry 1 is the version before the newest,
    // which the clock has just made by emptying the list.
    auto played = records->Versions(City, 1)[1].number;
    clock->Set("-4d");
    EXPECT_TRUE(records->GoBack(City, 1, played));
    // The restart and the wait give the week that has already ended a chance to end again; the
    // list must stay until the operator moves the clock once more.
    Start();
    Pass(Long);
    EXPECT_EQ(Read(City)["numberlist"].Entries().size(), 1);
    clock->Set("+4d");
    EXPECT_TRUE(Read(City)["numberlist"].Entries().empty());
}

TEST(Merge, WhatTwoDoAtOnceCountsForBothOrHappensOnce) {
    for (const MergeCase& meeting : MergeCases) {
        const RecordRules& rules = RecordRules::Of(meeting.account);
        Json base = Members(meeting.base);
        Json one = Changed(base, meeting.one), other = Changed(base, meeting.other);
        // Both orders are tried, as the outcome mustn't depend on whose write arrives first. A
        // merge that yields nothing becomes LookAgain, so one comparison serves for both outcomes.
        for (const auto& merged : {Merged(rules, base, one, other), Merged(rules, base, other, one)})
            EXPECT_EQ(merged.value_or(Changed(base, LookAgain)).Text(), Changed(base, meeting.together).Text())
                << meeting.what;
    }
}

TEST(Merge, ARaidLosesWhatItWouldHaveLostOneHitAfterTheOther) {
    // The numbers fit a hit that takes a tenth of all the hits listed: 1 and 1 bring 0.9 to 0.7, 1
    // and 2 bring it to 0.6. With the hit of 2 first, the later one counts 1, 2 and 1 and takes
    // 0.4, so 0.6 falls to 0.2. Adding up the two losses would leave 0.4. The order of the hitters
    // in the expected list shows who went first.
    auto merged = Merged(RecordRules::Of(Raids), Members(Raid("0.9", "")), Members(Raid("0.7", ",{'id':'3','hit':1}")),
                         Members(Raid("0.6", ",{'id':'2','hit':2}")));
    ASSERT_TRUE(merged);
    EXPECT_EQ(merged->Text(), Members(Raid("0.2", ",{'id':'2','hit':2},{'id':'3','hit':1}")).Text());
}

TEST(Admission, AWriteIsTakenAsFarAsAGameCouldHaveMadeIt) {
    // `refused` stands for a write that is turned down as a whole; `same` means that it is taken
    // but changes nothing, as the members a game may not set are dropped.
    const std::string refused = "'refused':true", same = "", longName = "'" + std::string(65, '<') + "'";
    const std::string three = "'gangNumberList':[{'id':'1'},{'id':'2'},{'id':'3'}]";
    // Four levels to start from. An upgrade of EXP to 2 that leaves 8.39e12 of 1e13 has paid
    // 1.61e12; the parts of `gangBuild` that a game leaves out are kept.
    const std::string built = "'gangGoldCurrent':1e13,'gangBuild':{'Level':3,'EXP':1,'HP':1,'Gold':3}";
    const std::string bossLives = "'mIndex':0.5,'copyLV':5,'numberOfWIN':[],'openBoss':[],'old':''";
    auto members = [](const std::string& list) { return "'gangNumberList':[" + list + "]"; };
    auto upgrade = [](const std::string& left, const std::string& levels) {
        return "'gangGoldCurrent':" + left + ",'gangBuild':{" + levels + "}";
    };
    struct Case {
        const char *what, *account;
        std::string base, sent, changes;
    };
    // The guild's list may grow by one member in a write, and neither lose one nor swap one for
    // another. Two exceptions are tried: an id of the old kind may give way to a new one, and an
    // entry listed twice may be dropped once. Where part of a write is good, just that part stays:
    // the first fighter's new day is kept while his hit stays at 6.6666666e24, and a contest gets
    // its new entrant but isn't cancelled.
    for (const Case& write : std::vector<Case>{
             {"an upgrade", Guild, built, upgrade("8.39e12", "'EXP':2"),
              upgrade("8.39e12", "'Level':3,'EXP':2,'HP':1,'Gold':3")},
             {"two levels", Guild, built, upgrade("8.39e12", "'EXP':3"), refused},
             {"two buildings", Guild, built, upgrade("8.39e12", "'EXP':2,'HP':2"), refused},
             {"unpaid", Guild, built, upgrade("1e13", "'EXP':2"), refused},
             {"above the guild", Guild, built, upgrade("5.826719e12", "'Gold':4"), refused},
             {"a level down", Guild, built, upgrade("1e13", "'Gold':2"), refused},
             {"a ruinous level", Guild, built, upgrade("1e13", "'EXP':-2147483647"), refused},
             {"a number in a text", Guild, built, upgrade("1e13", "'EXP':'-2147483647'"), refused},
             {"a theft", Guild, built, "'gangGoldCurrent':0", refused},
             {"a fortune", Guild, built, "'gangGoldCurrent':1e30", refused},
             {"a name without end", Guild, three,
              members("{'id':'1','nickname':" + longName + "},{'id':'2'},{'id':'3'}"), refused},
             {"a member less", Guild, three, members("{'id':'1'},{'id':'3'}"), refused},
             {"a member replaced", Guild, three, members("{'id':'1'},{'id':'2'},{'id':'4'}"), refused},
             {"a member twice", Guild, members("{'id':'1'}"), members("{'id':'1'},{'id':'1'}"), refused},
             {"a member without an id", Guild, members(""), members("{}"), refused},
             {"two new members", Guild, members(""), members("{'id':'1'},{'id':'2'}"), refused},
             {"a tally taken back", Guild, members("{'id':'1','allCon':9}"), members("{'id':'1','allCon':8}"), refused},
             {"a new id for one of the old kind", Guild, members("{'id':'0123456789'},{'id':'2'}"),
              members("{'id':'1'},{'id':'2'}"), members("{'id':'1'},{'id':'2'}")},
             {"who was listed twice", Guild, members("{'id':'1'},{'id':'1'},{'id':'2'}"),
              members("{'id':'1'},{'id':'2'}"), members("{'id':'1'},{'id':'2'}")},
             {"a second leader", Guild, members("{'id':'1','idt':9},{'id':'2','idt':1}"),
              members("{'id':'1','idt':9},{'id':'2','idt':9}"), same},
             {"a list left out", Guild, three, "'gangNumberList':null", same},
             {"members it doesn't have", Guild, members("{'id':'1'}"), members("{'id':'1','x':1}") + ",'y':[]", same},
             {"the operator's", Guild, "'gangNickname':'A'", "'gangNickname':'B'", same},
             {"a living boss's level, day and snapshot", Guild, bossLives,
              "'copyLV':6999,'openBoss':['1_6999'],'next':'9999-01-01','old':'H4sIAA'", same},
             {"a boss gone without a kill", Guild, bossLives, "'mIndex':0", refused},
             {"entrants gone without a result", Melee, "'num':0,'zha':{'numberlist':[{'id':'1'}]}",
              "'zha':{'numberlist':[]}", refused},
             {"more placed than entered", Melee, "'num':0", "'num':1,'first':[{'id':'1'}]", refused},
             {"an entrant who cancels the melee", Melee, "'alreadyReset':false,'zha':{'numberlist':[]}",
              "'alreadyReset':true,'zha':{'numberlist':[{'id':'1'}]}", "'zha':{'numberlist':[{'id':'1'}]}"},
             {"one who cancels the evening's contest", Contest, "'lv':1,'reset':false,'player':[{'id':1}]",
              "'reset':true,'player':[{'id':1},{'id':2}]", "'player':[{'id':1},{'id':2}]"},
             {"both cancelled by nobody", Contest, "'lv':1,'reset':false", "'reset':true", same},
             {"a killed boss that comes back", City, "'lv':282,'timer':[282],'cHp':2,'numberlist':[]",
              "'cHp':1,'numberlist':[{'id':1,'aAttack':'1979-'}]", "'numberlist':[{'id':1,'aAttack':'1979-'}]"},
             {"the first fighter's hit taken back", Twilight,
              members("{'id':'1','aAttack':'','cycleHit':6.6666666e24}"),
              members("{'id':'1','aAttack':'2026-01-10','cycleHit':1}"),
              members("{'id':'1','aAttack':'2026-01-10','cycleHit':6.6666666e24}")},
             {"a log rewritten", Twilight, "'numberOfWIN':['0_9']", "'numberOfWIN':['0_8']", refused},
             {"the entries of two", Island, "'player':[{'id':1,'Whit':5},{'id':2,'Whit':5}]",
              "'player':[{'id':1,'Whit':0},{'id':2,'Whit':0}]", refused},
             {"two teams disbanded", Teams, "'teamList':[{'id':'A'},{'id':'B'}]", "'teamList':[]", refused},
             {"the horn's words", "SuoNa", "'numberlist':[]", "'numberlist':['buy gold-at my site-7']", same},
             {"a running raid's difficulty and switch", Raids, "'boss':[{'cTime':'A','id':0,'error':true}]",
              "'boss':[{'cTime':'A','id':9,'error':false}]", same},
             {"a raid dated back, so that the clock takes it away", Raids,
              "'boss':[{'captain':{'id':'1'},'cTime':'B'}]", "'boss':[{'cTime':'A'}]", same},
         }) {
        Json base = Members(write.base);
        auto admitted = Admitted(RecordRules::Of(write.account), base, Changed(base, write.sent), Now);
        EXPECT_EQ(admitted.value_or(Changed(base, refused)).Text(), Changed(base, write.changes).Text()) << write.what;
    }
}

// Nobody can take what others wait for by sending a step that no game makes, or makes only later.
TEST(Admission, ARecordMovesForwardAndOnlyWhenItIsDue) {
    // The melee is due on Saturday, with some allowance for a result that arrives late: 30 seconds
    // into Sunday is still in time, two minutes is not. Friday is ten seconds too early.
    const DateTime Friday(2026, 1, 9, 23, 59, 50), Sunday(2026, 1, 11, 0, 0, 30), LaterOnSunday(2026, 1, 11, 0, 2);
    auto raid = [](const std::string& life, const std::string& hitters) {
        return "'boss':[{'captain':{'id':'1'},'cTime':'A','mIndex':" + life + ",'lsp':[" + hitters + "]}]";
    };
    // `days` holds one number for each day on which he attacked; 1979 is the day of Now, so 1980
    // is tomorrow. A life of 2 means that the boss is beaten.
    auto city = [](const std::string& days, const std::string& hit, const std::string& life) {
        return "'numberlist':[{'id':1,'aAttack':'" + days + "','hit':" + hit + "}],'cHp':" + life;
    };
    auto fighters = [](const std::string& when, const std::string& hit, const std::string& life) {
        return "'gangNumberList':[{'id':'1'},{'id':'2','aAttack':'" + when + "','cycleHit':" + hit +
               "}],'mIndex':" + life;
    };
    // His last attack was at 08:00, eleven hours before Now. That is enough without `resetcd`, but
    // not with 43200, which are twelve hours in seconds.
    const std::string twilight = fighters("2026-01-10 08:00", "1e22", "0.5"), closed = "'output':false,";
    // The next boss is due as the 10th begins, and opening it must set the day of the one after:
    // five days later, on the 15th, is taken, while the same day again is not.
    const std::string beaten = "'mIndex':0,'next':'2026-01-10 00:00','openBoss':[]",
                      opened = "'mIndex':1,'openBoss':['1_80'],'next':";
    // Since the id is the only 1 in quotes, Replace can put another in its place and leave `num`
    // alone. The entrant placed has to be one who entered.
    const std::string entered = "'num':0,'alreadyReset':false,'zha':{'numberlist':[{'id':'1'}]}",
                      held = "'num':1,'alreadyReset':true,'zha':{'numberlist':[]},'first':[{'id':'1'}]";
    // A name of the greatest length in which each character takes six in JSON. Putting `stranger`
    // in the place of '1' gives the entrant a nick and a gang as long.
    const std::string strange = Replace(std::string(shared_limits::LongestName, 'x'), "x", "\\u0001"),
                      stranger = "'" + strange + "','nick':'" + strange + "','gang':'" + strange + "'";
    const std::string signedUp = "'lv':1,'reset':false,'player':[{'id':1,'nick':'李白','sign':1}],'logWin':[]",
                      fought = "'lv':2,'reset':true,'player':[],'log':['1. 李白'],'logWin':[1]";
    struct Case {
        const char *what, *account;
        std::string base, sent;
        bool isTaken = false;
        DateTime now = Now;
    };
    // Most steps appear once as a game makes them and again with something wrong, such as no
    // hitter, a day too early or a second time. A raid's life may not rise, unless it is already
    // below zero: two who beat it at once can leave it at -2.39, and the next to come may then
    // send -1.53.
    for (const Case& write : std::vector<Case>{
             {"a hit on a raid", Raids, raid("0.2", ""), raid("0.1", "{'id':'1'}"), true},
             {"a raid beaten by nobody", Raids, raid("0.2", ""), raid("0", "")},
             {"a raid that recovers", Raids, raid("0.2", ""), raid("0.9", "{'id':'1'}")},
             {"a beaten raid that comes back", Raids, raid("0", "{'id':'1'}"), raid("1", "{'id':'1'}")},
             {"or does so with a hit", Raids, raid("0", ""), raid("1", "{'id':'1'}")},
             {"who comes after two that beat it at once", Raids, raid("-2.39", ""), raid("-1.53", "{'id':'1'}"), true},

             {"a blow of the weakest that kills the city's boss", City, city("", "0", "0.1"), city("1979-", "0", "2"),
              true},
             {"half a minute after his day", City, city("", "0", "1"), city("1979-", "9", "0.9"), true, Sunday},
             {"the city's boss killed by nobody", City, city("1978-", "5", "1"), city("1978-", "5", "2")},
             {"or by a larger hit", City, city("1978-", "5", "1"), city("1978-", "9", "0.1")},
             {"his second attack of a day", City, city("1979-", "5", "1"), city("1979-1979-", "9", "0.9")},
             {"tomorrow's attack", City, city("", "5", "1"), city("1980-", "9", "0.9")},
             {"the next one's kill, after one that was booked late", City,
              "'lv':283,'timer':[282]," + city("1978-", "5", "2"), city("1978-1979-", "5", "2") + ",'timer':[282,283]",
              true},

             {"an attack at twilight", Twilight, twilight, fighters("2026-01-10 19:00", "9e23", "0.4"), true},
             {"the first one", Twilight, "'gangNumberList':[],'mIndex':1",
              "'gangNumberList':[{'id':'1','cycleHit':6.6666666e24,'aAttack':'2026-01-10 19:00'}],'mIndex':0.7", true},
             {"the twilight boss beaten by nobody", Twilight, twilight, fighters("2026-01-10 08:00", "1e22", "0")},
             {"a hit that falls", Twilight, twilight, fighters("2026-01-10 19:00", "1", "0.4")},
             {"a hit so great that his next would be smaller", Twilight, twilight,
              fighters("2026-01-10 19:00", "2e24", "0.4")},
             {"an attack that keeps him away until 9999", Twilight, twilight, fighters("9999-12-31", "2e22", "0.4")},
             {"one before he has rested", Twilight, "'resetcd':43200," + twilight,
              fighters("2026-01-10 19:00", "2e22", "0.4")},
             {"an attack on one that is gone", Twilight, closed + twilight,
              fighters("2026-01-10 19:00", "2e22", "0.4")},

             {"the guild's next boss on its day", Guild, beaten, opened + "'2026-01-15 00:00'", true},
             {"the day before", Guild, beaten, opened + "'2026-01-14 00:00'", false, Friday},
             {"and soon again", Guild, beaten, opened + "'2026-01-10 00:00'"},
             {"the guild's boss beaten by nobody", Guild, "'numberOfWIN':[]," + twilight,
              "'numberOfWIN':['0_5'],'mIndex':0"},

             {"the melee on Saturday", Melee, entered, held, true},
             {"or half a minute later", Melee, entered, held, true, Sunday},
             {"but not two", Melee, entered, held, false, LaterOnSunday},
             {"on Friday", Melee, entered, held, false, Friday},
             {"without entrants", Melee, "'num':0", "'num':1"},
             {"without a place for one of them", Melee, entered, Replace(held, "'1'", "'2'")},
             {"with points that nobody is paid for", Melee, entered, Replace(held, "'1'", "'1','score':31")},
             {"with an entrant of control characters", Melee, Replace(entered, "'1'", stranger),
              Replace(held, "'1'", stranger), true},
             {"again, by who entered after midnight", Melee, Replace(entered, "false", "true"), held, false, Sunday},

             {"the contest in the evening", Contest, signedUp, fought, true},
             {"in the afternoon", Contest, signedUp, fought, false, Now - 2 * DateTime::Hour},
             {"without a word of one who fought", Contest, signedUp, Replace(fought, "李白", "杜甫")},
             {"with a longer tale than its entrants have", Contest, signedUp,
              Replace(fought, "李白", "李白" + std::string(2048, '.'))},
             {"without entrants", Contest, "'reset':false,'logWin':[]", "'reset':true,'logWin':[1]"},
             {"again", Contest, "'reset':true,'player':[{'id':1}],'logWin':[]", fought},

             {"a horn for a minute", "SuoNa", "'radioID':''", "'effectiveTime':'2026-1-10-19-1-0'", true},
             {"and until the year 9999", "SuoNa", "'radioID':''", "'effectiveTime':'9999-1-10-19-1-0'"},
         }) {
        Json base = Members(write.base), sent = Changed(base, write.sent);
        auto admitted = Admitted(RecordRules::Of(write.account), base, sent, write.now);
        // Here a write is taken as it was sent or leaves the record as it was; whether it was
        // refused or its change was dropped makes no difference.
        EXPECT_EQ(admitted.value_or(base).Text(), (write.isTaken ? sent : base).Text()) << write.what;
    }
}

TEST(Admission, AResultThatKeepsHalfOfTheEntrantsCostsNoSecond) {
    constexpr int Entrants = 40'000;
    Json::List all;
    for (int id = 0; id < Entrants; id++)
        all.push_back(Members("").With("id", id));
    Json base = Members("'logWin':[]").With("player", Json(all));
    all.resize(Entrants / 2);
    // std::clock counts processor time, so a busy machine doesn't fail the test. Looking for each
    // of 20,000 entrants among 40,000 one by one could take up to 800 million comparisons, which
    // the limit of one second is there to catch.
    std::clock_t start = std::clock();
    EXPECT_TRUE(Admitted(RecordRules::Of(Contest), base, Members("'logWin':[1]").With("player", Json(all)), Now));
    EXPECT_LT(std::clock() - start, CLOCKS_PER_SEC);
}

TEST(Admission, TheSnapshotOfAKillIsTheServersOwn) {
    const std::string kill = "'mIndex':0,'numberOfWIN':['0_5'],'gangNumberList':[{'id':'1','aAttack':'2026-01-10'}],";
    Json base = Members("'mIndex':0.5,'numberOfWIN':[],'gangNumberList':[{'id':'1'}],'old':'the last one'");
    auto killed = Admitted(RecordRules::Of(Guild), base, Members(kill + "'old':'a bomb'"), Now);
    ASSERT_TRUE(killed);
    // The snapshot sent is thrown away and the server packs the record itself. Its own `old` is
    // emptied first, since a snapshot that held the one before it would grow with each kill.
    EXPECT_EQ(UnpackText((*killed)["old"].String()), Members(kill + "'old':''").Text());
}

TEST(Json, RefusesWhatIsTooDeepOrTooManyAndKeepsNumbersExact) {
    std::string many = "{\"a\":[0";
    for (int i = 0; i < 400'000; i++)
        many += ",0";
    // In turn: 50,000 lists in each other, 400,001 entries, text after the end, a number beyond
    // the range of a double, and no text. `many` is closed here.
    for (const std::string& text : {"{\"a\":" + std::string(50'000, '[') + std::string(50'000, ']') + "}", many + "]}",
                                    std::string("{\"a\":1}x"), std::string("{\"a\":1e999}"), std::string()})
        EXPECT_FALSE(Json::Parse(text)) << text.substr(0, 20);
    std::string exact = R"({"a":9223372036854775807,"b":6.6666666e+24,"c":0.1,"d":"\"\n"})";
    EXPECT_EQ(Json::Parse(exact)->Text(), exact);
}

TEST_F(SharedRecordsTest, ManyJoinAndDonateOnOneCopyAndEachCountsOnce) {
    constexpr int Players = 40;
    std::vector<Copy> copies;
    // Borrowed before the first write, so that each game changes the same old copy and the server
    // has to merge.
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
                // Uses the token again, for a change that could be merged a second time.
                Write(copies[i], mine.With("gangNumberList", copies[i].record["gangNumberList"]));
            });
    }
    EXPECT_EQ(written, Players);
    Start();
    Json guild = Borrow(Guild).record;
    EXPECT_EQ(guild["gangNumberList"].Entries().size(), Players);
    // 40 donations of 3e13 make 1.2e15. More would mean that a second write with the same token
    // had counted, less that a merge had lost one.
    EXPECT_EQ(guild["gangGoldCurrent"].Number(), Players * 3e13);
    EXPECT_EQ(Change(Guild, 1, "'gangNumberList':[]"), "422");
    EXPECT_EQ(Change(Guild, 299, "'gangNotice':'nobody plays here'"), "403");
}

TEST_F(SharedRecordsTest, AWriteThatOutgrowsTheRecordTakesNoOtherWithIt) {
    constexpr int Players = 8;
    Stuff(Guild, 1, 100);
    std::vector<Copy> copies;
    for (int i = 0; i < Players; i++)
        copies.push_back(Borrow(Guild));
    // Declared after `copies`, so the threads are joined before the copies they use are destroyed.
    std::vector<std::jthread> games;
    for (int i = 0; i < Players; i++)
        games.emplace_back([&, i] {
            // The record keeps what a write leaves out, so each write is short enough, and only the merged record is
            // too long.
            bool greedy = i % 4 == 0;
            Json mine = Members(greedy ? "'gangNotice':'" + std::string(500, 'x') + "'" : "'gangGoldCurrent':1");
            EXPECT_EQ(Write(copies[i], mine), greedy ? "413" : "200");
        });
}

TEST_F(SharedRecordsTest, ItIsLentOnlyWhereAPlayerIsLoggedInAndNotBanned) {
    // Names the test's own address as the proxy, so that the server goes by X-Forwarded-For and
    // one test can play several machines. It takes effect with the next Start.
    proxy = "127.0.0.1";
    Start();
    auto from = [&](const char* address) { headers = {{"X-Forwarded-For", address}}; };
    auto isLent = [&] {
        return !Login(Account(Guild, 1, Application::Setting("password.VuzuZodurud2"))).token.empty();
    };
    from("192.0.2.1");
    EXPECT_FALSE(isLent());
    // The horn is lent where no player is logged in, but what such a loan sends back isn't taken.
    EXPECT_TRUE(IsPacked(LoginToHorn().roleInfo.playerData1));
    EXPECT_NE(Upload("update", LoginToHorn().token, Save(R"({"radioID":"1"})")).code, "200");

    PGRole read;
    read.account = Guild;
    read.token = NewPlayer("neighbour").token;
    // A second player at the same address, who is banned at once: the address must keep its loans
    // for the sake of the neighbour.
    NewPlayer("vandal");
    server->Command("ban vandal");
    Start();
    EXPECT_TRUE(isLent());
    from("192.0.2.2");
    EXPECT_FALSE(isLent());
    Ask<PlayerData>("getRole", read);
    Copy hoarded = Borrow(Guild);
    EXPECT_EQ(server->Command("who 192.0.2.1"), "100002 100003");
    EXPECT_EQ(server->Command("who 192.0.2.2"), "100002");

    // With the neighbour banned, neither address has a player left, and the copy borrowed before
    // is void too.
    server->Command("ban neighbour");
    EXPECT_EQ(Write(hoarded, Members("'gangNotice':'spoilt'")), "401");
    for (const char* address : {"192.0.2.1", "192.0.2.2"}) {
        from(address);
        EXPECT_FALSE(isLent());
    }
}

TEST_F(SharedRecordsTest, ItsWritesAreToldFromSavesBeforeTheyAreRead) {
    EXPECT_TRUE(SharedRecords::MayHoldToken(Borrow(Guild).token));
    EXPECT_FALSE(SharedRecords::MayHoldToken(NewPlayer("player").token + ToJson(Save("role"))));

    UpRole disguised;
    disguised.token = Borrow(Guild).token;
    disguised.update = ToJson(Save("{}"));
    EXPECT_THAT(Post("update", Replace(ToJson(disguised), "loan.", "loan\\u002e")), HasSubstr(R"("code":"400")"));
}

TEST_F(SharedRecordsTest, ASpoiltRecordIsTakenBackHoweverLongTheSpoilersWriteOn) {
    proxy = "127.0.0.1";
    Start();
    server->Command("clock stand");
    Change(Guild, 1, "'gangNotice':'good'");
    for (int i = 0; i < 50; i++) {
        // Two take turns: first as fast as they can, then once a minute.
        std::string address = "192.0.2." + std::to_string(i % 2);
        headers = {{"X-Forwarded-For", address}};
        // Each address needs a player before the record is lent to it.
        if (i < 2)
            NewPlayer(address);
        if (i >= 25)
            server->Command("clock +1m");
        ASSERT_EQ(Change(Guild, 1, "'gangNotice':'spoilt " + std::to_string(i) + "'"), "200");
    }
    Copy late = Borrow(Guild);
    // The good version was written before the headers were set, so it is known by the address
    // 127.0.0.1. Fifty spoilt ones from two other addresses mustn't have pushed it out.
    EXPECT_THAT(server->Command("versions VuzuZodurud2 1"), testing::ContainsRegex(" 1 2026-01-05 10:0.* 127.0.0.1"));
    EXPECT_THAT(server->Command("back VuzuZodurud2 1 2"), HasSubstr("refused"));
    EXPECT_EQ(server->Command("back VuzuZodurud2 1 1"), "done");
    // Borrowed before the step back: if it were merged, it could bring the spoilt text back.
    EXPECT_EQ(Write(late, late.record.With("gangGoldCurrent", 5)), "409");
    Start("");
    Expect(Guild, 1, "'gangNotice':'good'");
}

TEST_F(SharedRecordsTest, ARecordStuffedSoThatItsWeekCannotEndIsTakenBack) {
    // Full to the last byte, so what the week's end adds to the record has no room.
    Stuff(Twilight, 0, 0);
    server->Command("clock +7d");
    EXPECT_THAT(server->Command("record OVERLOAD2 0"), HasSubstr("refused"));
    EXPECT_THAT(server->Command("versions OVERLOAD2 0"), HasSubstr("operator"));
    EXPECT_EQ(server->Command("back OVERLOAD2 0 0"), "done");
    EXPECT_TRUE(Borrow(Twilight, 0).record["lw"].IsNothing());
}

// The clock begins on a Monday.
TEST_F(SharedRecordsTest, TheTwilightBossGoesThroughItsWeekUnwatched) {
    server->Command("clock +1d");
    const std::string fighter = "'gangNumberList':[{'id':'1','aAttack':'2026-01-06'}],";
    ASSERT_EQ(Change(Twilight, 0, fighter + "'mIndex':0.7"), "200");
    // Borrowed on Tuesday and sent on Wednesday, after the attack has been closed: even a change
    // to another member is too late then.
    Copy ofTuesday = Borrow(Twilight, 0);
    server->Command("clock +1d");
    EXPECT_EQ(Write(ofTuesday, Changed(ofTuesday.record, "'lw':'late'")), "409");
    Expect(Twilight, 0, fighter + "'mIndex':1,'reset':1,'output':false,'numberOfWIN':['0_10']");
    // Nobody reads the record for six days. The log still gets 1_11 after 0_10, and the level ends
    // at 12, so the steps that fell in between are made up for one after the other.
    server->Command("clock +6d");
    Start("");
    Expect(Twilight, 0, "'gangNumberList':[],'copyLV':12,'reset':0,'output':true,'numberOfWIN':['0_10','1_11']");
}

TEST_F(SharedRecordsTest, PeriodsBeginByTheServersClock) {
    struct Period {
        const char* account;
        int area;
        // `played` must still hold at `lasts` and have given way to `then` at `over`, at most
        // three minutes later.
        const char *played, *lasts, *over, *then;
    };
    server->Command("clock stand");
    server->Command("clock +8h");
    // In order of time, as the clock stands where the period before has left it: the city is
    // played at 00:01 on the 8th, the day numbered 1977.
    for (Period period : {
             Period{Contest, 222, "'player':[{'id':1}],'reset':true", "2026-01-06 00:00", "2026-01-06 00:01",
                    "'player':[{'id':1}],'reset':false"},
             Period{Raids, 1, "'boss':[{'captain':{'id':'1'},'cTime':'2026-01-06 00:00'}]", "2026-01-07 23:58",
                    "2026-01-08 00:01", "'boss':[]"},
             Period{City, 1, "'numberlist':[{'id':1,'aAttack':'1977-'}],'cHp':2,'timer':[282],'lv':282",
                    "2026-01-11 23:58", "2026-01-12 00:00", "'numberlist':[],'cHp':1,'timer':[],'lv':283"},
             Period{Island, 222, "'player':[{'id':1}]", "2026-01-31 23:58", "2026-02-01 00:00", "'player':[]"},
         }) {
        SCOPED_TRACE(period.account);
        ASSERT_EQ(Change(period.account, period.area, period.played), "200");
        server->Command(std::string("clock ") + period.lasts);
        Expect(period.account, period.area, period.played);
        server->Command(std::string("clock ") + period.over);
        Expect(period.account, period.area, period.then);
    }
}
