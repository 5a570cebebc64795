#pragma once
#include "engine/Geometry.h"
#include <cstdint>
#include <string_view>
#include <vector>

// What the tags opened so far ask for. A tag left open holds to the end of the text.
struct TextStyle {
    std::vector<Color> colors;
    std::vector<float> sizes;
    int bold = 0;
    bool plain = false; // angle brackets are printed: what a player typed has no tags

    bool operator==(const TextStyle&) const = default;
};

// Reads texts with tags: <color=red>, <color=#rrggbb>, <size=30>, <b> and their ends.
class RichText {
public:
    explicit RichText(std::string_view text, TextStyle style = {}) : rest(text), style(std::move(style)) {}

    // The next character to print. False at the end.
    bool Next(char32_t& letter);
    const TextStyle& Style() const { return style; }

private:
    bool TakeTag();

    std::string_view rest;
    TextStyle style;
};

char32_t NextLetter(std::string_view& utf8); // U+FFFD for what is none
// The last Chinese character of a text, or the other one when it has none.
std::string_view LastChinese(std::string_view utf8, std::string_view otherwise);
// Whether a line may end between the two, as readers of Chinese and of Latin letters expect.
bool MayBreakBetween(char32_t before, char32_t after);
