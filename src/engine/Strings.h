#pragma once
#include <cstddef>
#include <string>
#include <string_view>
#include <vector>

bool Contains(std::string_view text, std::string_view part);
// The pieces between the separators, empty ones too; the whole text when there is none.
std::vector<std::string_view> Split(std::string_view text, std::string_view separator);
std::vector<std::string_view> Words(std::string_view text); // between white space
std::string_view Trim(std::string_view text);               // without the white space around it
// Letters, not bytes; the text is UTF-8.
std::ptrdiff_t CountCharacters(std::string_view text);
std::string FirstCharacter(std::string_view text);
std::string Replace(std::string_view text, std::string_view part, std::string_view instead);
// As a field with one line takes a pasted text. The end that a copied line brings along would spoil a password.
std::string OnOneLine(std::string_view text);

// What `write` makes of each thing, one after the other.
template <class Things, class Write>
std::string Joined(const Things& things, std::string_view between, Write write) {
    std::string text;
    for (const auto& thing : things)
        text.append(text.empty() ? "" : between).append(write(thing));
    return text;
}
