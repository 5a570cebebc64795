#pragma once
#include "equipment/Price.h"
#include "equipment/WornPieces.h"

// A worn piece joins a suit of one kind and climbs its three grades. What suits give is the role's matter
// (BasePlayer::CountSuits). Each change counts at once and is saved; what answers false has changed nothing, and the
// player knows why.

enum class SuitKind { Attack, Defence }; // as a piece's `ad` holds it

std::string NameOf(SuitKind kind);
// "[Lv150攻击套装]2级"; "" for a piece in no suit.
std::string SuitLabel(const Equipment& piece);
// Why the piece has no next grade of either kind, or "".
std::string SuitBar(const Equipment& piece);
// What its next grade takes, and what taking it apart gives back.
Price SuitPrice(const Equipment& piece);
Price SuitRefund(const Equipment& piece);

bool MayRaiseSuit(const Equipment& piece, SuitKind kind);
bool RaiseSuit(Equipment& piece, SuitKind kind);
bool DecomposeSuit(Equipment& piece);
// Attack becomes defence and defence attack, in all that is worn, for nothing.
void TransferSuits();
