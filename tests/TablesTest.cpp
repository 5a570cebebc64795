/*
 * Builds tables from small sheets written on the spot, and checks the texts that the game itself
 * uses. Sources puts its sheets into a temporary folder and runs a Builder on them, so that tests
 * compare the text as it is written to disk. FaultsWith goes the other way: it hands the game's
 * texts to tables::Check with one passage changed, and returns the faults as messages. The last
 * test looks up in Sprites the pictures that the tables and the game's number ranges call for.
 */
#include "engine/Files.h"
#include "engine/Sprites.h"
#include "tables/Checker.h"
#include "tools/tables/Builder.h"
#include <gmock/gmock.h>

using testing::Contains;
using testing::HasSubstr;

namespace {

// A folder of sources that lives as long as the test.
struct Sources : TemporaryFolder {
    Sources(std::initializer_list<std::pair<const char*, std::string>> files) {
        for (const auto& [name, text] : files)
            Files::Replace(path / name, text);
    }

    // Build must come before Write. A slip in a sheet leaves here as a SourceError, and a text
    // that wasn't written makes value() throw.
    std::string Built(const std::string& text) const {
        Builder builder(path);
        builder.Build();
        builder.Write(path / "out");
        return Files::Read(path / "out" / (text + ".txt")).value();
    }
};

}

TEST(Tables, FormulasRulesAndLoops) {
    Sources sources{{"index.tsv", "text\tsources\nA_New_Config/JobPanel\tranks\n"},
                    {"curve.tsv", "level\tkills\n1\t10\n3\t1000\n"},
                    {"ranks.tsv", "\xEF\xBB\xBF" // from a spreadsheet
                                  "for\trank\tname\tbonus\tkills\n"
                                  "*n in 1..3\t=n\t{n}级\t=rank*2^2/8\t=neat(curve(n).kills)\n"
                                  ".\n"
                                  "n in 4..4\t\t\t0.1\t=curve[2.5].kills\n"}};
    // The power binds first: rank 2 gives 2*4/8 = 1. Between levels 1 and 3, curve(2) takes the
    // geometric middle of 10 and 1000, which is 100, while curve[2.5] takes the row of level 1,
    // the last one not above 2.5. The row for 4 leaves rank and name blank and gets them from the
    // row marked with a star.
    EXPECT_EQ(sources.Built("A_New_Config/JobPanel"), "1^1级^0.5^10&2^2级^1^100&3^3级^1.5^1000&4^4级^0.1^10");
}

TEST(Tables, FaultsNameTheirPlace) {
    Sources sources{{"index.tsv", "text\tsources\nA_New_Config/JobPanel\tranks\n"},
                    {"ranks.tsv", "rank\tname\tbonus\tkills\n0\t外^门\t0\t0\n1\t内门\tx\t0\n"}};
    Builder builder(sources.path);
    builder.Build();
    EXPECT_THAT(builder.Check(), Contains(HasSubstr("ranks.tsv:2")));
    EXPECT_THAT(builder.Check(), Contains(AllOf(HasSubstr("ranks.tsv:3"), HasSubstr("column bonus"))));
}

TEST(Tables, ASlipOfThePenIsToldWithItsLine) {
    // The first pair spells out its type, and the braces after it take theirs from that. Unlike
    // the faults above, these slips make building throw.
    for (auto [line, told] : {std::pair<std::string, const char*>{"\t=if(0, 1)", "if needs more values"},
                              {"\t=2*.", "can't read '.'"},
                              {"\t=entry", "need each other"},
                              {"\t=nowhere[1].x", "no sheet is called"},
                              {"n in 1..2 step 0\tx", "step"}}) {
        Sources sources{{"index.tsv", "text\tsources\nShowvipGift\tlist\n"}, {"list.tsv", "for\tentry\n" + line}};
        EXPECT_THAT([&] { sources.Built("ShowvipGift"); },
                    testing::ThrowsMessage<SourceError>(AllOf(HasSubstr("list.tsv:2"), HasSubstr(told))));
    }
}

TEST(Tables, ALoopPicksByItsTest) {
    Sources sources{{"index.tsv", "text\tsources\nShowvipGift\tlist\n"},
                    {"list.tsv", "for\tentry\nn in 1..9 step 2, m in 1..2 if n>6\t{n}-{m}\n"}};
    // n runs through 1, 3, 5, 7 and 9, and the test leaves 7 and 9. The loop named last turns
    // fastest.
    EXPECT_EQ(sources.Built("ShowvipGift"), "7-1^7-2^9-1^9-2");
}

namespace {

// The faults of the game's own texts with one of them changed.
std::vector<std::string> FaultsWith(const std::string& path, const std::string& from, const std::string& to) {
    std::vector<std::string> messages;
    for (const tables::Fault& fault : tables::Check([&](const std::string& asked) {
             std::string text = tables::ResourceText(asked);
             if (asked == path) {
                 // Changes the first place that matches, so `from` must be long enough to meet the
                 // right one. If there is none, the message names it and replace then throws,
                 // which ends the test.
                 auto place = text.find(from);
                 EXPECT_NE(place, std::string::npos) << path << " holds no " << from;
                 text.replace(place, from.size(), to);
             }
             return text;
         }))
        messages.push_back(tables::Describe(fault));
    return messages;
}

}

