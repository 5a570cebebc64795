#pragma once
#include <string_view>

// What a player has typed as a number: digits, with one point at most. Anything else counts as 0.
double TypedNumber(std::string_view text);
// The same where only a whole number will do: "1,500", "200级" and "7.5" count as 0. What is too large for an int is
// the largest.
int TypedCount(std::string_view text);
