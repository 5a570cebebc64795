#pragma once
#include "engine/Geometry.h"
#include <string_view>
#include <vector>

// How the tags opened so far want a text to look. A tag left open applies to the end of the text.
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

    // Gives the next character to print. Returns false at the end.
    bool Next(char32_t& letter);
    const TextStyle& Style() const { return style; }

private:
    bool TakeTag();

    std::string_view rest;
    TextStyle style;
};

char32_t NextLetter(std::string_view& utf8); // takes off the first character; U+FFFD if it is invalid
// The last Chinese character of a text, or `otherwise` when it has none.
std::string_view LastChinese(std::string_view utf8, std::string_view otherwise);
// Whether a line may end between the two characters, as readers of Chinese and of Latin letters expect.
bool MayBreakBetween(char32_t before, char32_t after);
