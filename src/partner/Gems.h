#pragma once
#include "partner/Partner.h"

// Gems are set into holes, 1 to 9, which belong to a slot, whatever piece is worn there.
namespace partner {

inline constexpr int FirstEvilHole = 7; // from this hole on, only 邪魔宝石 fit
inline constexpr int HighestMergeableGrade = 8;

// The level at which the partner can use the hole.
int LevelForHole(int hole);
bool HoldsGem(const GemStone2& sockets, int hole);
// The gems in the bag that fit the hole, the most expensive first.
std::vector<Stack> GemsFor(const Partner& p, int hole);
// Moves a gem from the bag into the hole. The gem that was there goes back to the bag.
void SetGem(Partner& p, std::size_t slot, int hole, const std::string& id);
void RemoveGem(Partner& p, std::size_t slot, int hole);
// Fills every empty hole that the partner can use with the most expensive gem that fits.
void OneKeySet(Partner& p, std::size_t slot);
void OneKeyRemove(Partner& p, std::size_t slot);

// The kinds of gem that can be converted into each other, in the order of their ids.
inline constexpr std::string_view ConvertibleKinds[] = {"攻击宝石", "防御宝石", "生命宝石"};
bool IsConvertible(const Item2& gem);
// What the gem becomes when it is converted: the gem of that kind with the same grade.
const Item2& Converted(const Item2& gem, std::string_view kind);
void ConvertGem(Partner& p, const Item2& gem, std::string_view kind);

// How many gems of the next grade would come out if all gems of that grade were merged.
std::int64_t MergeYield(const Partner& p, int grade);
// Merges the bag's gems of that grade: every three of a kind become one of the next grade.
void MergeGem(Partner& p, int grade);

}
