#pragma once
#include <string>
#include <string_view>

// The lines that fights of all kinds write into their logs. Skills and damage come with their colours.

std::string RoundMark(int round); // "[3]"

std::string RoleStrikes(const std::string& skill, const std::string& damage);
std::string MonsterStrikes(const std::string& skill, const std::string& damage);
// The same without skills, in the usual colours.
std::string PlainStrike(const std::string& damage);
std::string PlainAnswer(const std::string& damage);

// How a fight ends that isn't won: the role falls, or the rounds run out and the monster has the last word.
std::string DefeatedBy(std::string_view monster);
inline constexpr auto Bored = "跟你打太无聊啦";
std::string LastWord(std::string_view monster, const std::string& words = Bored);
