#pragma once
#include "engine/Random.h"
#include <string>

// The chances that a blow hits and that it is critical, out of 100,000. Neither is ever above 95 %.
float HitChance(float hit, float dodge, float additional);
float CritChance(float crit, float critdistance, float additional);

bool ISHit(float hit, float dodge, float additional, Random::Source& dice = Random::Dice());
bool ISCrit(float crit, float critdistance, float additional, Random::Source& dice = Random::Dice());

// The chances as text, such as "38.31%", with "(满)" at the limit. With `mon` it is the defender's chance to dodge.
std::string ISHitPercont(float hit, float dodge, float additional, bool mon);
std::string ISCritPercent(float crit, float critdistance, float additional);

// A number as fights write it into their logs: whole up to 10,000, then in 万, 亿, 兆 …
std::string ConvertNum(float num);
// Like ConvertNum, but with the two largest units as well. For the immortal realm and the sky tower.
std::string ConvertRealmNum(float num);
