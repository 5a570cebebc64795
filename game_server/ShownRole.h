#pragma once
#include <optional>
#include <string>
#include <string_view>

// A role's JSON as other players get it: without its account and address, and without any text that is longer than a
// line, such as the partner's packed bags. None when it isn't a JSON object, or is still far larger than any role.
//
// Anybody may ask for any role again and again, so this is one pass over the text that builds nothing.
std::optional<std::string> ShownRole(std::string_view json);
