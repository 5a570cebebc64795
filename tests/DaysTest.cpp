#include "activities/SignIn.h"
#include "tests/Rules.h"

namespace {
const DateTime Monday(2026, 1, 5, 10);
}

class DaysTest : public Rules {
protected:
    DaysTest() {
        PutItem(1, "面包", {{1, "6001394"}});
        Load();
        role->level = 35;
        role->log->signlist = {"2026-01-04 09:00"};
    }
};

TEST_F(DaysTest, ASignInTurnsTheDayOnce) {
    role->logCopy.emplace_back().maptype = 2;
    role->logCopy[0].SetAlreadyCount(3);
    role->skycount = 0;

    EXPECT_FALSE(SignIn(*role, Monday, 4)) << "the bag is full";
    EXPECT_EQ(role->logCopy[0].AlreadyCount(), 3);
    EXPECT_TRUE(SignIn(*role, Monday, 5));
    EXPECT_EQ(role->logCopy[0].AlreadyCount(), 0);
    EXPECT_EQ(role->skycount, 10);
    EXPECT_EQ(role->log->signCount, 2);
    EXPECT_FALSE(role->cdk) << "the welfare is paid with it";
    EXPECT_FALSE(SignIn(*role, Monday + DateTime::Hour, 5));
    EXPECT_TRUE(SignIn(*role, Monday + DateTime::Day, 5));

    role->level = 34;
    EXPECT_FALSE(SignIn(*role, Monday + 2 * DateTime::Day, 5));
}

TEST_F(DaysTest, TheThirdDaysFoodIsBread) {
    role->log->signlist = {"2026-01-01 09:00", "2026-01-02", "2026-01-03", "2026-01-04"};
    SignIn(*role, Monday, 5);
    EXPECT_EQ(bag.Count("面包"), 1);
}

TEST_F(DaysTest, SundayRefillsTheBlackMarketUpToItsLimit) {
    role->shtc = 40;
    role->ResetCount(Monday);
    EXPECT_EQ(role->shtc, 40);
    role->ResetCount(Monday - DateTime::Day);
    EXPECT_EQ(role->shtc, 49);
}
