#pragma once

class Kennel1;
class MMOrpg;

// A level needs five more copies of the pet, which are only counted, and ten food, which is spent.
inline constexpr int FullPetLevel = 100, CopiesPerLevel = 5, FoodPerLevel = 10;

// The copies of the pet beyond those that its level has needed.
int SpareCopies(const Kennel1& kennel, int pet);
bool CanRaisePet(const Kennel1& kennel, int pet);
bool RaisePet(Kennel1& kennel, int pet);

// The stock of food that a quick raise asks for, and that the facts about the role show. For a role that has drawn very
// often it is what refining can still spend, though levels always take `gl`.
int FoodStock(const MMOrpg& pets);

struct QuickRaise {
    int levels = 0;
    bool lowOnFood = false; // it stopped to leave the role a stock of food
};
QuickRaise RaiseQuickly(MMOrpg& pets, int pet);
// Raises each pet as far as copies and food go, the weakest first. Returns how many levels that made.
int RaiseAllPets(Kennel1& kennel);

int TotalPetLevels(const Kennel1& kennel);
