#pragma once
#include "model/Equipment.h"
#include <memory>
#include <vector>

using Piece = std::shared_ptr<Equipment>;

bool IsMainPiece(const Equipment& piece);
// What the role wears there, or none.
Piece WornIn(int slot);
std::vector<Piece> WornMainPieces();

// A question may stay open for long. False, after a tip, when the slot no longer holds what the player was shown; that
// may be nothing.
bool StillWorn(int slot, const Piece& shown);

// What is worn has changed: the role's values follow, and the game is saved.
void WornChanged();
// Wears a piece in place of the slot's own, which is gone afterwards. The gems stay: they belong to the slot.
void ReplaceWorn(const Piece& piece);
// The same, and the new one takes over all that was done to the old one.
void SucceedWorn(const Piece& piece);

// The best that a row of the equipment table gives, with that level.
Piece MakeGodPiece(int slot, int rowLevel, int level);
