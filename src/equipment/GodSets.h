#pragma once
#include "equipment/Price.h"
#include "equipment/WornPieces.h"

// The first four sets of god pieces are bought in the workshop, each when the whole one before it is worn. The tiers
// after them are made at the city's forge: see DivineTiers.h.
struct GodSet {
    int level;    // of its pieces
    int rowLevel; // in the equipment table
    int stones;   // 玄星石 per piece

    Piece Make(int slot) const { return MakeGodPiece(slot, rowLevel, level); }
};

// The set that the role is to buy now.
const GodSet& NextGodSet();
// Whether the role may buy pieces of the set; if not, tells the player why.
bool MayBuyGodSet(const GodSet& set);
// Whether the piece is of the last set, or better.
bool OutgrewWorkshop(const Equipment& piece);
// Why the pieces that the role has rule this one out, or "".
std::string GodPieceRefusal(const Equipment& offered);

// Whether a piece bought for that slot goes into the bag, because an ordinary piece is worn there. Otherwise it is worn
// at once, if need be in place of a god piece.
bool GoesIntoBag(int slot);
// Buys the set's piece for a slot, and saves. If refused, tells the player why and returns false.
bool BuyGodPiece(const GodSet& set, int slot);

// Takes the god pieces out of the bag and gives back the stones that they have cost, for a fee. Saves. Locked pieces
// stay, and so do those that OutgrewWorkshop.
void RecycleGodPieces();
// Asks whether to recycle the god pieces of the bag.
void FixMan();
