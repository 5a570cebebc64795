#pragma once
#include <string>
#include <string_view>

std::string InColor(std::string_view color, std::string_view text);
std::string Red(std::string_view text);
// The name of a skill as a fight's log shouts it: large, bold and coloured.
std::string Shouted(std::string_view color, std::string_view text);
// As many of a text's first characters as fit into `longest` bytes.
std::string_view Shortened(std::string_view text, std::size_t longest);
// Another player's text, cut to the longest line, without tags and without characters that could make new ones.
std::string Untagged(std::string_view text);
