#include "shell/Names.h"
#include "engine/Resources.h"
#include "engine/Strings.h"
#include "persistence/EncryptionCode.h"
#include <algorithm>

namespace {
constexpr int LongestName = 7;
constexpr std::string_view ForbiddenSigns = "<>#^+-&_";

// Characters outside the first plane count twice, as they do in the records of other clients.
std::ptrdiff_t Length(std::string_view name) {
    return CountCharacters(name) + std::count_if(name.begin(), name.end(), [](char c) { return (c & 0xF8) == 0xF0; });
}
}

NameFault FaultOf(std::string_view name, std::string_view bannedWords) {
    if (name.empty() || Length(name) > LongestName)
        return NameFault::Length;
    if (name.find_first_of(ForbiddenSigns) != name.npos)
        return NameFault::Sign;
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
