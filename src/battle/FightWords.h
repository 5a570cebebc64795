#pragma once
#include <string>
#include <string_view>

// The lines that fights of all kinds write into their logs. `skill` and `damage` already have their colours.

std::string RoundMark(int round); // "[3]"

std::string RoleStrikes(const std::string& skill, const std::string& damage);
std::string MonsterStrikes(const std::string& skill, const std::string& damage);
// The lines for blows without a skill, which give the damage its usual colour.
std::string PlainStrike(const std::string& damage);
std::string PlainMonsterStrike(const std::string& damage);

// How the log ends when a fight isn't won: the role falls, or the rounds run out and the monster has the last word.
std::string DefeatedBy(std::string_view monster);
inline constexpr auto Bored = "跟你打太无聊啦";
std::string LastWord(std::string_view monster, const std::string& words = Bored);
