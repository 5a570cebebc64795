#include "engine/Random.h"

Random::Source& Random::Dice() {
    static Source dice{std::random_device{}()};
    return dice;
}

void Random::Seed(std::uint64_t seed) {
    Dice().seed(seed);
}

// The standard distributions may draw differently from one library to the next; these don't.
int Random::Whole(Source& dice, int lowest, int highest) {
    auto range = static_cast<std::uint64_t>(std::int64_t{highest} - lowest + 1);
    return static_cast<int>(lowest + static_cast<std::int64_t>(dice() % range));
}

float Random::Real(Source& dice, float lowest, float highest) {
    return lowest + static_cast<float>(static_cast<double>(dice() >> 11) * 0x1p-53) * (highest - lowest);
}
