#pragma once
#include <string>

// Numbers as the player reads them: divided by the largest unit they exceed (万, 亿, 兆 …), whole up to 10,000. The
// sign isn't written; who needs it writes it.
std::string ConvertNum2(double number);     // one decimal: 12.3万
std::string ConvertNum3(double number);     // three below 京: 12.346万
std::string ConvertNum3_ALL(double number); // three everywhere, units up to 秭
std::string ConvertNum0(double number);     // none: 12万

// "12.35%" for 0.12345.
std::string ToPercent(float share);

// The partner's panels write the sign and count in floats.
namespace partner {
std::string ConvertNum2(float number); // two decimals, whole up to a million
std::string ConvertNum0(float number);
}
