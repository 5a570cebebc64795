#pragma once

class Player;

// Pets are numbered from 1 to 72, the weakest first; 0 is their food.
inline constexpr int PetFood = 0, LastPet = 72, LastStar = 9;

// The number of a pet's stars, 1 to 9; 1 for the food, and 0 for any other number.
int GetStarNo(int pet);
// The number of the last pet with that many stars.
int LastOfStar(int star);
// The share that one level of a pet adds, before the commander's factor.
float GetStarAtt(int pet);

// Recalculates the share by which all pets together raise the role's attack and life.
void UpdatePetAtt(Player& role);
