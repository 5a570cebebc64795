#pragma once
#include "model/LoadConfig.h"
#include "model/Player.h"

// The role of the game that runs, whichever start of it that is, and its bag.

inline Player& Role() {
    return *Player::current;
}

inline double Count(std::string_view item) {
    return Role().bag.Count(item);
}

inline void Put(std::string_view item, int count) {
    Role().bag.AddItem(*GetItem(item, ByName), true, count, 0);
}
