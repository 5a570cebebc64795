#pragma once

class Kennel1;
class MMOrpg;

// A level needs five more copies of the pet, which are only counted, and ten food, which is spent.
inline constexpr int FullPetLevel = 100, CopiesALevel = 5, FoodALevel = 10;

// The copies that no level has asked for yet.
int SpareCopies(const Kennel1& kennel, int pet);
bool CanRaisePet(const Kennel1& kennel, int pet);
bool RaisePet(Kennel1& kennel, int pet);

// The stock as the role is told it: for who has drawn very often, with the spare copies of full pets.
int FoodStock(const MMOrpg& pets);

struct QuickRaise {
    int levels = 0;
    bool starved = false; // it stopped to leave the role a stock of food
};
QuickRaise RaiseQuickly(MMOrpg& pets, int pet);
// Each as far as copies and food go, the weakest first. Returns the levels made.
int RaiseAllPets(Kennel1& kennel);

int TotalPetLevels(const Kennel1& kennel);
