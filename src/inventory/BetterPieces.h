#pragma once

class Equipment;
class Player;

// Whether an ordinary piece beats the worn one of its main slot. Never true for god pieces and accessories, which are
// the player's own choice.
bool BeatsWorn(const Player& role, const Equipment& piece);
// Whether the role has yet to grow into the piece. Never true for god pieces.
bool IsTooHigh(const Player& role, const Equipment& piece);
