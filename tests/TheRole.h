#pragma once
#include "model/LoadConfig.h"
#include "model/Player.h"

// The role of the running game, and its bag. Each restart of the game makes a new role, so don't keep the reference.

inline Player& Role() {
    return *Player::current;
}

inline double Count(std::string_view item) {
    return Role().bag.Count(item);
}

inline void Put(std::string_view item, int count) {
    Role().bag.AddItem(*GetItem(item, ByName), true, count, 0);
}
