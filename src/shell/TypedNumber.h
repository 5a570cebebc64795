#pragma once
#include <string_view>

// What a player has typed as a number: digits, with one point at most. Anything else counts as 0.
double TypedNumber(std::string_view text);
// What a player has typed as a whole number: "1,500", "200级" and "7.5" count as 0. A number that is too large for an
// int becomes the largest int.
int TypedCount(std::string_view text);
