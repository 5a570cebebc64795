#pragma once

class Player;

// Pets are numbered from 1 to 72, the weakest first; 0 is their food.
inline constexpr int PetFood = 0, LastPet = 72, LastStar = 9;

// 1 to 9; the food has one star. 0 for any other number.
int GetStarNo(int pet);
// The number of the last pet with so many stars.
int LastOfStar(int star);
// What one level of the pet is worth.
float GetStarAtt(int pet);

// Works out anew the share by which all pets together raise the role's attack and life.
void UpdatePetAtt(Player& role);
