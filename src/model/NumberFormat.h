#pragma once
#include <string>

// Numbers as the player reads them: divided by the largest unit they exceed (万, 亿, 兆 …), whole up to 10,000. The
// minus sign is left out; callers that need it must add it.
std::string ConvertNum2(double number);     // one decimal, but two for 京: 12.3万
std::string ConvertNum3(double number);     // three decimals below 京: 12.346万
std::string ConvertNum3_ALL(double number); // three decimals everywhere, units up to 秭
std::string ConvertNum0(double number);     // no decimals: 12万

// A share in per cent: "12.35%" for 0.12345.
std::string ToPercent(float share);

// Numbers as the partner's panels write them: with the minus sign, and calculated in floats.
namespace partner {
std::string ConvertNum2(float number); // two decimals, whole up to a million
std::string ConvertNum0(float number);
}
