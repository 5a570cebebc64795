#pragma once
#include "equipment/Price.h"
#include "equipment/WornPieces.h"

// Blessing (神佑) raises a worn god piece's `organ`, and never fails. The eight pieces rise together: none gets more
// than five levels ahead.

// The price of raising a piece from that blessing level to the next.
Price BlessingPrice(int organ);

// What the three blessing buttons of a worn piece do. Each names the price and asks. They all raise the same level, but
// for high levels the last two require a higher tier of the piece.
void UpgradeE(const Piece& piece);
void Awaken(const Piece& piece);
void Enchanting(const Piece& piece);

// What BlessAll has done.
struct BlessingPass {
    int raised = 0;
    bool hasUnfitPiece = false; // some piece can't be blessed as it is, whatever the bag holds
    std::string refusal;        // why the first piece that wasn't blessed couldn't be
    std::string resonance;      // what to tell the player when the lowest level has risen
};
// Raises each of the eight worn pieces once, as far as the stones go. Saves, but neither asks nor tells the player
// anything.
BlessingPass BlessAll();

// Whether the role has enough for the one-key blessing to be worth offering.
bool IsQuickOrganOffered();
// Asks for the one-key blessing with the most it can take.
void AskForQuickOrgan();
// The one-key blessing: runs BlessAll, tells the result and offers to repeat it.
void QuickOrgan();
