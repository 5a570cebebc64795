#include "tables/Check.h"
#include "tools/tables/Builder.h"
#include <fstream>
#include <gmock/gmock.h>

using testing::Contains;
using testing::HasSubstr;

namespace {

// A folder of sources that lives as long as the test.
struct Sources {
    std::filesystem::path folder =
        std::filesystem::path(testing::TempDir()) / testing::UnitTest::GetInstance()->current_test_info()->name();

    Sources(std::initializer_list<std::pair<const char*, const char*>> files) {
        std::filesystem::remove_all(folder);
        std::filesystem::create_directories(folder);
        for (auto [name, text] : files)
            std::ofstream(folder / name) << text;
    }
    ~Sources() { std::filesystem::remove_all(folder); }

    std::string Built(const std::string& path) const {
        Builder builder(folder);
        builder.Build();
        builder.Write(folder / "out");
        std::ifstream file(folder / "out" / (path + ".txt"));
        return {std::istreambuf_iterator<char>(file), {}};
    }
};

}

TEST(Tables, FormulasRulesAndLoops) {
    Sources sources{{"index.tsv", "text\tsources\nA_New_Config/JobPanel\tranks\n"},
                    {"curve.tsv", "level\tkills\n1\t10\n3\t1000\n"},
                    {"ranks.tsv", "for\trank\tname\tbonus\tkills\n"
                                  "*n in 1..3\t=n\t{n}级\t=rank*2^2/8\t=neat(curve(n).kills)\n"
                                  ".\n"
                                  "n in 4..4\t\t\t0.1\t=curve[2.5].kills\n"}};
    EXPECT_EQ(sources.Built("A_New_Config/JobPanel"), "1^1级^0.5^10&2^2级^1^100&3^3级^1.5^1000&4^4级^0.1^10");
}

TEST(Tables, FaultsNameTheirPlace) {
    Sources sources{{"index.tsv", "text\tsources\nA_New_Config/JobPanel\tranks\n"},
                    {"ranks.tsv", "rank\tname\tbonus\tkills\n0\t外^门\t0\t0\n1\t内门\tx\t0\n"}};
    Builder builder(sources.folder);
    builder.Build();
    EXPECT_THAT(builder.Check(), Contains(HasSubstr("ranks.tsv:2")));
    EXPECT_THAT(builder.Check(), Contains(AllOf(HasSubstr("ranks.tsv:3"), HasSubstr("column bonus"))));
}

TEST(Tables, ALoopPicksByItsTest) {
    Sources sources{{"index.tsv", "text\tsources\nShowvipGift\tlist\n"},
                    {"list.tsv", "for\tentry\nn in 1..9 step 2, m in 1..2 if n>6\t{n}-{m}\n"}};
    EXPECT_EQ(sources.Built("ShowvipGift"), "7-1^7-2^9-1^9-2");
}
