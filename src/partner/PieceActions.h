#pragma once
#include "partner/Partner.h"

// What is done with pieces once they are there. Those that return something say whether it was done. A piece
// that leaves the bag is taken by value: the caller's may be the bag's own entry.
namespace partner {

// A piece that fell from a monster.
struct Find {
    Piece piece;
    int salvage = 0; // K coins, when it was salvaged at once; whoever found it pays them
};
// Makes it, and puts it into the bag unless the player has its quality salvaged.
Find FindPiece(Partner& p, const Monster2& monster, const std::string& made);

bool BeatsWorn(const PlayerCopy& pc, const Equipment2& piece);
bool MayWear(const PlayerCopy& pc, const Equipment2& piece);
bool UseEquipment(Partner& p, Piece piece);
bool SellEquipment(Partner& p, Piece piece);
// Sells every piece of that quality that isn't locked.
void Clear(Partner& p, int quality);
std::ptrdiff_t CountToClear(const Partner& p, int quality);
void SetClearEquipment(Partner& p, int quality, bool automatic);

// Makes a piece of the best quality, ahead of the partner's level, out of one in the bag.
bool Reforge(Partner& p, Piece piece);

int StarCost(const Equipment2& piece);
// Whatever it costs.
std::string StarRefusal(const Partner& p, const Piece& piece);
bool UpStar(Partner& p, const Piece& piece);

}
