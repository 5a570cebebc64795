/*
 * Adds up level times star worth over all pets, scales the sum by the commander's stars and by
 * GetPetHelp, and leaves the result in `petinfo.att`, which the attribute pass reads.
 */
#include "model/PetBonus.h"
#include "model/Player.h"

namespace {
constexpr float LevelWorth[LastStar] = {0.001F, 0.0025F, 0.004F, 0.006F, 0.008F, 0.01F, 0.0125F, 0.015F, 0.018F};
constexpr float SharePerStar = 0.01F; // for each star of the commander

float GetPetAtt(const Kennel1& kennel, int pet) {
    return GetStarAtt(pet) * static_cast<float>(kennel.Level(pet));
}
}

// Twelve pets have one star, and each further star has one pet fewer.
int LastOfStar(int star) {
    // Star 2 ends at 2 * 23 / 2 = 23, and star 9 at 72.
    return star * (25 - star) / 2;
}

int GetStarNo(int pet) {
    if (pet < PetFood || pet > LastPet)
        return 0;
    int star = 1;
    while (pet > LastOfStar(star))
        star++;
    return star;
}

float GetStarAtt(int pet) {
    return pet > PetFood && pet <= LastPet ? LevelWorth[GetStarNo(pet) - 1] : 0;
}

void UpdatePetAtt(Player& role) {
    const Kennel1& kennel = role.mo->kenl;
    float sum = 0;
    for (int pet = 1; pet <= LastPet; pet++)
        sum += GetPetAtt(kennel, pet);
    // A `curP` of 0 still counts as one star.
    role.mo->petinfo.att = sum * (static_cast<float>(GetStarNo(kennel.curP)) * SharePerStar) * role.GetPetHelp();
}
