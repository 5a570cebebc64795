#pragma once
#include <string_view>

class BaseRole;

// The energy that one portion of an everyday food gives in a quick meal; 0 for anything else.
int MealEnergy(std::string_view name, const BaseRole& role);

// Fills the role's energy with foods of the bag, the largest first, as far as they fit. With `sure` it asks first.
// Returns the energy they give.
float QuickEatSure1(bool sure);
