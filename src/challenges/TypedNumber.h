#pragma once
#include <string_view>

// What a player has typed as a number: digits, with one point at most. Anything else counts as 0.
double TypedNumber(std::string_view text);
