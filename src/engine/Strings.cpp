/*
 * Cuts, counts and changes UTF-8 text by looking at its bytes alone. Split, Words and Trim return
 * views into the caller's text, which must outlive them; Replace, FirstCharacter and OnOneLine
 * return strings of their own.
 */
#include "engine/Strings.h"
#include <algorithm>

namespace {
constexpr std::string_view Blank = " \t\r\n\v\f";
}

bool Contains(std::string_view text, std::string_view part) {
    return text.find(part) != text.npos;
}

std::vector<std::string_view> Split(std::string_view text, std::string_view separator) {
    if (separator.empty())
        return {text};
    std::vector<std::string_view> pieces;
    // Each round drops a piece and its separator from the front, and what is left is the last
    // piece: "a,,b" gives "a", an empty piece and "b".
    for (std::size_t end; (end = text.find(separator)) != text.npos; text.remove_prefix(end + separator.size()))
        pieces.push_back(text.substr(0, end));
    pieces.push_back(text);
    return pieces;
}

std::vector<std::string_view> Words(std::string_view text) {
    std::vector<std::string_view> words;
    for (text = Trim(text); !text.empty(); text = Trim(text)) {
        words.push_back(text.substr(0, text.find_first_of(Blank)));
        text.remove_prefix(words.back().size());
    }
    return words;
}

std::string_view Trim(std::string_view text) {
    std::size_t first = text.find_first_not_of(Blank);
    if (first == text.npos)
        return {};
    return text.substr(first, text.find_last_not_of(Blank) - first + 1);
}

std::ptrdiff_t CountCharacters(std::string_view text) {
    // Bytes of the form 10xxxxxx continue a letter, so counting the others counts letters: the
    // three bytes of "剑" count as one.
    return std::ranges::count_if(text, [](char byte) { return (byte & 0xC0) != 0x80; });
}

std::string FirstCharacter(std::string_view text) {
    auto continues = [](char byte) { return (static_cast<unsigned char>(byte) & 0xC0) == 0x80; };
    std::size_t end = 1;
    while (end < text.size() && continues(text[end]))
        end++;
    return std::string(text.substr(0, end));
}

std::string Replace(std::string_view text, std::string_view part, std::string_view instead) {
    std::string result;
    for (std::size_t place; (place = text.find(part)) != text.npos; text.remove_prefix(place + part.size()))
        result.append(text.substr(0, place)).append(instead);
    return result.append(text);
}

std::string OnOneLine(std::string_view text) {
    constexpr std::string_view Breaks = "\r\n\t";
    // Breaks at the end go first, and "\r\n" becomes one blank instead of two: "ab\r\ncd\n" turns
    // into "ab cd".
    std::string line = Replace(text.substr(0, text.find_last_not_of(Breaks) + 1), "\r\n", " ");
    std::ranges::replace_if(
        line, [&](char sign) { return Breaks.find(sign) != Breaks.npos; }, ' ');
    return line;
}
