#pragma once
#include <string_view>

class BaseRole;

constexpr float FoodKind = 26; // an item's madeType

// The energy that a food gives this role; 0 for what is no food.
float FoodEnergy(std::string_view name, const BaseRole& role);
// What it counts for where it is used up in bulk: a quick meal, Xiangyang, the forge. A whole number; 0 for the foods of
// the festivals too.
float RationEnergy(std::string_view name, const BaseRole& role);
