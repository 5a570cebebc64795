#include "inventory/BetterPieces.h"
#include "model/OwnPower.h"
#include "model/Player.h"
#include <algorithm>

namespace {
float BlessedPower(const Equipment& piece) {
    return OwnPower(piece) * (1 + piece.GetOrgan());
}

bool WearsGodSet(const Player& role) {
    return std::all_of(role.equipmentlist.begin(), role.equipmentlist.begin() + Equipment::Fashion,
                       [](const auto& worn) { return worn && worn->IsGod(); });
}
}

bool BeatsWorn(const Player& role, const Equipment& piece) {
    int place = piece.WornAt();
    if (piece.IsGod() || place < Equipment::Ring || place >= Equipment::Fashion || WearsGodSet(role))
        return false;
    const auto& worn = role.equipmentlist[place];
    return BlessedPower(piece) > (worn ? BlessedPower(*worn) : 0);
}

bool IsTooHigh(const Player& role, const Equipment& piece) {
    return !piece.IsGod() && role.level < piece.level - static_cast<float>(role.articlemaxlv);
}
