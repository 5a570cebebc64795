/*
 * Unpacks JSON from other players' games within a limit on length, and rejects it when its commas
 * show too many values.
 */
#include "server/Foreign.h"
#include "model/SharedLimits.h"
#include "persistence/EncryptionCode.h"

namespace {

// Every entry and member but the first has one before it.
int CountCommas(std::string_view json) {
    int commas = 0;
    bool inText = false;
    for (std::size_t at = 0; at < json.size(); at++) {
        // Skips the escaped character, so that \" doesn't end the text.
        if (json[at] == '\\')
            at++;
        else if (json[at] == '"')
            inText = !inText;
        else if (json[at] == ',' && !inText)
            commas++;
    }
    return commas;
}

}

std::optional<std::string> UnpackForeignJson(std::string_view packed) {
    std::optional<std::string> json = UnpackText(packed, shared_limits::LongestRecord);
    // A flat list has one value more than commas, hence >= and not >.
    if (json && CountCommas(*json) >= shared_limits::MostValues)
        return std::nullopt;
    return json;
}
