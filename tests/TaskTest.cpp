/*
 * Tests how Tasks runs, wakes and stops coroutines, and how Clock counts the time they wait for.
 * The coroutines add letters to the shared story as they get on; a test lets frames pass and then
 * reads there who ran and in what order. A task runs under the address of an owner, by which it is
 * also stopped. Tasks and Clock outlast a test, so the fixture stops its own tasks and sets the
 * scale back.
 */
#include "engine/Task.h"
#include "engine/Clock.h"
#include <fcntl.h>
#include <fstream>
#include <gtest/gtest.h>
#include <sched.h>
#include <string>

namespace {

std::string story;

struct TaskTest : testing::Test {
    TaskTest() { story.clear(); }
    ~TaskTest() override {
        Tasks::Stop(this);
        Clock::SetScale(1);
    }

    // Passes whole frames and so may overshoot by a part of one: 0.9 seconds are 57 frames, or
    // 0.912 seconds. The clock moves first, so that Advance sees the new time.
    void Pass(double seconds, double frame = 0.016) {
        for (double t = 0; t < seconds; t += frame) {
            Clock::NextFrame(frame);
            Tasks::Advance();
        }
    }
};

struct EndMark {
    ~EndMark() { story += "."; }
};

TaskOf<int> Later(int number) {
    co_await Seconds(1);
    co_return number;
}

Task Tell(const void* owner) {
    EndMark mark;
    story += "a";
    if (co_await Later(5) == 5)
        story += "b";
    Tasks::Stop(owner);
    story += "c";
    co_await Seconds(1);
    story += "never";
}

struct Account {
    std::string name;
    // The coroutine keeps a pointer to its Account and not a copy, so the Account must live until
    // the wait is over. A temporary does, as it lasts to the end of the expression that awaits.
    TaskOf<std::string> Read() const {
        co_await Seconds(1);
        co_return name;
    }
};

// A coroutine that waits in a condition and has no local variable before it. GCC 12 dropped the body of such a one.
Task WaitInCondition() {
    if (co_await Later(1))
        story += co_await Account({.name = "too long a name to lie in the string itself"}).Read();
}

Task Lines(int count, double seconds) {
    for (int i = 0; i < count; i++) {
        co_await Seconds(seconds);
        story += "l";
    }
}

}

TEST_F(TaskTest, StoppedFromInsideItRunsOnToItsNextWait) {
    int owner = 0;
    Tasks::Run(&owner, Tell(&owner));
    EXPECT_EQ(story, "a");
    Pass(0.9);
    EXPECT_EQ(story, "a");
    Pass(0.2);
    EXPECT_EQ(story, "abc.");
    Pass(2);
    EXPECT_EQ(story, "abc.");
}

TEST_F(TaskTest, StoppedFromOutsideItEndsAtOnceWithAllItWaitsFor) {
    int owner = 0;
    Tasks::Run(&owner, Tell(&owner));
    Tasks::Stop(&owner);
    EXPECT_EQ(story, "a.");
    Pass(2);
    EXPECT_EQ(story, "a.");
}

TEST_F(TaskTest, ShortWaitsDoNotDriftWithTheFrames) {
    // 1.01 seconds are 64 frames. If each wait began only at the frame that ended the last, there
    // would be 64 letters at most; so several short waits must end within one frame.
    Tasks::Run(this, Lines(100, 0.01));
    Pass(1.01);
    EXPECT_EQ(story.size(), 100u);
}

TEST_F(TaskTest, GameTimeStandsStillAndRealTimeGoesOn) {
    Clock::SetScale(0);
    Tasks::Run(this, Lines(1, 0.1));
    Tasks::Run(this, []() -> Task {
        co_await RealSeconds(0.1);
        story += "r";
    }());
    Pass(1);
    EXPECT_EQ(story, "r");
    Clock::SetScale(10);
    Pass(0.02);
    EXPECT_EQ(story, "rl");
}

TEST_F(TaskTest, ALoopOfWaitsDoesNotMakeUpForANightsSleep) {
    Tasks::Run(this, []() -> Task {
        while (true) {
            co_await RealSeconds(1);
            story += "s";
        }
    }());
    Pass(8 * 3600, 8 * 3600);
    // One frame of eight hours ends one wait and not 28,800 of them; the next wait counts from the
    // new time.
    EXPECT_EQ(story, "s");
    Pass(1);
    EXPECT_EQ(story, "ss");
}

// Instead of letting the machine sleep, this uses a time namespace in which the two clocks of Linux differ by a night.
TEST(Clock, CountsWhileTheMachineSleeps) {
    constexpr int night = 8 * 3600;
    if (unshare(CLONE_NEWUSER | CLONE_NEWTIME) != 0)
        GTEST_SKIP() << "this machine allows no time namespace";
    // The offset has to be written before anything enters the namespace. unshare leaves this
    // process outside, so setns takes it in afterwards.
    std::ofstream("/proc/self/timens_offsets") << "boottime " << night << " 0";
    double before = Clock::MachineSeconds();
    ASSERT_EQ(setns(open("/proc/self/ns/time_for_children", O_RDONLY | O_CLOEXEC), CLONE_NEWTIME), 0);
    EXPECT_NEAR(Clock::MachineSeconds() - before, night, 60);
}

TEST_F(TaskTest, ASignalWakesItsTask) {
    Signal signal;
    auto wait = [](Signal& signal) -> Task {
        co_await signal.Fired();
        story += "s";
    };
    Tasks::Run(this, wait(signal));
    Pass(1);
    EXPECT_EQ(story, "");
    signal.Fire();
    Pass(0.03);
    EXPECT_EQ(story, "s");
}

TEST_F(TaskTest, TheCompilerKeepsWaitsInConditionsAndOnTemporaries) {
    Tasks::Run(this, WaitInCondition());
    Pass(2.1);
    EXPECT_EQ(story, "too long a name to lie in the string itself");
}

TEST_F(TaskTest, TheGameMayRestUntilTheNextTaskWakes) {
    EXPECT_EQ(Tasks::SecondsUntilDue(5), 5);
    Tasks::Run(this, Tell(this)); // a second of game time
    // A second of game time is a tenth of a real one at scale 10. At scale 0 it never comes, so
    // the answer is the limit of 5 that was passed in.
    for (auto [scale, rest] : {std::pair{1.f, 1.0}, {10.f, 0.1}, {0.f, 5.0}}) {
        Clock::SetScale(scale);
        EXPECT_NEAR(Tasks::SecondsUntilDue(5), rest, 1e-6);
    }
    Clock::SetScale(1);
    Tasks::Run(this, []() -> Task { co_await NextFrame(); }());
    EXPECT_EQ(Tasks::SecondsUntilDue(5), 0);
}
