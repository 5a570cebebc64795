#pragma once
#include "equipment/WornPieces.h"
#include <optional>

// Reforging makes a worn piece anew with the same stars and other affixes. All else that was done to it is lost.

inline constexpr auto ReforgeStone = "重铸石";
inline constexpr int MostReforgeTries = 501;

using Affix = float BaseItem::*;

struct ReforgeOrder {
    int tries = 1; // a stone each
    // It stops at the first piece that has all of these, as far as its slot can have them.
    std::optional<std::vector<Affix>> wanted = {};
};

// Why this piece isn't offered, or "".
std::string ReforgeBar(const Equipment& piece);
// With a warning when there is something to lose.
std::string ReforgeQuestion(const Equipment& piece, int tries);
// Wears the last piece made, and saves. None when it was refused; the player knows why.
Piece Reforge(const Piece& old, const ReforgeOrder& order);
