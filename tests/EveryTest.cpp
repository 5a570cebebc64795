#include "engine/Application.h"
#include "engine/Clock.h"
#include "engine/Http.h"
#include "engine/Log.h"
#include "engine/Random.h"
#include "engine/painting/Fonts.h"
#include <gtest/gtest.h>

namespace {

class EveryTest : public testing::EmptyTestEventListener {
    // The same dice in every run, so that a failure can be repeated. `GTEST_RANDOM_SEED=7 ./test` tries others.
    void OnTestStart(const testing::TestInfo&) override {
        Random::Seed(1 + GTEST_FLAG_GET(random_seed));
        Application::Set("sound", "off");
        Http::TimeLimit = 60; // more than players wait: the machine may be busy
    }

    // Whatever is printed as an error, such as a misspelt path, fails the test that was running. A test that provokes
    // errors takes them with Log::TakeErrors.
    void OnTestEnd(const testing::TestInfo&) override {
        for (const std::string& error : Log::TakeErrors())
            ADD_FAILURE() << "printed as an error: " << error;
        // A game and its screen leave their scales behind, and the next test may run in the same process.
        Clock::SetScale(1);
        Fonts::SetScale(1);
    }
};

[[maybe_unused]] const bool listening = (testing::UnitTest::GetInstance()->listeners().Append(new EveryTest), true);

}
