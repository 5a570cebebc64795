#include "engine/RichText.h"
#include "engine/Numbers.h"
#include <algorithm>

namespace {

// Sizes in texts are meant for a screen 1080 wide, and ours is half that. Nothing gets too small to read.
constexpr float SizeUnit = 0.5f, SmallestSize = 13, LargestSize = 40;
// These limits keep the cost in proportion to a text's length, however many brackets and open tags it has.
constexpr std::size_t LongestTag = 32, MostOpenTags = 16;

constexpr std::u32string_view NeverFirst = U"，。、；：？！…—～·）》〉」』】〕”’％℃‰°,.;:?!)]}%";
constexpr std::u32string_view NeverLast = U"（《〈「『【〔“‘([{#$￥";
constexpr std::u32string_view Digits = U"0123456789", Units = U"万亿兆京垓秭穰沟";

bool In(std::u32string_view set, char32_t letter) {
    return set.find(letter) != set.npos;
}

// Whether a character (a letter, a digit or most other signs) belongs to a script that is written in words.
bool IsPartOfWord(char32_t letter) {
    return letter > ' ' && letter < 0x2000 && letter != 0xa0 && letter != '/' && letter != '|';
}

// Whether a number goes on from the first character to the second with a unit or a slash, as in "12万/30万". A line
// must not end there.
bool ContinuesWithUnitOrSlash(char32_t before, char32_t after) {
    if (after == '/')
        return In(Digits, before) || In(Units, before);
    return before == '/' ? In(Digits, after) : In(Digits, before) && In(Units, after);
}

// Colours in the game's texts were chosen for light paper. On dark ink the darkest can't be read and the purest glare,
// so both are mixed with white.
Color Readable(Color color) {
    constexpr float LeastLight = 155, LeastWhite = 80;
    if (color.alpha == 0)
        return color;
    auto wanting = [](float has, float least) { return has < least ? (least - has) / (255 - has) : 0; };
    float light = 0.3f * color.red + 0.59f * color.green + 0.11f * color.blue;
    float white =
        std::max(wanting(light, LeastLight), wanting(std::min({color.red, color.green, color.blue}), LeastWhite));
    auto lifted = [&](std::uint8_t part) { return static_cast<std::uint8_t>(part + (255 - part) * white); };
    return {lifted(color.red), lifted(color.green), lifted(color.blue), color.alpha};
}

}

char32_t NextLetter(std::string_view& utf8) {
    constexpr char32_t Unknown = 0xfffd;
    auto first = static_cast<unsigned char>(utf8.front());
    utf8.remove_prefix(1);
    if (first < 0x80)
        return first;
    int following = first >= 0xf0 && first < 0xf5   ? 3
                    : first >= 0xe0 && first < 0xf0 ? 2
                    : first >= 0xc2 && first < 0xe0 ? 1
                                                    : 0;
    if (following == 0)
        return Unknown;
    char32_t letter = first & (0x3f >> following);
    for (int i = 0; i < following; i++) {
        if (utf8.empty() || (static_cast<unsigned char>(utf8.front()) & 0xc0) != 0x80)
            return Unknown;
        letter = letter << 6 | (static_cast<unsigned char>(utf8.front()) & 0x3f);
        utf8.remove_prefix(1);
    }
    return letter;
}

std::string_view LastChinese(std::string_view utf8, std::string_view otherwise) {
    constexpr char32_t First = 0x3400, Last = 0x9fff;
    std::string_view last = otherwise;
    while (!utf8.empty()) {
        std::string_view from = utf8;
        if (char32_t letter = NextLetter(utf8); letter >= First && letter <= Last)
            last = from.substr(0, from.size() - utf8.size());
    }
    return last;
}

bool MayBreakBetween(char32_t before, char32_t after) {
    if (after == ' ' || In(NeverLast, before))
        return false;
    if (before == ' ')
        return true;
    return !In(NeverFirst, after) && !ContinuesWithUnitOrSlash(before, after) &&
           !(IsPartOfWord(before) && IsPartOfWord(after));
}

bool RichText::TakeTag() {
    auto end = rest.substr(0, LongestTag).find('>');
    if (end == rest.npos)
        return false;
    std::string_view tag = rest.substr(1, end - 1);
    auto closes = [](auto& open) {
        if (!open.empty())
            open.pop_back();
    };
    auto opens = [](auto& open, auto value) {
        if (open.size() == MostOpenTags)
            open.erase(open.begin());
        open.push_back(value);
    };
    if (tag == "b") {
        style.bold++;
    } else if (tag == "/b") {
        style.bold = std::max(0, style.bold - 1);
    } else if (tag == "/color") {
        closes(style.colors);
    } else if (tag == "/size") {
        closes(style.sizes);
    } else if (tag.starts_with("color=")) {
        Color color;
        if (!Color::Parse(tag.substr(6), color))
            return false;
        opens(style.colors, Readable(color));
    } else if (tag.starts_with("size=")) {
        double size = numbers::Parse(tag.substr(5), 0);
        if (!(size > 0))
            return false;
        opens(style.sizes, std::clamp(numbers::ToFloat(size) * SizeUnit, SmallestSize, LargestSize));
    } else {
        return false;
    }
    rest.remove_prefix(end + 1);
    return true;
}

bool RichText::Next(char32_t& letter) {
    while (!rest.empty()) {
        if (rest.front() == '<' && !style.plain && TakeTag())
            continue;
        letter = NextLetter(rest);
        if (letter != '\r')
            return true;
    }
    return false;
}
