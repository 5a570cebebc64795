#pragma once
#include "equipment/WornPieces.h"

inline constexpr int ClothGrades = 5;
inline constexpr int LevelsABand = 10;

// What is to be made. Cloth of a grade gives so many stars at least.
struct CraftOrder {
    int slot;
    int level; // the band: 10, 20 …
    int cloth; // 1 to 5
};

std::string ClothName(int grade);
// The highest band that the role may craft; 0 when there is none.
int HighestCraftLevel();
// The best that such an order can bring; nobody owns it.
Piece BestOf(const CraftOrder& order);
// The bag takes no more pieces without clearing itself. The player has been told when it is so.
bool RefusesFullBag();
// Pays a cloth and puts the piece into the bag; none when cloth or room ran out, and the player knows which. It doesn't
// save: it is called in batches.
Piece Craft(const CraftOrder& order);

// Offers 玄星石 for the whole stack of a cloth.
void CallMat(int grade);
