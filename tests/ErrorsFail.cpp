#include "engine/Log.h"
#include <gtest/gtest.h>

namespace {

// What is printed as an error, a misspelt path above all, fails the test that was running. One that provokes errors
// takes them with Log::TakeErrors.
class ErrorsFail : public testing::EmptyTestEventListener {
    void OnTestEnd(const testing::TestInfo&) override {
        for (const std::string& error : Log::TakeErrors())
            ADD_FAILURE() << "printed as an error: " << error;
    }
};

[[maybe_unused]] const bool listening = (testing::UnitTest::GetInstance()->listeners().Append(new ErrorsFail), true);

}
