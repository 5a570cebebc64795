/*
 * Decides whether a pet can rise, and raises one or all. Both bulk raises go through RaisePet,
 * which checks level, copies and food before each step, so their loops end when one of these gives
 * out.
 */
#include "pets/PetLevels.h"
#include "model/MMOrpg.h"
#include "model/PetBonus.h"
#include <numeric>

namespace {
constexpr int QuickStock = 1000;
constexpr int FirstRefinersDraw = 27'000;
}

int SpareCopies(const Kennel1& kennel, int pet) {
    // With 12 copies at level 2, 10 are accounted for and 2 are spare, too few for level 3.
    return kennel.Copies(pet) - CopiesPerLevel * kennel.Level(pet);
}

bool CanRaisePet(const Kennel1& kennel, int pet) {
    return kennel.Level(pet) < FullPetLevel && SpareCopies(kennel, pet) >= CopiesPerLevel && kennel.gl >= FoodPerLevel;
}

bool RaisePet(Kennel1& kennel, int pet) {
    if (!CanRaisePet(kennel, pet))
        return false;
    kennel.Level(pet)++;
    kennel.gl -= FoodPerLevel;
    return true;
}

int FoodStock(const MMOrpg& pets) {
    return pets.petinfo.kennel < FirstRefinersDraw ? pets.kenl.gl : pets.kenl.sgl;
}

QuickRaise RaiseQuickly(MMOrpg& pets, int pet) {
    int levels = 0;
    while (FoodStock(pets) >= QuickStock)
        if (!RaisePet(pets.kenl, pet) || ++levels == FullPetLevel)
            return {levels, false};
    return {levels, true};
}

int RaiseAllPets(Kennel1& kennel) {
    int levels = 0;
    for (int pet = 1; pet <= LastPet; pet++)
        while (RaisePet(kennel, pet))
            levels++;
    return levels;
}

int TotalPetLevels(const Kennel1& kennel) {
    return std::accumulate(kennel.pl.begin(), kennel.pl.end(), 0);
}
