/*
 * Checks names that players choose. FaultOf tests length, then signs, then banned words, and
 * reports only the first fault; NameRefusal feeds it the decrypted word list and turns the fault
 * into a message.
 */
#include "shell/Names.h"
#include "engine/Resources.h"
#include "engine/RichText.h"
#include "engine/Strings.h"
#include "persistence/EncryptionCode.h"
#include <algorithm>

namespace {
constexpr int LongestName = 7;
constexpr std::string_view ForbiddenSigns = "<>#^+-&_";

// The length of a name. Characters outside the first plane count twice, as they do in the records of other clients.
std::ptrdiff_t Length(std::string_view name) {
    // A byte of the form 11110xxx starts a four-byte UTF-8 character, which is thus counted once
    // more: three emoji and one letter make 7, the longest length allowed.
    return CountCharacters(name) + std::count_if(name.begin(), name.end(), [](char c) { return (c & 0xF8) == 0xF0; });
}

// Ranges of spaces, fillers, and characters that only affect their neighbours: first and last.
constexpr std::pair<char32_t, char32_t> Invisible[] = {
    {0x0000, 0x0020}, {0x007f, 0x00a0}, {0x00ad, 0x00ad}, {0x034f, 0x034f}, {0x061c, 0x061c}, {0x115f, 0x1160},
    {0x1680, 0x1680}, {0x180b, 0x180f}, {0x2000, 0x200f}, {0x2028, 0x202f}, {0x205f, 0x206f}, {0x2800, 0x2800},
    {0x3000, 0x3000}, {0x3164, 0x3164}, {0xfe00, 0xfe0f}, {0xfeff, 0xfeff}, {0xffa0, 0xffa0}, {0xe0000, 0xe01ef}};

// NextLetter takes each character off the front of the view, which ends the loop. An empty name is
// blank as well.
bool IsBlank(std::string_view name) {
    while (!name.empty()) {
        char32_t letter = NextLetter(name);
        if (std::ranges::none_of(Invisible, [=](auto run) { return letter >= run.first && letter <= run.second; }))
            return false;
    }
    return true;
}
}

NameFault FaultOf(std::string_view name, std::string_view bannedWords) {
    // Blank and overlong names share one fault, as one message covers both.
    if (IsBlank(name) || Length(name) > LongestName)
        return NameFault::Length;
    if (name.find_first_of(ForbiddenSigns) != name.npos)
        return NameFault::Sign;
    // Two '+' in a row, or one at the end, give an empty word. Every name contains that, so it
    // must be skipped.
    for (std::string_view word : Split(bannedWords, "+"))
        if (!word.empty() && Contains(name, word))
            return NameFault::Word;
    return NameFault::None;
}

std::string NameRefusal(std::string_view name) {
    switch (FaultOf(name, EncryptionCode::Decrypt(Resources::Text("Config/Names2")))) {
    case NameFault::Length:
        return "昵称长度最少一个字符最多七个";
    case NameFault::Sign:
        return "昵称不能包含这些符号\n< > # ^ + - & _";
    case NameFault::Word:
        return "包含敏感词汇，请重新输入";
    case NameFault::None:
        break;
    }
    return "";
}