TEST(Tables, TheGamesTextsKeepAllRules) {
    EXPECT_THAT(FaultsWith("copyIN", "", ""), testing::IsEmpty());
}

// Breaks one rule at a time, where a designer would break it.
TEST(Tables, ABrokenRuleIsFound) {
    struct Case {
        const char *path, *from, *to, *fault;
    };
    // The commas around a name make it match a whole cell and not a part of a longer name. One
    // change may break several rules, so it's enough that one of the messages holds the expected
    // words.
    for (auto [path, from, to, fault] : {
             Case{"Config/BaseProp", ",面包,", ",馒头,", "lacks '面包'"},
             Case{"Config/BaseProp", "6001400,蛋炒饭", "6001480,蛋炒饭", "lacks id 6001400"},
             Case{"Config/BaseProp", "6001410,纳戒", "6000001,纳戒", "purchase code"},
             Case{"Config/BaseProp", "恢复精力1800", "恢复力气1800", "恢复精力"},
             Case{"Config/BaseProp", ",饺子,", ",汤圆,", "gives no energy"},
             Case{"Config/BaseProp", ",面包,20,", ",面包,30,", "quick meals"},
             Case{"Config/BaseProp", ",五级力量宝石,", ",5级力量宝石,", "五级力量宝石"},
             Case{"Config/BaseProp", ",4234,0,0,3,56,", ",5,0,0,3,56,", "above five gems"},
             Case{"Config/BaseProp", ",棉布3级,", ",元宝箱,", "counted as money"},
             Case{"Config/BaseProp", ",1,-1,50,0,0,2,25,元宝票", ",1,0,50,0,0,2,25,元宝票", "turns into money"},
             Case{"Config/BaseProp", "-1,50,0,0,5,62,宝石精华", "0,50,0,0,5,62,宝石精华", "another currency"},
             Case{"Config/BaseProp", "能换玄星石。,0,0,0,0,0,200,", "能换玄星石。,0,0,0,0,0,60,", "玄星石"},
             Case{"Config/MonsterTable", "6001394*", "6001999*", "no item has the id"},
             Case{"Config/MonsterTable", "6001394*", "6001496*", "ingots a fight"},
             Case{"Config/MonsterTable", "6001394*", "6001399*", "energy a fight"},
             Case{"Config/BaseMap", ",5070103,", ",5070104,", "repeats"},
             Case{"Config/BaseMap", ",5070063,", ",5070900,", "lacks map 5070063"},
             Case{"Config/LevelUp", "#500,", "#5000,", "count up"},
             Case{"Config/Skill", ",舍命一击,", ",舍命二击,", "舍命一击"},
             Case{"Config/Equipment", "霸王の", "霸王", "霸王の"},
             Case{"Config/Card", "6001338", "6009999", "no item has the id"},
             Case{"A_New_Config/VIPlist", "100^3000", "200^3000", "band"},
             Case{"A_New_Config/Prop", "薛定谔之石", "薛定谔的猫", "薛定谔之石"},
             Case{"Config/Names", "慕容", "客服慕容", "banned word"},
             Case{"Config/Names2", "+官方", "++官方", "is empty"},
             Case{"Strategy", "^", "", "47"},
             Case{"BOSSSkill", "BOSS技能", "玩家技能", "can't hold"},
         })
        EXPECT_THAT(FaultsWith(path, from, to), Contains(HasSubstr(fault))) << path << ": " << from << " -> " << to;
}

TEST(Tables, EveryPictureTheTextsNameIsDrawn) {
    std::vector<std::string> pictures;
    auto add = [&](const std::string& folder, const char* path, const char* column) {
        tables::TextSource texts = tables::ResourceText;
        tables::Checker checker(texts);
        for (const tables::Row& row : checker.Rows(path))
            pictures.push_back(folder + std::string(row.Text(column)));
    };
    // The joined path is a temporary that lives until add returns. That is long enough, since add
    // keeps nothing but the names of pictures.
    for (auto realm : {"DreamEquip", "DreamExp", "DreamGold", "DreamYB", "DreamVip"})
        add("DrMonsterLv1/", (std::string("Config/S0/") + realm).c_str(), "picture");
    add("UI/Prop/", "A_New_Config/Prop", "id");
    for (int i = 1; i <= 72; i++)
        pictures.push_back("DrMonsterLv2/Pet" + std::to_string(i));
    for (int i = 800001; i <= 800060; i++)
        pictures.push_back("icon/Head Frames/" + std::to_string(i));
    for (int i = 0; i < 50; i++) {
        pictures.push_back("icon/Boy/" + std::to_string(100 + i));
        pictures.push_back("icon/Girl/" + std::to_string(200 + i));
    }
    // Get answers for unknown names too, with a seal that marks them as missing, so that seal is
    // what has to be ruled out.
    for (const std::string& picture : pictures)
        EXPECT_NE(Sprites::Get(picture).seal, "seal-missing") << picture;
    // The game counts the folder to know which portraits there are.
    EXPECT_EQ(Sprites::Names("icon/Boy").size(), 50u);
    EXPECT_EQ(Sprites::Names("icon/Girl").size(), 50u);
}
