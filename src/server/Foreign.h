#pragma once
#include "engine/Record.h"
#include <optional>

// The JSON that another player's game has packed. None when it isn't packed, or is longer or has more values than
// "model/SharedLimits.h" allows: a few bytes can unpack to millions of entries.
std::optional<std::string> UnpackForeignJson(std::string_view packed);

// Unpack, for a shared record, what is packed inside one, and another player's role.
template <class T>
std::optional<T> UnpackForeign(std::string_view packed) {
    std::optional<std::string> json = UnpackForeignJson(packed);
    if (T value; json && FromJson(*json, value))
        return value;
    return std::nullopt;
}
