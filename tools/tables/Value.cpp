/*
 * Converts cell values to numbers and to the text that is written out. AsText passes strings
 * through unchanged and sends the rest through AsNumber, so a row is refused in both.
 */
#include "Value.h"
#include "engine/Numbers.h"
#include <charconv>
#include <cmath>

double AsNumber(const Value& value) {
    if (auto number = std::get_if<double>(&value))
        return *number;
    if (std::holds_alternative<RowRef>(value))
        throw SourceError("a row is no number; name one of its columns: row.column");
    const auto& text = std::get<std::string>(value);
    double number = 0;
    auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    // The whole text must be used up: "12x" and an empty text are errors.
    if (error != std::errc{} || end != text.data() + text.size())
        throw SourceError("not a number: '" + text + "'");
    return number;
}

// Writes numbers in plain digits, since the game reads no exponents. Six decimals are more than any rule can tell
// apart.
std::string AsText(const Value& value) {
    if (auto text = std::get_if<std::string>(&value))
        return *text;
    double number = AsNumber(value);
    if (!std::isfinite(number))
        throw SourceError("the formula has no finite result");
    std::string text = numbers::Fixed(number, number == std::floor(number) ? 0 : 6);
    // Only decimals lose their zeros: 2.5 goes from "2.500000" to "2.5", while 100 has no point
    // and stays.
    if (text.find('.') != std::string::npos) {
        text.erase(text.find_last_not_of('0') + 1);
        if (text.back() == '.')
            text.pop_back();
    }
    // A tiny negative number such as -0.0000001 is cut down to "-0".
    return text == "-0" ? "0" : text;
}
