#pragma once
#include "equipment/Price.h"

// Inscribing never fails, and each level adds a twentieth to the intensified values.

inline constexpr auto InscriptionCharm = "刻铭符";

// Why the piece can't be inscribed any further, or "".
std::string InscriptionRefusal(const Equipment& piece);
// What the piece's next level of inscription costs.
float InscriptionGold(const Equipment& piece);
int InscriptionCharms(const Equipment& piece);
// Pays for the next level, raises the piece and saves. If refused, tells the player why and returns false.
bool Inscribe(Equipment& piece);
