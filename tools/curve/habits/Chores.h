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

// What one habit asks of another.
bool MayEnterCity(const Player& role);
int NextGemLevel(const Player& role);
double GemPointsLacking(const Player& role);
int StonesToBless(const Player& role);         // that he must hold for it; 0 without a whole set
int StonesForNextGodPiece(const Player& role); // 0 when he may buy none

}
