#include "inventory/BetterPieces.h"
#include "model/OwnPower.h"
#include "model/Player.h"

bool BeatsWorn(const Player& role, const Equipment& piece) {
    int place = piece.WornAt();
    if (piece.IsGod() || place < Equipment::Ring || place >= Equipment::Fashion)
        return false;
    const auto& worn = role.equipmentlist[place];
    return OwnPower(piece) > (worn ? OwnPower(*worn) : 0);
}

bool IsTooHigh(const Player& role, const Equipment& piece) {
    return !piece.IsGod() && role.level < piece.level - static_cast<float>(role.articlemaxlv);
}
