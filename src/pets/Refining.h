#pragma once
#include <string>

class MMOrpg;

// Body refining (炼体): eight lines whose levels are bought with food. They take nothing from `gl`, the food itself:
// each level permanently reduces what refining may still spend.
inline constexpr int RefiningLines = 8, FoodPerRefining = 1000;
// The lines that have an effect, by their places in MMOrpg::LT. The two lines after them have none.
enum RefiningLine { OwnAttack, EnemyAttack, OwnLife, EnemyLife, FinalDamage, DamageTaken };

// The food that refining can still spend, the spare copies of full pets included; may be below 0. Also kept in `sgl`.
int GetPetMaxLevelChip(MMOrpg& pets);

// What the line's levels give, in per cent.
double RefinedPercent(const MMOrpg& pets, int line);
std::string DescribeRefining(const MMOrpg& pets, int line);
bool IsFullyRefined(const MMOrpg& pets, int line);

// Raises the line by one level. Returns why it can't, or "".
std::string Refine(MMOrpg& pets, int line);
