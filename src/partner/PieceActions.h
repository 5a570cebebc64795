#pragma once
#include "partner/Partner.h"

// Finding, wearing, selling and improving pieces. Actions that return a bool say whether they were done. A piece that
// leaves the bag is taken by value: the caller's may be the bag's own entry.
namespace partner {

// A piece that fell from a monster.
struct DroppedPiece {
    Piece piece;
    int salvage = 0; // K coins, when it was salvaged at once; the caller pays them out
};
// Makes a piece and puts it into the bag, unless the player has its quality salvaged. `made` says where it comes from.
DroppedPiece LootPiece(Partner& p, const Monster2& monster, const std::string& made);

bool BeatsWorn(const PlayerCopy& pc, const Equipment2& piece);
bool MayWear(const PlayerCopy& pc, const Equipment2& piece);
bool UseEquipment(Partner& p, Piece piece);
bool SellEquipment(Partner& p, Piece piece);
// Sells every unlocked piece of that quality in the bag.
void Clear(Partner& p, int quality);
std::ptrdiff_t CountToClear(const Partner& p, int quality);
// Chooses whether pieces of that quality are salvaged as soon as they drop.
void SetClearEquipment(Partner& p, int quality, bool automatic);

// Turns a piece in the bag into one of the best quality. From level 200 on, its level is ahead of the partner's.
bool Reforge(Partner& p, Piece piece);

// The price of the piece's next star, in star stones.
int StarCost(const Equipment2& piece);
// Why the piece can't get another star, leaving the price aside; "" when it can.
std::string StarRefusal(const Partner& p, const Piece& piece);
bool UpStar(Partner& p, const Piece& piece);

}
