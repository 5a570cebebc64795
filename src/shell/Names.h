#pragma once
#include <string>
#include <string_view>

enum class NameFault { None, Length, Sign, Word };

// What is wrong with the name of a role or its partner. Names travel in shared records and in rich text, so some
// characters are forbidden in them. `bannedWords` are joined by '+'.
NameFault FaultOf(std::string_view name, std::string_view bannedWords);
// Why a name is refused, in words for the player; "" when it isn't.
std::string NameRefusal(std::string_view name);
inline constexpr auto SameName = "新昵称和现在的一样，不用改";
