#pragma once
#include <cstdint>
#include <string>
#include <string_view>

// The one place where numbers become texts and other numbers. Always '.', never a group separator.
namespace numbers {

// In the general form: 7 significant digits for a float, 15 for a double. 2, 0.5, 160000, 1E+07.
std::string Text(float value);
std::string Text(double value);
std::string Text(std::int64_t value);
inline std::string Text(int value) {
    return Text(std::int64_t{value});
}

std::string Whole(double value); // cut off, not rounded

// With so many decimals. The value is first rounded to its 15 significant digits (a float to 7), then half away from 0.
std::string Fixed(double value, int decimals);
std::string Fixed(float value, int decimals);

// Towards zero; what doesn't fit becomes the nearest that does, and what isn't a number 0.
int ToInt(double value);
std::int64_t ToLong(double value);
float ToFloat(double value);
// Adds to a counter that must not run over: it stops at the last number that fits.
void Raise(int& counter, double by = 1);

// The number a text holds, or the other one when it holds none.
double Parse(std::string_view text, double otherwise = 0);
int ParseInt(std::string_view text, int otherwise = 0);

}
