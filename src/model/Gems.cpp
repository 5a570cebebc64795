/*
 * Converts between gem ids and their kind and level, and fills the role's holes with gems that
 * suit its sect. InlaySectGems gets a set from SectGems, which looks up each kind through FindGem,
 * and places the gems with SetIntoHole.
 */
#include "model/Gems.h"
#include "engine/Numbers.h"
#include "model/BasePlayer.h"
#include "model/LoadConfig.h"
#include <algorithm>

namespace {
// Kind 6 at level 5 is 9000000 + 6000 + 5 = 9006005. Levels must stay below 1000, or they would
// run into the kind.
constexpr int FirstId = 9'000'000, IdsPerKind = 1000;

// The kinds of the gems that suit each sect, four a slot. The last row also serves a role without a sect.
constexpr int SectKinds[][AllHoles] = {
    {6, 18, 18, 23, 6, 8, 8, 24, 6, 8, 18, 6, 6, 8,  8, 4, 7, 3,  25, 16, 7, 2, 5, 13,
     7, 2,  5,  15, 2, 1, 3, 17, 6, 8, 8,  4, 6, 18, 8, 2, 6, 18, 4,  6,  6, 8, 1, 4},
    {19, 23, 23, 24, 19, 23, 23, 24, 19, 23, 23, 24, 19, 23, 23, 24, 15, 3,  3,  2, 13, 3,  3,  2,
     16, 3,  3,  2,  17, 3,  3,  2,  19, 23, 23, 3,  24, 23, 23, 3,  19, 23, 23, 3, 24, 23, 23, 3},
    {20, 20, 24, 23, 20, 20, 23, 24, 20, 20, 23, 24, 20, 20, 24, 23, 3,  3, 25, 2, 3,  2,  3, 25,
     2,  2,  3,  25, 25, 2,  3,  3,  3,  20, 2,  3,  3,  20, 2,  3,  20, 3, 2,  3, 20, 23, 2, 3},
    {21, 21, 23, 24, 21, 21, 23, 24, 21, 21, 23, 24, 2, 2, 3, 21, 2, 2, 3,  14, 2, 2, 3, 17,
     2,  2,  3,  13, 2,  2,  3,  15, 2,  2,  3,  21, 2, 2, 3, 21, 2, 3, 24, 21, 2, 2, 3, 21},
    {6, 12, 12, 23, 12, 12, 23, 6, 12, 12, 22, 23, 22, 2,  24, 3,  2,  2, 7,  14, 13, 16, 5, 7,
     5, 5,  15, 3,  25, 2,  25, 7, 24, 3,  4,  2,  12, 12, 24, 23, 24, 6, 24, 4,  12, 23, 6, 4},
    {10, 20, 20, 24, 11, 21, 18, 24, 8,  18, 18, 23, 9,  19, 19, 24, 15, 2,  3, 3, 14, 2,  3, 5,
     13, 2,  3,  2,  16, 2,  3,  2,  17, 2,  2,  3,  12, 22, 22, 24, 21, 20, 3, 2, 22, 19, 3, 2},
};
}

const Item* FindGem(int kind, int level) {
    return LoadConfig::instance->FindItemById(numbers::Text(FirstId + kind * IdsPerKind + level));
}

int GemKind(const Item& gem) {
    // Integer division drops the level: 6005 / 1000 is 6.
    return (numbers::ParseInt(gem.Id()) - FirstId) / IdsPerKind;
}

int GemLevel(const Item& gem) {
    return numbers::ParseInt(gem.Id()) % IdsPerKind;
}

void SetIntoHole(Item& hole, const Item& gem) {
    hole = gem;
    // The copy brings along the source's count, but a hole holds one gem. SetCount also renews the
    // count's digest.
    hole.SetCount(1);
    hole.use = true;
}

GemSet SectGems(Art sect, int level) {
    // Sects beyond the table, and negative values, which turn huge as unsigned, end up in the last
    // row.
    auto row = std::min(static_cast<std::size_t>(sect), std::size(SectKinds) - 1);
    GemSet gems;
    std::ranges::transform(SectKinds[row], gems.begin(), [level](int kind) { return FindGem(kind, level); });
    return gems;
}

void InlaySectGems(BasePlayer& role, int level) {
    GemSet gems = SectGems(role.art, level);
    // Hole 13 is slot 3, position 1. A hole keeps its content when the catalogue has no gem for
    // it.
    for (int hole = 0; hole < AllHoles; hole++)
        if (gems[hole])
            SetIntoHole(role.HoleList(hole / HolesPerSlot)[hole % HolesPerSlot], *gems[hole]);
}
