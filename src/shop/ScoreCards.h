#pragma once
#include "model/Item.h"
#include <string>

// The cards of VIP score. The gifts end at a certain score, and with them all that weren't taken before: who uses cards
// by hand is then asked first, and who uses them for the player leaves the others in the bag.

// How many of the stack may be used unasked; all of one that brings no score.
int UsableUnasked(const Item& stack);
// Why the others stay.
std::string WhyCardsStay();
