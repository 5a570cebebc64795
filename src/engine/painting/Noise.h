#pragma once
#include <cstdint>

// What makes a painted thing uneven. The same arguments give the same value, from 0 to 1, on any thread.
namespace noise {

float Chance(std::uint32_t seed, int index);
// A wandering line: about one wave for each step of x, and finer ones on it, each `gain` times as high as the last.
float Line(std::uint32_t seed, float x, int octaves, float gain = 0.5f);
// Clouds, about one for each step of x and y.
float Field(float x, float y);

}
