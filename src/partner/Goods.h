#pragma once
#include "partner/Partner.h"

// The partner's shop, in which K coins are spent.
namespace partner {

enum class Shelf { Gems, Others };
std::vector<const Item2*> GoodsOn(const Partner& p, Shelf shelf);

// Whether the good is 天罚 or 越战越勇, the two skill books that are sold only once. BooksCondition says from when.
bool IsSoldOnce(const Item2& good);
// What the player still lacks before the shop sells the two books; "" when nothing, or when the partner knows both.
std::string BooksCondition(const PlayerCopy& pc);

void Buy(Partner& p, const Item2& good, int count);

}
