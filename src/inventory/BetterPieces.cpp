/*
 * Judges a piece for a role by its power without gems, raised by its organ bonus, and by its
 * level.
 */
#include "inventory/BetterPieces.h"
#include "model/Player.h"
#include "model/PowerWithoutGems.h"

namespace {
float BlessedPower(const Equipment& piece) {
    return PowerWithoutGems(piece) * (1 + piece.GetOrgan());
}
}

bool BeatsWorn(const Player& role, const Equipment& piece) {
    int place = piece.WornAt();
    if (piece.IsGod() || place < Equipment::Ring || place >= Equipment::Fashion)
        return false;
    const auto& worn = role.equipmentlist[place];
    // An empty slot counts as 0, and a tie doesn't beat the worn piece.
    return BlessedPower(piece) > (worn ? BlessedPower(*worn) : 0);
}

bool IsTooHigh(const Player& role, const Equipment& piece) {
    // With articlemaxlv 5, a level 50 piece fits from level 45.
    return !piece.IsGod() && role.level < piece.level - static_cast<float>(role.articlemaxlv);
}
