#pragma once
#include "partner/Partner.h"

// Gems. Their holes, 1 to 9, belong to a slot, whatever piece is worn there.
namespace partner {

inline constexpr int FirstEvilHole = 7, LastMergedGrade = 8;

// The partner's level that opens it.
int HoleLevel(int hole);
bool HoldsGem(const GemStone2& sockets, int hole);
// Those in the bag that fit, the dearest first.
std::vector<Stack> GemsFor(const Partner& p, int hole);
// The gem that was there goes back to the bag.
void SetGem(Partner& p, std::size_t slot, int hole, const std::string& id);
void RemoveGem(Partner& p, std::size_t slot, int hole);
void OneKeySet(Partner& p, std::size_t slot);
void OneKeyRemove(Partner& p, std::size_t slot);

// The kinds that turn into each other, in the order of their ids.
inline constexpr std::string_view ConvertibleKinds[] = {"攻击宝石", "防御宝石", "生命宝石"};
bool Convertible(const Item2& gem);
// The gem of the same grade and that kind.
const Item2& Converted(const Item2& gem, std::string_view kind);
void ConvertGem(Partner& p, const Item2& gem, std::string_view kind);

// How many gems of the next grade a merge would make.
std::int64_t Mergeable(const Partner& p, int grade);
// Three of a kind make one, as often as the bag allows.
void MergeGem(Partner& p, int grade);

}
