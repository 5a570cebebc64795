/*
 * Runs the monkey as a separate program and reads its exit status and printed text, then drives
 * its Tester directly inside the main scene. The program tests cover a tour, random play and the
 * records left by its company. The last test sets global switches and a cover by hand to see which
 * ones are reported as stuck.
 */
#include "engine/Strings.h"
#include "tests/MainScene.h"
#include "tests/Program.h"
#include "tools/monkey/Company.h"
#include "tools/monkey/Tester.h"
#include <gmock/gmock.h>

// Short runs. A fault is printed with the presses that led to it; "Looking" in docs/panels.md describes the long ones.

using testing::HasSubstr;

TEST(Monkey, ANewRoleToursItsPagesAndFindsNothingWrong) {
    Outcome run = RunProgram("monkey", "tour role=early variants=0 presses=100");
    EXPECT_EQ(run.status, 0) << run.said;
    // The line break before the number keeps a longer count, such as 1100, from matching.
    EXPECT_THAT(run.said, HasSubstr("\n100 presses"));
}

TEST(Monkey, ALateRolePlaysAtRandomAndComesToNoHarm) {
    Outcome run = RunProgram("monkey", "random presses=300");
    EXPECT_EQ(run.status, 0) << run.said;
    EXPECT_THAT(run.said, HasSubstr("\n300 presses"));
}

TEST(Monkey, ItsCompanyIsInEveryRecord) {
    // Declared before the server, so the folder is removed only after the server is gone.
    TemporaryFolder home;
    Outcome run = RunProgram("monkey", "home '" + home.path.string() + "' company=2 later=1");
    ASSERT_EQ(run.status, 0) << run.said;
    OwnServer server(home.path / "server");
    for (std::string record : RecordsOfCompany)
        EXPECT_TRUE(Contains(server.Command("record " + record), "WWWWWWW")) << record;
}

TEST_F(MainScene, TheMonkeyReportsASwitchThatStaysOnButWaitsForOneThatDoesNot) {
    NameRole("云中剑客");
    Options options;
    Tester tester(options);
    auto watch = [&] {
        testing::internal::CaptureStdout();
        tester.AwaitRelease();
        return testing::internal::GetCapturedStdout();
    };
    // The lambda captures nothing, so the coroutine needs nothing from it while it waits.
    auto release = []() -> Task {
        co_await RealSeconds(5);
        World::save = true;
    };
    World::save = false;
    UIManager::instance->Run(release());
    EXPECT_EQ(watch(), "");

    // Each switch is put back before the next turn, so a report can only come from the one under
    // test.
    for (auto [flag, stuck, report] :
         {std::tuple{&World::save, false, "saving, off, is stuck"}, {&World::noshowtip, true, "silence is stuck"}}) {
        *flag = stuck;
        EXPECT_THAT(watch(), HasSubstr(report));
        *flag = !stuck;
    }
    At("Occlusion").Show();
    EXPECT_THAT(watch(), HasSubstr("the cover Occlusion is stuck"));
}
