#include "server/Untrusted.h"
#include "model/SharedLimits.h"
#include "persistence/EncryptionCode.h"
#include <algorithm>

namespace {

// Whether a text has more values than a record may. Every entry and member but the first has a comma before it, and
// every list and record a bracket.
bool HasTooManyValues(std::string_view json) {
    int commas = 0, brackets = 0;
    bool inText = false;
    for (std::size_t at = 0; at < json.size(); at++) {
        if (json[at] == '\\')
            at++;
        else if (json[at] == '"')
            inText = !inText;
        else if (inText)
            continue;
        else if (json[at] == ',')
            commas++;
        else if (json[at] == '[' || json[at] == '{')
            brackets++;
    }
    return std::max(commas, brackets) > shared_limits::MostValues;
}

}

bool HasFewValues(std::string_view message) {
    constexpr std::ptrdiff_t Most = 100'000; // a ranking has 800, and each name in it up to 64 commas
    return std::ranges::count_if(message, [](char c) { return c == ',' || c == '[' || c == '{'; }) <= Most;
}

std::optional<std::string> UnpackUntrustedJson(std::string_view packed) {
    std::optional<std::string> json = UnpackText(packed, shared_limits::LongestRecord);
    if (json && HasTooManyValues(*json))
        return std::nullopt;
    return json;
}
