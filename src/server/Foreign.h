#pragma once
#include "engine/Record.h"
#include <optional>

// Whether a request or an answer is worth reading: none needs many values, and each takes far more memory than the sign
// or two that it is sent as. Those in its texts count too, since some of them are read as JSON in their turn.
bool HasFewValues(std::string_view message);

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
