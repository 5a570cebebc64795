#pragma once
#include <string>

// A float only approximates a decimal factor: 200 times 1.3f is 259.99999. These functions use the exact decimal.

// The amount times a factor of at most four decimals. Results that should be whole numbers are.
double Times(double amount, float factor);
// The amount for which Times gives `result`.
double WithoutFactor(double result, float factor);
// A share in per cent, "20%" for 0.2f and "9.45%" for 0.0945f, with the digits that a float holds reliably.
std::string InPercent(float share);
