#pragma once
#include "tools/curve/Simulation.h"

// The habits that need no memory: each looks at the role and its bag, and does what there is to do.
namespace chores {

// Signs in and claims what the activities hold for him.
void SignInAndClaim(Simulation& simulation);

// Cashes notes, and opens packs.
void Unpack(Simulation& simulation);

// Deals with the merchants, and spends his ingots.
void Shop(Simulation& simulation);

// Spends magic coins and spirit stones, first on what the next breakthrough lacks.
void VisitMarkets(Simulation& simulation);

// Wears, crafts, strengthens and blesses.
void Forge(Simulation& simulation);

// Turns all gems that he finds into points, and those into the sect's next set.
void SetGems(Simulation& simulation);

// Keeps a job going in the mountains.
void Gather(Simulation& simulation);

// Climbs the sky tower, once a day.
void ClimbTower(Simulation& simulation);

// Fights through the immortal realm, and spends its materials.
void Ascend(Simulation& simulation);

// Summons and raises pets, and feeds their commander.
void FeedPets(Simulation& simulation);

// Opens the tycoon's packs, and sweeps with his cards by the hundred.
void SweepCards(Simulation& simulation);

// Wishes for packs of cards with the dragon balls that the next door doesn't take.
void Wish(Simulation& simulation);

// Turns the food that he can't eat into stones, or into war merit and what that buys.
void TradeFood(Simulation& simulation);

// Makes and wears the high gems that the immortals' market wants to see.
void MakeHighGems(Simulation& simulation);

// Sells experience and gold to the cornucopia when the door asks for fragments.
void SellSurplus(Simulation& simulation);

// Buys noble ranks with the gold and the magic coins that nothing else needs.
void BuyRanks(Simulation& simulation);

// Questions that one habit asks of another.
bool IsImmortal(const Player& role);
bool WantsHighGems(const Simulation& simulation);
bool FeedsCommander(const Simulation& simulation);
bool MayEnterCity(const Player& role);
int NextGemLevel(const Player& role); // of the next gem set of his sect; 0 when he wears the last
double GemPointsLacking(const Player& role);
int StonesToBless(const Player& role);         // that he must hold before he blesses; 0 without a whole set
int StonesForNextGodPiece(const Player& role); // 0 when he may buy none

}
