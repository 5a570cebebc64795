#pragma once
#include <string>

class MMOrpg;

// Body refining (炼体): eight lines whose levels are bought with food. Nothing is taken from the stock; each level counts
// against it for good.
inline constexpr int RefiningLines = 8, FoodARefining = 1000;
// By their places in MMOrpg::LT. The last two have no effect.
enum RefiningLine { OwnAttack, EnemyAttack, OwnLife, EnemyLife, FinalDamage, DamageTaken };

// The food that refining can still spend, the spare copies of full pets included; it may be below 0. Also kept in `sgl`.
int GetPetMaxLevelChip(MMOrpg& pets);

// What the line's levels give, in per cent.
double RefinedPercent(const MMOrpg& pets, int line);
std::string DescribeRefining(const MMOrpg& pets, int line);
bool FullyRefined(const MMOrpg& pets, int line);

// One level. Returns why not, or "" when it was made.
std::string Refine(MMOrpg& pets, int line);
