#pragma once
#include <string_view>

class BaseRole;

constexpr float FoodMadeType = 26; // the madeType of foods

// The energy that a food gives the role; 0 for other items.
float FoodEnergy(std::string_view name, const BaseRole& role);
// The energy that a food counts for where it is used up in bulk: a quick meal, Xiangyang, the forge. A whole number; 0
// for festival foods and other items.
float RationEnergy(std::string_view name, const BaseRole& role);
