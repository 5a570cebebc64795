#pragma once
#include "partner/Partner.h"

// What K coins buy.
namespace partner {

enum class Shelf { Gems, Others };
std::vector<const Item2*> GoodsOn(const Partner& p, Shelf shelf);

// The two books that are sold once, and only to a partner for whom enough has been paid.
bool SoldOnce(const Item2& good);
// What is missing before they are on the shelf; "" when nothing is, or both are known.
std::string BooksCondition(const PlayerCopy& pc);

void Buy(Partner& p, const Item2& good, int count);

}
