#pragma once
#include "equipment/Price.h"
#include "equipment/WornPieces.h"

// The first four sets of god pieces are bought in the workshop, each when the whole one before it is worn. The tiers
// after them are the city's: see DivineTiers.h.
struct GodSet {
    int level;    // of its pieces
    int rowLevel; // in the equipment table
    int stones;   // 玄星石 a piece

    Piece Make(int slot) const { return MakeGodPiece(slot, rowLevel, level); }
};

// The set that the role is to buy now, and whether it may; the player is told why not.
const GodSet& NextGodSet();
bool MayBuyGodSet(const GodSet& set);
// It is of the last set, or beyond it.
bool OutgrewWorkshop(const Equipment& piece);
// Why the role can't have this piece beside what it has, or "".
std::string GodPieceRefusal(const Equipment& offered);

// A bought piece succeeds a god piece and fills an empty slot. An ordinary piece stays on, and passes nothing on.
bool GoesIntoBag(int slot);
// Buys the set's piece for a slot, and saves. False when it was refused; the player knows why.
bool BuyGodPiece(const GodSet& set, int slot);

// Gives back the stones that the god pieces of the bag have cost, for a fee, and saves.
void RecycleGodPieces();
// Asks first.
void FixMan();
