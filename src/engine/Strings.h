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
// These count in letters of a UTF-8 text, not in bytes.
std::ptrdiff_t CountCharacters(std::string_view text);
std::string FirstCharacter(std::string_view text);
std::string Replace(std::string_view text, std::string_view part, std::string_view instead);
// Makes one line of a text that is pasted into a field. The line break copied along with a line would spoil a password.
std::string OnOneLine(std::string_view text);

// Joins the texts that `write` makes of the things, with `between` between them.
template <class Things, class Write>
std::string Joined(const Things& things, std::string_view between, Write write) {
    std::string text;
    for (const auto& thing : things)
        text.append(text.empty() ? "" : between).append(write(thing));
    return text;
}
