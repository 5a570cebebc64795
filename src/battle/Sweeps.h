#pragma once
#include "battle/Fight.h"
#include "battle/Stages.h"
#include <optional>

// Sweeps pay for fights that the role has shown it wins. Each of these tells the player why it refuses.

constexpr float FirstSweptLevel = 25;
constexpr float SweptCopyEnergy = 1200;
constexpr int FirstExpectedSweep = 10000; // fights; from here on no drop is drawn any more

struct SweepOffer {
    float energy; // a fight
    int most;     // fights
};
// On a normal level ten trial fights make the price, each of so many rounds.
std::optional<SweepOffer> OfferSweep(Player& role, const Map& map, int maxRoundNum = UsualRounds);
// The same of a copy or a secret realm that was won, also when nothing is left. It says nothing.
SweepOffer EntriesLeft(const Player& role, const Map& map);

struct Earnings {
    double gold = 0, exp = 0;

    Earnings& operator+=(const Earnings& more) { return *this = {gold + more.gold, exp + more.exp}; }
};
// Takes energy and entries for so many fights, and pays their gold and experience. The drops follow.
std::optional<Earnings> PaySweep(Player& role, const Map& map, const Monsters& waves, float energy, int count);
// The drops of so many runs through all waves of a copy or a secret realm.
void HandOutWaves(Player& role, const Map& map, const Monsters& waves, int count);

// Whether a clear of its list would take this place: a boss that was beaten and is back, a copy or a secret realm that
// was won, with the energy for all its entries. It says nothing.
bool WaitsForClear(const Player& role, const Map& map);

// A won realm of the chain is cleared without a look at its monsters: one entry each. False when it isn't one of them.
bool TakeRealm(const Map& map, LogCopy& stage, Earnings& earnings);
// What the realms taken bring together.
void PayRealms(Player& role, const Earnings& earnings, int realms);
