#pragma once
#include "equipment/Price.h"
#include "equipment/WornPieces.h"

// From 霸王 on a god piece climbs from tier to tier at the city's forge. Its name contains its tier.
struct TierStep {
    const char *from, *to;
    int blessing; // the level that all eight worn pieces must have
    int level;    // of the new piece
};

// The step that the piece can take next; null if it is on no tier, or on the last.
const TierStep* NextTier(const Equipment& piece);
Price TierPrice(const TierStep& step);
// Why the piece can't take its next step, leaving the price aside; "" when it can.
std::string TierRefusal(const Equipment& piece);

// Names the price of the piece's next tier, and asks whether to pay it.
void AskForTier(const Piece& piece);
// Replaces the worn piece with one of the next tier, and saves. If refused, tells the player why and returns false.
bool RaiseTier(const Piece& piece);
