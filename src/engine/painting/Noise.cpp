/*
 * Makes smooth random values out of hashed ones. Chance turns a seed and an index into a number,
 * and Line and Octave ease between such numbers at neighbouring whole positions. Line works this
 * out anew at each call, while Field reads from a tile that its first call has Tile sum up and
 * that is kept from then on.
 */
#include "engine/painting/Noise.h"
#include <cmath>
#include <vector>

namespace {

// The clouds are worked out once, on a tile whose sides meet.
constexpr int Side = 256, Cloud = 32, Octaves = 5;

float Between(float from, float to, float part) {
    return from + (to - from) * part;
}

float Eased(float part) {
    return part * part * (3 - 2 * part);
}

float Octave(int x, int y, int step) {
    // The corners wrap around, so the tile's right side runs into its left: with a step of 32
    // there are 8 cells in a row, and the corner to the right of cell 7 is that of cell 0.
    int cells = Side / step;
    auto corner = [&](int right, int down) {
        return noise::Chance(static_cast<std::uint32_t>(step),
                             (x / step + right) % cells + (y / step + down) % cells * cells);
    };
    float across = Eased(static_cast<float>(x % step) / static_cast<float>(step));
    return Between(Between(corner(0, 0), corner(1, 0), across), Between(corner(0, 1), corner(1, 1), across),
                   Eased(static_cast<float>(y % step) / static_cast<float>(step)));
}

std::vector<float> Tile() {
    std::vector<float> tile;
    tile.reserve(Side * Side);
    for (int at = 0; at < Side * Side; at++) {
        float sum = 0, all = 0, weight = 1;
        for (int octave = 0; octave < Octaves; octave++, weight /= 2) {
            sum += weight * Octave(at % Side, at / Side, Cloud >> octave);
            // The weights run from 1 down to 1/16; dividing by their sum, 1.9375, keeps the result
            // between 0 and 1.
            all += weight;
        }
        tile.push_back(sum / all);
    }
    return tile;
}

}

float noise::Chance(std::uint32_t seed, int index) {
    std::uint32_t bits = seed * 0x9e3779b9u + static_cast<std::uint32_t>(index) * 0x85ebca6bu + 0x27d4eb2fu;
    bits = (bits ^ bits >> 16) * 0x7feb352du;
    bits = (bits ^ bits >> 15) * 0x846ca68bu;
    // A float holds 24 bits exactly, so the quotient stays below 1.
    return static_cast<float>((bits ^ bits >> 16) >> 8) / (1 << 24);
}

float noise::Line(std::uint32_t seed, float x, int octaves, float gain) {
    float sum = 0, all = 0, weight = 1;
    for (int octave = 0; octave < octaves; octave++, weight *= gain, x *= 2, seed += 17) {
        float whole = std::floor(x);
        int index = static_cast<int>(whole);
        sum += weight * Between(Chance(seed, index), Chance(seed, index + 1), Eased(x - whole));
        all += weight;
    }
    return sum / all;
}

float noise::Field(float x, float y) {
    // Lives as long as the program: a land may still be painted when it ends.
    static const auto& kept = *new std::vector<float>(Tile());
    const float* tile = kept.data();
    constexpr float positive = 64 * Side; // so that cutting off rounds down
    x = x * Cloud + positive;
    y = y * Cloud + positive;
    int left = static_cast<int>(x), top = static_cast<int>(y);
    float across = x - static_cast<float>(left), down = y - static_cast<float>(top);
    // Masking wraps like a remainder since Side is a power of two: row 255 has row 0 below it.
    const float *upper = tile + (top & (Side - 1)) * Side, *lower = tile + ((top + 1) & (Side - 1)) * Side;
    int right = (left + 1) & (Side - 1);
    left &= Side - 1;
    return Between(Between(upper[left], upper[right], across), Between(lower[left], lower[right], across), down);
}
