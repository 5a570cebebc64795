/*
 * Sells pet draws for spirit stones and books the results. The star of a draw follows from the
 * role's running draw number, and chance only picks the pet within that star. Summon takes the
 * payment first, then updates the counters, and enters each draw twice: in the role's own kennel
 * and in a tally for the caller.
 */
#include "pets/Summoning.h"
#include "engine/Numbers.h"
#include "engine/Random.h"
#include "model/PetBonus.h"
#include "model/Player.h"
#include "model/Trade.h"
#include "model/World.h"

namespace {
// By star: each draw whose number is a multiple of `every` brings it, once the role has drawn `from` times and unless
// it brings a higher star.
struct Rung {
    int every, from;
};
constexpr Rung Ladder[LastStar] = {{10, 0},       {30, 1000},     {90, 5000},      {270, 10'000},  {435, 30'000},
                                   {700, 60'000}, {1127, 90'000}, {1814, 120'000}, {2921, 150'000}};

constexpr std::pair<int, int PetInfo::*> SummonsOf[] = {
    {10, &PetInfo::a1}, {100, &PetInfo::a2}, {1000, &PetInfo::a3}, {10'000, &PetInfo::a4}};

int Draw(int number) {
    int star = StarOfDraw(number);
    // Pets are numbered star by star, so a star's range begins right after the last pet of the
    // star below.
    return star == 0 ? PetFood : Random::Whole(LastOfStar(star - 1) + 1, LastOfStar(star));
}

void Receive(Kennel1& kennel, int pet) {
    numbers::AddSaturating(pet == PetFood ? kennel.gl : kennel.Copies(pet));
}
}

int StarOfDraw(int number) {
    // Searches from the highest star down. Number 5040 is a multiple of 90, 30 and 10 and brings
    // star 3; 990 is too, but is too early for stars 3 and 2, so it brings star 1.
    int star = LastStar;
    while (star > 0 && (number % Ladder[star - 1].every != 0 || number < Ladder[star - 1].from - 1))
        star--;
    return star;
}

std::optional<Kennel1> Summon(Player& role, int count) {
    Trade price;
    price.Take(Currency::SpiritStones, count);
    if (!price.CanPay() || !price.Settle(0)) {
        Game().ShowTip("灵石不足，无法召唤宠物");
        return std::nullopt;
    }
    PetInfo& counters = role.mo->petinfo;
    // Only batches of exactly these sizes have a counter of their own; `kc` rises once for every
    // paid call.
    for (auto [size, summons] : SummonsOf)
        if (size == count)
            numbers::AddSaturating(counters.*summons);
    numbers::AddSaturating(counters.kc);

    Kennel1 tally;
    for (int i = 0; i < count; i++) {
        // The number is read before it is raised: ten draws starting at 990 use 990 to 999.
        int pet = Draw(counters.kennel);
        numbers::AddSaturating(counters.kennel);
        Receive(role.mo->kenl, pet);
        Receive(tally, pet);
    }
    return tally;
}
