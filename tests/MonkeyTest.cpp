#include "tests/Program.h"
#include <gmock/gmock.h>

// Short runs. A fault is printed with the presses that led to it; "Looking" in docs/panels.md tells of the long ones.

using testing::HasSubstr;

TEST(Monkey, ANewRoleToursItsPagesAndFindsNothingWrong) {
    Outcome run = RunProgram("monkey", "tour role=early variants=0 presses=100");
    EXPECT_EQ(run.status, 0) << run.said;
    EXPECT_THAT(run.said, HasSubstr("\n100 presses"));
}

TEST(Monkey, ALateRolePlaysAtRandomAndComesToNoHarm) {
    Outcome run = RunProgram("monkey", "random presses=300");
    EXPECT_EQ(run.status, 0) << run.said;
    EXPECT_THAT(run.said, HasSubstr("\n300 presses"));
}
