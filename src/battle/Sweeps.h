#pragma once
#include "battle/Fight.h"
#include "battle/Stages.h"
#include <optional>

// Sweeps pay for fights that the role has shown it wins. OfferSweep and PaySweep tell the player why they refuse.

constexpr float FirstSweptLevel = 25;
constexpr float SweptCopyEnergy = 1200;
constexpr int FirstExpectedSweep = 10000; // fights; from here on average drops are paid instead of drawn ones

struct SweepOffer {
    float energy; // per fight
    int most;     // fights at once: as many as energy and entries allow, outside normal levels up to ten
};
// What sweeping a map costs, and how often the role can do it. On a normal level the price depends on ten trial fights
// of up to `maxRoundNum` rounds.
std::optional<SweepOffer> OfferSweep(Player& role, const Map& map, int maxRoundNum = UsualRounds);
// The offer for a copy or a secret realm that was won, even when no entry is left. Tells the player nothing.
SweepOffer OfferForWonStage(const Player& role, const Map& map);

struct Earnings {
    double gold = 0, exp = 0;

    Earnings& operator+=(const Earnings& more) { return *this = {gold + more.gold, exp + more.exp}; }
};
// Takes energy and entries for `count` fights, and pays their gold and experience. The drops are handed out separately.
std::optional<Earnings> PaySweep(Player& role, const Map& map, const Monsters& waves, float energy, int count);
// Gives the drops of `count` runs through all waves of a copy or a secret realm.
void HandOutWaves(Player& role, const Map& map, const Monsters& waves, int count);

// Whether clearing its whole list would include this place: a boss that was beaten and is back, or a copy or a secret
// realm that was won and has entries left, if there is energy for the boss or for all these entries. It tells the
// player nothing.
bool ClearIncludes(const Player& role, const Map& map);

// Clears a won realm of the chain for one entry, without a look at its monsters, and adds what it brings to `earnings`.
// Returns false if the map isn't such a realm or has no entry left.
bool SweepRealm(const Map& map, LogCopy& stage, Earnings& earnings);
// Pays the earnings and the items of that many cleared realms.
void PayRealms(Player& role, const Earnings& earnings, int realms);
