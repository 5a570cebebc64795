#pragma once
#include "equipment/Price.h"
#include "equipment/WornPieces.h"

// A worn piece joins a suit of one kind and climbs its three grades. The role works out what suits give
// (BasePlayer::SumSuitBonuses). Each change counts at once and is saved; if a function returns false, nothing has
// changed and the player knows why.

enum class SuitKind { Attack, Defence }; // as a piece's `ad` holds it

std::string NameOf(SuitKind kind);
// The suit of a piece, such as "[Lv150攻击套装]2级", or "" if it is in none.
std::string SuitLabel(const Equipment& piece);
// Why the piece has no next grade of either kind, or "".
std::string SuitRefusal(const Equipment& piece);
// What a piece's next grade costs, and what taking its suit apart gives back.
Price SuitPrice(const Equipment& piece);
Price SuitRefund(const Equipment& piece);

bool MayRaiseSuit(const Equipment& piece, SuitKind kind);
bool RaiseSuit(Equipment& piece, SuitKind kind);
bool DecomposeSuit(Equipment& piece);
// Turns attack suits into defence suits and the other way round, on all worn pieces, free of charge.
void TransferSuits();
