#pragma once
#include "model/Item.h"
#include <string>

// The cards of VIP score. At a certain score the VIP gifts end, and those not claimed by then are lost. So a player
// is asked before he uses the cards that reach it, and code that uses cards for him leaves those in the bag.

// How many of the stack may be used unasked; all of one that brings no score.
int UsableUnasked(const Item& stack);
// Why the other cards stay in the bag.
std::string WhyCardsStay();
