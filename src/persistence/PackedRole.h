#pragma once
#include "persistence/EncryptionCode.h"
#include <array>

// Packs the role's JSON for one save after another. The partner's pieces, which have no limit, can be most of it and
// change seldom, so their text is compressed again only when it has changed.
class PackedRole {
public:
    std::string Pack(std::string_view json);

private:
    std::string pieces;
    std::array<EncryptionCode::Stretch, 3> stretches; // before the pieces, the pieces, and after them
};
