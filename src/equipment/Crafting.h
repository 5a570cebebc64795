#pragma once
#include "equipment/WornPieces.h"

inline constexpr int ClothGrades = 5;
inline constexpr int LevelsPerBand = 10;

// What is to be made. The grade of the cloth is also the least number of stars.
struct CraftOrder {
    int slot;
    int level; // the band: 10, 20 …
    int cloth; // 1 to 5
};

std::string ClothName(int grade);
// The highest band that the role may craft; 0 when there is none.
int HighestCraftLevel();
// The best piece that the order can bring, but with values 5% higher; only to be looked at.
Piece BestOf(const CraftOrder& order);
// Whether the bag would have to clear itself before it takes another piece. If so, tells the player.
bool RefusesFullBag();
// Pays a cloth and puts the new piece into the bag. If cloth or room ran out, tells the player and returns null.
// Doesn't save, since it is called in batches.
Piece Craft(const CraftOrder& order);

// Offers 玄星石 for the whole stack of a cloth.
void CallMat(int grade);
