#pragma once
#include "engine/Record.h"
#include <optional>

// Whether a request or an answer may be parsed. None needs many values, and each takes far more memory than the one or
// two characters that it is sent as. Values inside its texts count too, since some of these are parsed as JSON later.
bool HasFewValues(std::string_view message);

// The JSON that another player's game has packed. None when it isn't packed, or is longer or has more values than
// "model/SharedLimits.h" allows: a few bytes can unpack to millions of entries.
std::optional<std::string> UnpackUntrustedJson(std::string_view packed);

// Like Unpack, but for what another player's game may have written: a shared record, texts packed in it, his role.
template <class T>
std::optional<T> UnpackUntrusted(std::string_view packed) {
    std::optional<std::string> json = UnpackUntrustedJson(packed);
    if (T value; json && FromJson(*json, value))
        return value;
    return std::nullopt;
}
