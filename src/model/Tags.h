#pragma once
#include <string>
#include <string_view>

std::string InColor(std::string_view color, std::string_view text);
std::string Red(std::string_view text);
// The name of a skill that a fight's log shouts.
std::string Grand(std::string_view color, std::string_view text);
// As many of its first letters as fit into so many bytes.
std::string_view Shortened(std::string_view text, std::size_t longest);
// What another player wrote, no longer than a line may be, without its tags and the signs that could make new ones.
std::string Untagged(std::string_view text);
