#pragma once

class Equipment;
class Player;

// Of an ordinary piece for one of the eight main slots; divine pieces and accessories are the player's own choice.
bool BeatsWorn(const Player& role, const Equipment& piece);
// An ordinary piece that the role has yet to grow into.
bool IsTooHigh(const Player& role, const Equipment& piece);
