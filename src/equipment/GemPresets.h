#pragma once
#include "model/Gems.h"
#include <functional>
#include <string>
#include <vector>

// A preset replaces all worn gems with the sect's usual ones of a level. The old gems count at their value: what is
// missing is paid in gem points, and a surplus comes back as gems of level 9, less a fee.
struct GemPreset {
    std::string name;
    int level;
};

// The presets for the role's sect; none without a sect.
std::vector<GemPreset> GetCode();

GemSet GemsOf(const BasePlayer& role);
// The value of the gems in ingots or gem points, which are worth the same here.
double CalculationPrice(const GemSet& gems);

// Tells what the preset of that level would take or leave over, and asks.
void AskForPreset(int level, const std::function<void()>& whenApplied);
// Replaces the worn gems with the preset of that level, and saves. If refused, tells the player why and returns false.
bool PastGem(int level);
