#pragma once
#include <cstddef>
#include <string>
#include <string_view>
#include <vector>

// The pieces between the separators, empty ones too; the whole text when there is none.
std::vector<std::string_view> Split(std::string_view text, std::string_view separator);
std::vector<std::string_view> Words(std::string_view text); // between white space
std::string_view Trim(std::string_view text); // without the white space around it
// Letters, not bytes; the text is UTF-8.
std::ptrdiff_t CountCharacters(std::string_view text);
std::string Replace(std::string_view text, std::string_view part, std::string_view instead);
