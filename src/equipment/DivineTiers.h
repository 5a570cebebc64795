#pragma once
#include "equipment/Price.h"
#include "equipment/WornPieces.h"

// From 霸王 on a god piece climbs from tier to tier at the city's forge. Its name says where it stands.
struct TierStep {
    const char *from, *to;
    int blessing; // that all eight pieces must have
    int level;    // of the new piece
};

// None for a piece that is on no tier, or on the last.
const TierStep* NextTier(const Equipment& piece);
Price TierPrice(const TierStep& step);
// What the other pieces still lack for this one's next step; "" when it may be taken.
std::string TierRefusal(const Equipment& piece);

// Names the price and asks.
void AskForTier(const Piece& piece);
// Wears the next tier's piece in its place, and saves. False when it was refused; the player knows why.
bool RaiseTier(const Piece& piece);
