#pragma once
#include "equipment/Price.h"

// Inscribing never fails, and each level adds a twentieth to the intensified values.

inline constexpr auto InscriptionCharm = "刻铭符";

// Why the piece can't be inscribed any further, or "".
std::string InscriptionRefusal(const Equipment& piece);
// What the next level takes.
float InscriptionGold(const Equipment& piece);
int InscriptionCharms(const Equipment& piece);
// Pays, raises the level and saves. False when it was refused; the player knows why.
bool Inscribe(Equipment& piece);
