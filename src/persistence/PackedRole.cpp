/*
 * Cuts the role's JSON around the value of `equipmentLoad` into three stretches, and compresses
 * the middle one only when it differs from `pieces`.
 */
#include "persistence/PackedRole.h"
#include <algorithm>

std::string PackedRole::Pack(std::string_view json) {
    constexpr std::string_view Key = R"("equipmentLoad":")";
    // Without the key both ends become the size, so the first stretch holds everything.
    std::size_t begin = std::min(json.find(Key), json.size());
    std::size_t end = std::min(json.find('"', begin + Key.size()), json.size());
    stretches[0] = EncryptionCode::CompressStretch(json.substr(0, begin));
    if (std::string_view present = json.substr(begin, end - begin); present != pieces) {
        pieces = present;
        stretches[1] = EncryptionCode::CompressStretch(pieces);
    }
    stretches[2] = EncryptionCode::CompressStretch(json.substr(end));
    return EncryptionCode::Join(stretches);
}
