#include "engine/Files.h"
#include "engine/Numbers.h"
#include "engine/Strings.h"
#include <cstdio>
#include <gtest/gtest.h>
#include <sys/wait.h>

namespace {

struct Outcome {
    std::string said;
    int status;
};

// The game as players have it, driven by its commands, with a server of its own.
Outcome Drive(const std::filesystem::path& home, const std::string& commands) {
    auto script = home / "commands";
    Files::Replace(script, commands);
    auto program = std::filesystem::read_symlink("/proc/self/exe").parent_path() / "xiantu";
    std::string line = "'" + program.string() + "' --drive --seed 7 --home '" + (home / "game").string() + "' < '" +
                       script.string() + "' 2>&1";
    Outcome run;
    FILE* game = popen(line.c_str(), "r");
    char part[4096];
    while (std::size_t length = fread(part, 1, sizeof part, game))
        run.said.append(part, length);
    run.status = WEXITSTATUS(pclose(game));
    return run;
}

}

// From the first start to the second one: a name, fights, a level, a piece of equipment, and all of it kept.
TEST(FirstDay, ARoleIsMadeFightsAndComesBack) {
    TemporaryFolder home;
    Outcome run = Drive(home.path, R"(wait 2
type StartGame/SureNickname/InputFieldName := 林间客
tap StartGame/Enter
wait 1
tap Dialog/Return
wait 1
tap Notice/Return
tap Fight/NormalLevel/NormalLevelItem0
tap Fight/Tip/Sure
wait 20
tap Dialog/Return
tap Fight/BGClick/Return
tap DownFunction/Article
tap Article/Viewport/Content/KnapsackItem0
tap ShowObject/Content/Use
role nickName
role level
role equipmentlist[0].nickName
clock 2026-01-05 10:00:00
restart
wait 3
tap Notice/Return
role nickName
role level
role equipmentlist[0].nickName
)");
    EXPECT_EQ(run.status, 0) << run.said;
    auto told = Split(run.said, "\n");
    ASSERT_GE(told.size(), 7U) << run.said;
    EXPECT_EQ(told[0], "\"林间客\"");
    EXPECT_GE(numbers::ParseInt(told[1]), 5);
    EXPECT_EQ(told[2], "\"村里最好的戒指\"");
    for (int i = 0; i < 3; i++)
        EXPECT_EQ(told[i], told[i + 4]); // the clock's answer stands between
}
