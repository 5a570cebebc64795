#pragma once
#include "equipment/Price.h"
#include "equipment/WornPieces.h"

// Blessing (神佑) raises a worn god piece's `organ`, and never fails. The eight pieces rise together: none gets more
// than five levels ahead.

// What the step from that blessing level takes.
Price BlessingPrice(int organ);

// The three buttons of a worn piece. Each names the price and asks; they raise the same level, and differ only in the
// tier that a piece must have reached for the high ones.
void UpgradeE(const Piece& piece);
void Awaken(const Piece& piece);
void Enchanting(const Piece& piece);

// What a pass over the worn pieces has done.
struct BlessingPass {
    int raised = 0;
    bool barred = false;   // a piece can't be blessed, whatever the bag holds
    std::string refusal;   // why the first piece that stayed behind did
    std::string resonance; // the news, when the lowest level has risen
};
// One step for each of the eight, as far as the stones go. It saves, and asks and tells nothing.
BlessingPass BlessAll();

// Whether the role has enough for the one-key blessing to be worth offering.
bool QuickOrganOffered();
// The one-key blessing: a pass, its result, and the offer of another.
void QuickOrgan();
