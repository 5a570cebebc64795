#pragma once
#include "model/Equipment.h"
#include <memory>
#include <vector>

using Piece = std::shared_ptr<Equipment>;

bool IsMainPiece(const Equipment& piece);
// The piece that the role wears in that slot, or null.
Piece WornIn(int slot);
std::vector<Piece> WornMainPieces();

// Whether the slot still holds what the player was shown, which may be nothing; if not, tells the player. Check this
// after a question, which may have been open for a long time.
bool StillWorn(int slot, const Piece& shown);

// Call this when what is worn has changed: it updates the role's values, and saves.
void UpdateAndSaveWorn();
// Wears a piece in place of the slot's own, which is gone afterwards. The gems stay: they belong to the slot.
void ReplaceWorn(const Piece& piece);
// Wears a piece in place of the slot's own, and passes on to it all that was done to the old one.
void ReplaceWornKeepingUpgrades(const Piece& piece);

// The best piece that a row of the equipment table gives, with that level.
Piece MakeGodPiece(int slot, int rowLevel, int level);
