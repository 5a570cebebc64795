#pragma once
#include "model/Gems.h"
#include <functional>
#include <string>
#include <vector>

// A preset fills all holes with the sect's usual gems of one level, for the worn gems by their value: what they lack is
// paid in gem points, what is left over comes back as gems of level 9, less a fee.
struct GemPreset {
    std::string name;
    int level;
};

// Those of the role's sect; none without one.
std::vector<GemPreset> GetCode();

GemSet GemsOf(const BasePlayer& role);
// In ingots, which is also in gem points.
double CalculationPrice(const GemSet& gems);

// Tells what the preset of that level would take or leave over, and asks.
void AskForPreset(int level, const std::function<void()>& whenApplied);
// Trades and saves. False when it was refused; the player knows why.
bool PastGem(int level);
