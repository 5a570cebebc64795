#pragma once
#include <cstdint>
#include <string>
#include <string_view>

// Turns numbers into texts, texts into numbers, and numbers into other types. Always '.', never a group separator.
namespace numbers {

// Writes a number in the general form (2, 0.5, 160000, 1E+07), with 7 significant digits for a float and 15 for a
// double.
std::string Text(float value);
std::string Text(double value);
std::string Text(std::int64_t value);
inline std::string Text(int value) {
    return Text(std::int64_t{value});
}

std::string WholeText(double value); // cut off, not rounded

// Writes a number with that many decimals. The value is first rounded to its 15 significant digits (a float to 7), then
// half away from 0.
std::string Fixed(double value, int decimals);
std::string Fixed(float value, int decimals);

// ToInt and ToLong cut off the fraction. A number out of range becomes the nearest one that fits, and NaN becomes 0.
int ToInt(double value);
std::int64_t ToLong(double value);
float ToFloat(double value);
// Adds to a counter that must not overflow: it stops at the last number that fits.
void AddSaturating(int& counter, double by = 1);

// Returns the number that a text begins with, or `otherwise` when there is none that fits.
double Parse(std::string_view text, double otherwise = 0);
int ParseInt(std::string_view text, int otherwise = 0);

}
