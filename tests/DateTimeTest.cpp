/*
 * Checks the date type against fixed instants: Unix seconds, the stored text forms, and day
 * arithmetic.
 */
#include "engine/DateTime.h"
#include <gtest/gtest.h>

TEST(DateTime, ReadsTheServersClockAsInChina) {
    // 1700000000 is 22:13:20 UTC on 14 November; the eight hours added for China turn the date as
    // well.
    EXPECT_EQ(DateTime::InChina(1700000000).Format("yyyy-MM-dd HH:mm:ss"), "2023-11-15 06:13:20");
}

TEST(DateTime, WritesAndReadsTheFormsTheGameStores) {
    DateTime reading(2022, 9, 3, 18, 5, 39);
    EXPECT_EQ(reading.Format("yyyy/M/d H:m:s"), "2022/9/3 18:5:39");
    for (const char* text : {"2022-09-03 18:05:39", "2022-9-3-18-5-39", "2022/9/3/18:05:39"})
        EXPECT_EQ(DateTime::Parse(text), reading) << text;
    EXPECT_EQ(DateTime::Parse("2022-09-03 18:05"), DateTime(2022, 9, 3, 18, 5));
    EXPECT_EQ(DateTime::Parse("2022-09-03"), DateTime(2022, 9, 3));
    // Refused are missing parts, days and hours that don't exist, and a year too long for 32 bits.
    for (const char* text : {"", "99", "2022-9", "2022-02-30", "2022-13-01", "2022-1-1 24:00", "99999999999-1-1"})
        EXPECT_FALSE(DateTime::Parse(text)) << text;
}

TEST(DateTime, KnowsItsDay) {
    DateTime saturday(2026, 1, 10, 23, 59, 59);
    EXPECT_EQ(saturday.DayOfWeek(), 6);
    EXPECT_EQ((saturday + 1).DayOfWeek(), 0);
    EXPECT_EQ(saturday.Midnight(), DateTime(2026, 1, 10));
    EXPECT_EQ((saturday + 1) - saturday.Midnight(), DateTime::Day);
    // Before 1970 too: the zero that a clock shows before it is set.
    EXPECT_EQ(DateTime().Format("yyyy-MM-dd HH:mm:ss"), "0001-01-01 00:00:00");
    // Midnight must round down, not toward 1970, which would give 1 January here.
    EXPECT_EQ(DateTime(1969, 12, 31, 23).Midnight(), DateTime(1969, 12, 31));
}
