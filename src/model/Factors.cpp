#include "model/Factors.h"
#include "engine/Numbers.h"
#include <cmath>

double Times(double amount, float factor) {
    constexpr double Parts = 10'000;
    // Only the gain is worked out, so that a factor of 1 leaves even the last digit alone.
    return amount + amount * (std::round(factor * Parts) - Parts) / Parts;
}

double WithoutFactor(double result, float factor) {
    return result / Times(1, factor);
}

std::string InPercent(float share) {
    double percent = 100.0 * share;
    double parts = percent < 100 ? 10'000 : percent < 1000 ? 1000 : 100; // six digits in all
    return numbers::Text(std::round(percent * parts) / parts) + "%";
}
