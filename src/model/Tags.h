#pragma once
#include <string>
#include <string_view>

std::string InColor(std::string_view color, std::string_view text);
std::string Red(std::string_view text);
// The name of a skill that a fight's log shouts.
std::string Grand(std::string_view color, std::string_view text);
// What another player wrote, without its tags and without the signs that could make new ones.
std::string Untagged(std::string_view text);
