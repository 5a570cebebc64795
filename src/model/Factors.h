#pragma once
#include <string>

// A float only comes near the factor that it stands for: 200 times 1.3f is 259.99999. These go by the factor meant.

// The factor has four decimals at most. What should come out whole does.
double Times(double amount, float factor);
// The amount that Times makes so much of.
double Before(double result, float factor);
// "20%" for 0.2f, "9.45%" for 0.0945f: the digits that a float can vouch for.
std::string InPercent(float share);
