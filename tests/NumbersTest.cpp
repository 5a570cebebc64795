/*
 * Pins down how numbers become text, how text becomes numbers, and what happens at the limits of
 * their types. Each test states exact results, so a changed rounding or exponent rule shows at
 * once.
 */
#include "engine/Numbers.h"
#include "model/Player.h"
#include "shell/TypedNumber.h"
#include <gtest/gtest.h>
#include <limits>

TEST(Numbers, TextHasTheGeneralForm) {
    EXPECT_EQ(numbers::Text(2.f), "2");
    EXPECT_EQ(numbers::Text(0.5f), "0.5");
    EXPECT_EQ(numbers::Text(160000.f), "160000");
    // A float of eight digits turns to the exponent form, while the same value as a double is
    // written out.
    EXPECT_EQ(numbers::Text(1e7f), "1E+07");
    EXPECT_EQ(numbers::Text(1e7), "10000000");
    EXPECT_EQ(numbers::Text(0.1 + 0.2), "0.3");
}

TEST(Numbers, FixedRoundsWhatAReaderSees) {
    struct Case {
        double value;
        int decimals;
        const char* text;
    };
    // The double nearest to 1.0005 lies just below it, yet must give 1.001. Exact halves go away
    // from zero: 2.5 gives 3 and -1.25 gives -1.3.
    for (auto [value, decimals, text] :
         {Case{1.0005, 3, "1.001"}, Case{2.5, 0, "3"}, Case{0, 2, "0.00"}, Case{0.004, 2, "0.00"},
          Case{0.005, 2, "0.01"}, Case{999.996, 2, "1000.00"}, Case{-1.25, 1, "-1.3"},
          Case{1e20, 0, "100000000000000000000"}, Case{0.0999, 1, "0.1"}, Case{0.96, 0, "1"}})
        EXPECT_EQ(numbers::Fixed(value, decimals), text) << value;
    EXPECT_EQ(numbers::Fixed(999999.5f, 0), "1000000");
}

TEST(Numbers, ConversionsSaturate) {
    EXPECT_EQ(numbers::ToInt(1e30), std::numeric_limits<int>::max());
    EXPECT_EQ(numbers::ToInt(-2.9), -2);
    EXPECT_EQ(numbers::ToLong(-1e30), std::numeric_limits<std::int64_t>::min());
    EXPECT_EQ(numbers::ToInt(std::numeric_limits<double>::quiet_NaN()), 0);
}

TEST(Numbers, GuardedValuesKeepADigestOfTheirText) {
    Player role;
    // A new role holds the plain "1" until SetGold first runs.
    EXPECT_EQ(role.goldCode, "1");
    role.SetGold(10000000);
    EXPECT_EQ(role.goldCode, "36ceff2afa0b91d8223dd8aaa1df6ce1");
    role.SetGold(0);
    EXPECT_EQ(role.goldCode, "cfcd208495d565ef66e7dff9f98764da");
}

TEST(Numbers, ACounterStopsAtTheLastNumberThatFits) {
    int counter = std::numeric_limits<int>::max() - 2;
    numbers::AddSaturating(counter);
    EXPECT_EQ(counter, std::numeric_limits<int>::max() - 1);
    numbers::AddSaturating(counter, 1e12);
    EXPECT_EQ(counter, std::numeric_limits<int>::max());
}

TEST(Numbers, WhatIsTypedIsDigitsAndNothingElse) {
    // A count takes whole numbers, so 700.5 counts as 0 and not as 700. The last case is one more
    // than an int holds, so its count stops at the maximum.
    constexpr struct {
        const char* text;
        double number;
        int count;
    } cases[] = {{" 24 ", 24, 24},
                 {"0.5", 0.5, 0},
                 {"700.5", 700.5, 0},
                 {"1,500", 0, 0},
                 {"200级", 0, 0},
                 {"", 0, 0},
                 {"nan", 0, 0},
                 {"1e1", 0, 0},
                 {"-3", 0, 0},
                 {"1.2.3", 0, 0},
                 {"2147483648", 2147483648., std::numeric_limits<int>::max()}};
    for (auto [text, number, count] : cases) {
        EXPECT_EQ(TypedNumber(text), number) << text;
        EXPECT_EQ(TypedCount(text), count) << text;
    }
}
