#pragma once
#include <cstdint>
#include <random>

// The game's dice. The same seed gives the same numbers.
class Random {
public:
    using Source = std::mt19937_64;

    static void Seed(std::uint64_t seed);
    static Source& Dice();

    // A whole number from lowest to highest, both included.
    static int Whole(int lowest, int highest) { return Whole(Dice(), lowest, highest); }
    static int Whole(Source& dice, int lowest, int highest);
    // Returns any one entry of a list, which must not be empty.
    static const auto& OneOf(const auto& things) { return things[Whole(0, static_cast<int>(std::size(things)) - 1)]; }
    static float Real(float lowest, float highest) { return Real(Dice(), lowest, highest); }
    static float Real(Source& dice, float lowest, float highest);
};
