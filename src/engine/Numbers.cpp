/*
 * Converts between numbers and texts, and brings doubles into other types without an undefined
 * cast. The public functions are thin: Fixed goes through Rounded, which rounds decimal digits
 * rather than the binary value, ToInt and ToLong go through Saturate, and both parsers let Trimmed
 * clear the start of the text first.
 */
#include "engine/Numbers.h"
#include <charconv>
#include <cmath>
#include <cstdio>
#include <limits>

namespace numbers {

namespace {

std::string General(double value, int digits) {
    char text[40];
    std::snprintf(text, sizeof text, "%.*G", digits, value);
    return text;
}

// Rounds half away from zero, as readers expect, by the number's first `digits` significant digits.
std::string Rounded(double value, int digits, int decimals) {
    if (!std::isfinite(value))
        value = value < 0 ? std::numeric_limits<double>::lowest() : std::numeric_limits<double>::max();
    char scientific[40];
    // 1.005 to 2 decimals: the digits are 100500000000000 and point is 1, so the digit at index 3,
    // a 5, rounds up to 1.01, though the binary value lies just below 1.005.
    std::snprintf(scientific, sizeof scientific, "%.*e", digits - 1, std::abs(value));
    std::string number = {scientific[0]};
    number.append(scientific + 2, digits - 1);
    int point = std::atoi(scientific + digits + 2) + 1; // digits before the decimal point

    // 0.00123 has point -2: two zeros go in front, and the digits then start right after the
    // decimal point.
    if (point < 0) {
        number.insert(0, -point, '0');
        point = 0;
    }
    std::size_t kept = point + decimals;
    bool up = kept < number.size() && number[kept] >= '5';
    number.resize(kept, '0');
    // The extra zero takes a carry: 9.99 to 1 decimal goes from 099 to 100, and the point moves on
    // by one to give 10.0.
    number.insert(0, 1, '0');
    for (std::size_t i = number.size(); up && i-- > 0;) {
        up = number[i] == '9';
        number[i] = up ? '0' : static_cast<char>(number[i] + 1);
    }
    if (number[0] == '0' && point > 0)
        number.erase(0, 1);
    else
        point++;
    if (decimals > 0)
        number.insert(point, 1, '.');
    return (std::signbit(value) ? "-" : "") + number;
}

template <class T>
T Saturate(double value) {
    if (std::isnan(value))
        return 0;
    // As a double, the largest int64 becomes 2^63, which doesn't fit, so equality must saturate
    // too.
    if (value >= static_cast<double>(std::numeric_limits<T>::max()))
        return std::numeric_limits<T>::max();
    if (value <= static_cast<double>(std::numeric_limits<T>::min()))
        return std::numeric_limits<T>::min();
    return static_cast<T>(value);
}

std::string_view Trimmed(std::string_view text) {
    while (!text.empty() && static_cast<unsigned char>(text.front()) <= ' ')
        text.remove_prefix(1);
    // from_chars refuses a leading plus.
    if (!text.empty() && text.front() == '+')
        text.remove_prefix(1);
    return text;
}

}

std::string Text(float value) {
    return General(value, 7);
}

std::string Text(double value) {
    return General(value, 15);
}

std::string Text(std::int64_t value) {
    return std::to_string(value);
}

std::string Fixed(double value, int decimals) {
    return Rounded(value, 15, decimals);
}

std::string Fixed(float value, int decimals) {
    return Rounded(value, 7, decimals);
}

int ToInt(double value) {
    return Saturate<int>(value);
}

std::int64_t ToLong(double value) {
    return Saturate<std::int64_t>(value);
}

float ToFloat(double value) {
    if (std::isnan(value))
        return 0;
    constexpr double largest = std::numeric_limits<float>::max();
    return value > largest    ? std::numeric_limits<float>::max()
           : value < -largest ? std::numeric_limits<float>::lowest()
                              : static_cast<float>(value);
}

void AddSaturating(int& counter, double by) {
    // The sum is made in double, where it can't overflow: 2147483647 + 1 is cut back to
    // 2147483647.
    counter = ToInt(counter + by);
}

std::string WholeText(double value) {
    return Text(ToLong(value));
}

double Parse(std::string_view text, double otherwise) {
    text = Trimmed(text);
    double value = 0;
    // Reading stops at the first character that doesn't belong, so "12px" gives 12.
    auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), value);
    return error == std::errc{} ? value : otherwise;
}

int ParseInt(std::string_view text, int otherwise) {
    text = Trimmed(text);
    int value = 0;
    auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), value);
    return error == std::errc{} ? value : otherwise;
}

}
