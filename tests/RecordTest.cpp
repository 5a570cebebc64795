/*
 * Checks how records become JSON and come back. Two small records declare their members through
 * macros, and the tests compare the text, the values read from it and what stays untouched by bad
 * input. Reading stores the values only; digests follow when RunSetters() is called. The last test
 * holds a list of saved names against the records of the game.
 */
#include "engine/Files.h"
#include "engine/RecordCode.h"
#include "engine/Strings.h"
#include "model/Equipment2.h"
#include "model/GemStone2.h"
#include "model/Item2.h"
#include "model/Player.h"
#include <gtest/gtest.h>
#include <limits>

namespace {

class Parent {
    RECORD(Parent)
    FIELD(std::string, id, "b");
};

// Has one member of each kind: with and without a default, a list, a numbered array written as p1
// and p2, and a pointer to another record. `forgotten` is declared without a macro and so never
// reaches the text. Pair needs its own name because the comma in std::array<int, 2> would split
// the macro's arguments.
class Sample : public Parent {
    RECORD(Sample, Parent)
    using Pair = std::array<int, 2>;
    FIELD(float, ratio, 0.1f);
    FIELD(double, gold);
    FIELD(std::vector<int>, list, 1, 2);
    NUMBERED_FIELD(Pair, p){-1, -1};
    FIELD(std::shared_ptr<Parent>, worn);
    int forgotten = 3;
};

RECORD_CODE(Parent)
RECORD_CODE(Sample)

}

TEST(Record, WritesItsMembersInOrderTheBaseFirst) {
    Sample sample;
    sample.id = "a#\"\n";
    EXPECT_EQ(ToJson(sample), R"({"id":"a\u0023\"\n","ratio":0.1,"gold":0,"list":[1,2],"p1":-1,"p2":-1,"worn":null})");
}

TEST(Record, ReadsBackExactlyWhatItWrote) {
    Sample sample;
    sample.id = "名#";
    sample.ratio = std::numeric_limits<float>::denorm_min();
    sample.gold = 9007199254740993e4;
    sample.list = {7};
    sample.p[1] = 5;
    sample.worn = std::make_shared<Parent>();
    sample.forgotten = 9;

    Sample read;
    ASSERT_TRUE(FromJson(ToJson(sample), read));
    EXPECT_EQ(ToJson(read), ToJson(sample));
    EXPECT_EQ(read.id, "名#");
    EXPECT_EQ(read.ratio, sample.ratio);
    EXPECT_EQ(read.gold, sample.gold);
    EXPECT_EQ(read.forgotten, 3);
}

TEST(Record, KeepsWhatATextDoesNotSay) {
    Sample sample;
    // An empty list replaces the default, whereas a word in place of a number leaves the old value
    // and an unknown name is skipped.
    EXPECT_TRUE(FromJson(R"({"list":[], "ratio":"none", "unknown":{"id":"x"}, "gold":1E+07})", sample));
    EXPECT_TRUE(sample.list.empty());
    EXPECT_EQ(sample.ratio, 0.1f);
    EXPECT_EQ(sample.id, "b");
    EXPECT_EQ(sample.gold, 1e7);
    EXPECT_FALSE(FromJson("[1]", sample));
    // The closing brace is missing, so the whole text is refused and the 2 must not be stored.
    EXPECT_FALSE(FromJson(R"({"gold":2)", sample));
    EXPECT_EQ(sample.gold, 1e7);
}

TEST(Record, ReadsNumbersInAnyFormButNeitherNanNorInf) {
    for (auto [text, number] : {std::pair<std::string, std::int64_t>{"3.0", 3},
                                {"1e+16", 10'000'000'000'000'000},
                                {"9007199254740993", 9'007'199'254'740'993},
                                {"1e30", std::numeric_limits<std::int64_t>::max()}}) {
        Player role;
        FromJson(R"({"sky":)" + text + "}", role);
        EXPECT_EQ(role.sky, number) << text;
    }
    Sample sample;
    FromJson(R"({"ratio":"nan", "gold":"inf"})", sample);
    EXPECT_EQ(sample.ratio, 0.1f);
    EXPECT_EQ(sample.gold, 0);
}

TEST(Record, SettersAreRunInItsBasesAndInAllItHolds) {
    Player read, set;
    FromJson(R"({"gold":5, "log":{"gemstoneScore":5}, "logCopy":[{"limitCount":5}], "equipmentlist":[{"organ":5}]})",
             read);
    RunSetters(read);
    set.SetGold(5);
    // All four values are 5, so their digests must equal the one that SetGold(5) makes.
    for (const std::string& digest :
         {read.goldCode, read.log->gssCode, read.logCopy[0].lCode, read.equipmentlist[0]->organCode})
        EXPECT_EQ(digest, set.goldCode);
}

TEST(Record, WritesWhatIsNotFiniteAsTheLargestFiniteValue) {
    Sample sample;
    sample.gold = -std::numeric_limits<double>::infinity();
    Sample read;
    FromJson(ToJson(sample), read);
    EXPECT_EQ(read.gold, std::numeric_limits<double>::lowest());
}

TEST(Record, ADeepCopySharesNothing) {
    Sample sample;
    sample.worn = std::make_shared<Parent>();
    // A plain copy would share the object behind `worn`, and the change below would show in the
    // original too.
    Sample copy = DeepCopy(sample);
    copy.worn->id = "changed";
    EXPECT_EQ(sample.worn->id, "b");
}

// A save holds each value under its field's name. Under a new name the game wouldn't find it, and the next save would
// drop it for good. The list has them in the order of the text, since many records share names like "gold". A new
// field belongs in it, too; one that is given up on purpose is taken out.
TEST(Record, EveryNameInTheSavesOfPlayersIsStillRead) {
    // The smaller records are written on their own because a new Player need not hold one; its
    // equipmentlist[0], for example, is null.
    std::string known = ToJson(Player()) + ToJson(LogCopy()) + ToJson(Equipment()) + ToJson(Item2()) +
                        ToJson(Equipment2()) + ToJson(GemStone2()) + ToJson(LogPropAdd());
    std::string names = Files::Read(SAVED_NAMES).value();
    std::size_t at = 0;
    for (std::string_view name : Words(names)) {
        // Quotes and colon keep "gold" from matching a longer name. Searching on from the last
        // match is what checks the order.
        at = known.find("\"" + std::string(name) + "\":", at);
        ASSERT_NE(at, std::string::npos) << name << " or one before it";
    }
}
