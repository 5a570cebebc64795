/*
 * Fixes the texts that the number, colour and percentage helpers return, mostly as tables of input
 * and expected output. The formatters differ in when they change to a larger unit, how many
 * decimals they keep and what becomes of the sign, so one cannot stand in for another. The rows
 * sit mainly at those borders.
 */
#include "model/NumberFormat.h"
#include "model/Brief.h"
#include "model/Equipment.h"
#include "model/Factors.h"
#include "model/Item.h"
#include "model/QualityColor.h"
#include <gtest/gtest.h>

TEST(NumberFormat, DividesByTheLargestUnitExceeded) {
    // A unit is used only when the number exceeds it: 10000 stays whole and 10000.4 becomes 1.0万.
    // The sign is dropped, so -123456 reads 12.3万.
    const std::pair<double, const char*> cases[] = {
        {0, "0"},           {10000, "10000"},     {9999.6, "10000"},    {10000.4, "1.0万"},
        {1e8, "10000.0万"}, {123456789, "1.2亿"}, {1e20, "10000.00京"}, {-123456, "12.3万"},
        {3e33, "30.0沟"},
    };
    for (auto [number, text] : cases)
        EXPECT_EQ(ConvertNum2(number), text) << number;
    // 10005 is 1.0005万 and rounds up in the third decimal.
    EXPECT_EQ(ConvertNum3(10005), "1.001万");
    EXPECT_EQ(ConvertNum3(-12345), "1.235万");
    EXPECT_EQ(ConvertNum3_ALL(5e30), "5000000.000秭");
    EXPECT_EQ(ConvertNum0(15500), "2万");
}

TEST(NumberFormat, ALabelHasFourDigitsAtMostAndNoIdleZeros) {
    // Rounding may reach the next unit: 99,999,999 is 9999.9999万, which four digits turn into 1亿.
    const std::pair<double, const char*> cases[] = {
        {0, "0"},          {9999, "9999"},      {1e4, "1万"},   {12346, "1.235万"}, {8632000, "863.2万"},
        {5.2e7, "5200万"}, {99'999'999, "1亿"}, {1e12f, "1兆"}, {1e20, "1垓"}};
    for (auto [number, text] : cases)
        EXPECT_EQ(BriefText(number), text) << number;
}

TEST(NumberFormat, AStatHasAllItsDigitsUntilTheyAreTooMany) {
    // The fraction is cut, not rounded, so 7.9 gives 7. Up to 2147483647 the number is written
    // out; one more and it is shortened.
    const std::pair<double, const char*> cases[] = {
        {7.9, "7"}, {2147483647, "2147483647"}, {2147483648, "21.47亿"}, {1.2346e13, "12.35兆"}, {3e25, "30秭"}};
    for (auto [number, text] : cases)
        EXPECT_EQ(StatText(number), text) << number;
}

TEST(NumberFormat, ThePartnerKeepsTheSign) {
    // The size is compared before rounding: 999999.5 is not above a million, so it is written out
    // and only then rounds to 1000000.
    const std::pair<float, const char*> cases[] = {
        {999999, "999999"}, {1000001, "100.00万"}, {-2500000, "-250.00万"}, {-0.3f, "-0"}, {999999.5f, "1000000"}};
    for (auto [number, text] : cases)
        EXPECT_EQ(partner::ConvertNum2(number), text) << number;
    EXPECT_EQ(partner::ConvertNum0(12345), "1万");
}

TEST(QualityColor, FollowsQualityStarsAndName) {
    Item item;
    item.nickName = "面包";
    for (auto [quality, tag] : {std::pair{5.9f, "#1e90ff"}, {0.f, "white"}, {21.f, "white"}, {20.f, "#ee0099"}}) {
        item.quality = quality;
        EXPECT_EQ(GetQualityColor(item), std::string("<color=") + tag + ">面包</color>");
    }
    Equipment piece;
    piece.nickName = "戒指";
    EXPECT_EQ(GetQualityColor(piece), "<color=white>戒指</color>");
    // Despite its name this call changes the piece, whose colour goes from white to green.
    piece.GetQualityName(3);
    EXPECT_EQ(GetQualityColor(piece), "<color=#00ff00>戒指</color>");
    // This form returns the opening tag alone, and here not the green that the piece above has
    // after a 3.
    EXPECT_EQ(GetQualityColor(true, 3, "神器の碎片"), "<color=#ee0099>");
}

TEST(Factors, APercentageShowsNoneOfAFloatsNoise) {
    // 1.1999999 less 1 is 0.1999999, which must read 20%, while the real decimals of 5.0008% must
    // survive.
    for (auto [share, text] : {std::pair{1.1999999f - 1, "20%"},
                               {1.05f - 1, "5%"},
                               {0.126f * 0.75f, "9.45%"},
                               {0.050008f, "5.0008%"},
                               {8.11f, "811%"},
                               {0.f, "0%"}})
        EXPECT_EQ(InPercent(share), text);
}
