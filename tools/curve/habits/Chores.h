#pragma once
#include "tools/curve/Life.h"

// The habits that need no memory: each looks at the role and its bag, and does what there is to do.
namespace chores {

// Signs in and claims what the activities hold for him.
void KeepDays(Life& life);

// Cashes notes, and opens packs.
void Unpack(Life& life);

// Deals with the merchants, and spends his ingots.
void Shop(Life& life);

// Spends magic coins and spirit stones, first on what the next breakthrough lacks.
void VisitMarkets(Life& life);

// Wears, crafts, strengthens and blesses.
void Forge(Life& life);

// Turns all gems that he finds into points, and those into the sect's next set.
void SetGems(Life& life);

// Keeps a job going in the mountains.
void Gather(Life& life);

// Climbs the sky tower, once a day.
void ClimbTower(Life& life);

// Fights through the immortal realm, and spends its materials.
void Ascend(Life& life);

// Summons and raises pets, and feeds their commander.
void FeedPets(Life& life);

// Opens the tycoon's packs, and sweeps with his cards by the hundred.
void SweepCards(Life& life);

// Wishes for packs of cards with the dragon balls that the next door doesn't take.
void Wish(Life& life);

// Turns the food that he can't eat into stones, or into war merit and what that buys.
void TradeFood(Life& life);

// Makes and wears the high gems that the immortals' market wants to see.
void MakeHighGems(Life& life);

// Sells experience and gold to the cornucopia when the door asks for fragments.
void SellSurplus(Life& life);

// Gives the gold and the magic coins that nothing else takes for noble ranks.
void BuyRanks(Life& life);

// What one habit asks of another.
bool IsImmortal(const Player& role);
bool WantsHighGems(const Life& life);
bool FeedsCommander(const Life& life);
bool MayEnterCity(const Player& role);
int NextGemLevel(const Player& role); // of his sect's sets; 0 when he wears the last
double GemPointsLacking(const Player& role);
int StonesToBless(const Player& role);         // that he must hold for it; 0 without a whole set
int StonesForNextGodPiece(const Player& role); // 0 when he may buy none

}
