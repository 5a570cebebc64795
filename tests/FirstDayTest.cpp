/*
 * Plays the built programs from outside and judges them by exit status, printed answers and the
 * files they leave. Drive writes the commands to a script and starts the game with it as input,
 * while other tests call RunProgram with a shell line of their own. Every test has a temporary
 * folder, so what a game finds there comes from that test, be it an earlier run, a restart or a
 * file laid out beforehand.
 */
#include "engine/Files.h"
#include "engine/Numbers.h"
#include "engine/Strings.h"
#include "tests/EnvironmentVariable.h"
#include "tests/Program.h"
#include <gmock/gmock.h>

namespace {

// Plays the game as players have it, by these commands, with a server of its own.
Outcome Drive(const std::filesystem::path& home, const std::string& commands) {
    // The script lies beside the game's folder, not in it, so that tests can demand that this
    // folder stays empty.
    auto script = home / "commands";
    Files::Replace(script, commands);
    // The paths stand in single quotes for the shell, so a home with such a quote in its name
    // would break the line.
    return RunProgram("xiantu",
                      "--drive --seed 7 --home '" + (home / "game").string() + "' < '" + script.string() + "'");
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
    // Only the questions print something: three answers before the restart, the clock's, and the
    // same three again. That makes seven lines.
    auto told = Split(run.said, "\n");
    ASSERT_GE(told.size(), 7U) << run.said;
    EXPECT_EQ(told[0], "\"林间客\"");
    EXPECT_GE(numbers::ParseInt(told[1]), 5);
    EXPECT_EQ(told[2], "\"村里最好的戒指\"");
    for (int i = 0; i < 3; i++)
        EXPECT_EQ(told[i], told[i + 4]); // told[3] is the clock's answer
    auto pictures = std::ranges::count(std::filesystem::directory_iterator(home.path / "game"), ".png",
                                       [](const auto& file) { return file.path().extension(); });
    EXPECT_EQ(pictures, 1) << "of the new account, for another device";
}

// Players are told to edit settings.json, and a role that was saved without these settings was lost.
TEST(FirstDay, NeitherGameNorServerStartsWithoutItsSettings) {
    TemporaryFolder folder;
    auto settings = folder.path / "settings.json", home = folder.path / "home";
    EnvironmentVariable resources{"GAME_RESOURCES", folder.path};
    for (auto [text, fault] : {std::pair{"", "resources/settings.json is missing"},
                               {"{\n  \"version\": \"3.6.65\"\n  \"folder\": \"x\"\n}", "line 3: Missing a comma"},
                               {R"({"folder": "x"})", "names no version"}}) {
        if (*text)
            Files::Replace(settings, text);
        for (std::string start : {"xiantu --drive --home", "game_server --data"}) {
            auto space = start.find(' ');
            Outcome run = RunProgram(start.substr(0, space), start.substr(space) + " '" + home.string() + "'");
            EXPECT_EQ(run.status, 1) << start;
            EXPECT_THAT(run.said, testing::HasSubstr(fault)) << start;
            // The settings are checked before the home is made, so a failed start leaves nothing
            // behind.
            EXPECT_FALSE(std::filesystem::exists(home)) << start;
        }
    }
}

// When its terminal is closed, the game saves and ends normally, as after a request to terminate.
TEST(FirstDay, AClosedTerminalEndsTheGameNormally) {
    TemporaryFolder home;
    EnvironmentVariable driver{"SDL_VIDEODRIVER", "dummy"}; // the usual one loads a graphics driver, which leaks
    std::string folder = "'" + home.path.string() + "'", runs = "[ -e " + folder + "/preferences.json ]";
    // The shell waits until preferences.json shows that the game is up, or until the game has
    // ended, which kill -0 tells without sending a signal; otherwise an early end would leave the
    // loop running forever. The final wait makes the game's exit status that of the whole line.
    Outcome run = RunProgram("xiantu", "--home " + folder + " & until " + runs +
                                           " || ! kill -0 $!; do sleep 0.1; done; kill -HUP $!; wait $!");
    EXPECT_EQ(run.status, 0) << run.said;
}

TEST(Drive, ASeededRunBeginsAtOneMoment) {
    TemporaryFolder home;
    Outcome run = Drive(home.path, "wait 2\nclock\n");
    // The last digit is left open, since the clock runs on during the two seconds of waiting.
    EXPECT_THAT(run.said, testing::HasSubstr("2026-01-05 10:00:0"));
}

TEST(Drive, SetsUpACaseThatARestartKeeps) {
    TemporaryFolder home;
    // The four lines with a leading '-' are the ones refused below, and the run still ends with
    // status 0.
    Outcome run = Drive(home.path, R"(wait 2
type StartGame/SureNickname/InputFieldName := 林间客
tap StartGame/Enter
role level := 50
role YB := 12345
role log.signlist := ["2026-01-04"]
-role lingshi := "many"
-role log.gx := 5e10
-role log := {"gx": 1, "misspelt": 2}
bag 强化石 := 7
bag 重铸石 := 3
bag 重铸石 := 0
-bag 没有这个
wear 50
record VuzuZodurud2 7 := {"gangNickname": "天音寺"}
restart
wait 3
role level
role ybCode
role log.gx
role equipmentlist[7].level
bag 强化石
bag 重铸石
record VuzuZodurud2 7
bag
)");
    EXPECT_EQ(run.status, 0) << run.said;
    // The later 0 for log.gx shows that an object with one unknown member is refused whole: its
    // valid gx of 1 isn't kept either.
    EXPECT_THAT(run.said, testing::StartsWith(R"(refused: lingshi can't hold "many"
refused: log.gx can't hold 5e10
refused: log can't hold {"gx": 1, "misspelt": 2}
refused: there is no item 没有这个
50
"827ccb0eea8a706c4c34a16891f84e7b"
0
50
7
0
{)"));
    EXPECT_THAT(run.said, testing::HasSubstr("天音寺"));
    EXPECT_THAT(run.said, testing::HasSubstr("\n强化石 7\n"));
}

TEST(FirstDay, ASecondGameOnOneHomeSaysSoAndEnds) {
    TemporaryFolder home;
    std::filesystem::create_directory(home.path / "game");
    // Held by this process until the test ends, so the game finds its home taken for the whole of
    // its run.
    FolderLock first(home.path / "game");
    Outcome second = Drive(home.path, "wait 2\n");
    EXPECT_EQ(second.status, 1);
    EXPECT_THAT(second.said, testing::HasSubstr("running already"));
    EXPECT_TRUE(std::filesystem::is_empty(home.path / "game"));
}

TEST(FirstDay, WhatCantBeReadIsntTakenForMissing) {
    namespace fs = std::filesystem;
    TemporaryFolder home;
    fs::create_directory(home.path / "game");
    for (std::string name : {"preferences.json", "device", "data2.xml"}) {
        auto file = home.path / "game" / name;
        // A link to itself, one to nothing and one to a folder: the name exists in each case, but
        // no file can be read through it. Taking that for a first start would write new data in
        // place of the old.
        for (const fs::path& target : {file, home.path / "unmounted", home.path}) { // which root can't read either
            fs::create_symlink(target, file);
            Outcome run = Drive(home.path, "wait 2\n");
            EXPECT_EQ(run.status, 1);
            EXPECT_THAT(run.said, testing::HasSubstr(name + " can't be read"));
            EXPECT_EQ(fs::read_symlink(file), target);
            // The link must go first: it would count in the check for emptiness, and the next one
            // couldn't be created under the same name.
            fs::remove(file);
            EXPECT_TRUE(fs::is_empty(home.path / "game")) << "something was written";
        }
    }
}
