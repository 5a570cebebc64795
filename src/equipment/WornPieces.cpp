/*
 * Reads and swaps the current player's pieces in the main slots; after a question a caller checks
 * StillWorn, then swaps, then calls UpdateAndSaveWorn.
 */
#include "equipment/WornPieces.h"
#include "equipment/Intensify.h"
#include "model/Player.h"
#include "model/World.h"

bool IsMainPiece(const Equipment& piece) {
    return piece.WornAt() >= 0 && piece.WornAt() < MainSlots;
}

Piece WornIn(int slot) {
    const Piece& piece = Player::current->equipmentlist.at(slot);
    // A piece that lies in the slot but isn't marked `use` counts as nothing worn.
    return piece && piece->use ? piece : nullptr;
}

std::vector<Piece> WornMainPieces() {
    std::vector<Piece> pieces;
    for (int slot = 0; slot < MainSlots; slot++)
        if (Piece piece = WornIn(slot))
            pieces.push_back(std::move(piece));
    return pieces;
}

bool StillWorn(int slot, const Piece& shown) {
    // Compares pointers, so another piece with equal values counts as changed, while an empty slot
    // matches a null `shown`.
    if (WornIn(slot) == shown)
        return true;
    Game().ShowTip("身上的装备已经更换，请重新选择");
    return false;
}

void UpdateAndSaveWorn() {
    Game().UpdateTopUI(true, true);
    Game().SaveGame(false);
}

void ReplaceWorn(const Piece& piece) {
    piece->use = true;
    Player::current->equipmentlist.at(piece->WornAt()) = piece;
    IntensifyFinish(*piece);
}

void ReplaceWornKeepingUpgrades(const Piece& piece) {
    // Copy before ReplaceWorn overwrites the slot; with nothing worn, the new piece keeps its own
    // values.
    if (Piece old = WornIn(piece->WornAt())) {
        piece->SetOrgan(old->Organ());
        piece->intensifyLV = old->intensifyLV;
        piece->inscription = old->inscription;
        piece->suit = old->suit;
        piece->ad = old->ad;
    }
    ReplaceWorn(piece);
}

Piece MakeGodPiece(int slot, int rowLevel, int level) {
    return Equipment::CreatEquipment(slot, rowLevel, "Zorvane", level, true);
}
