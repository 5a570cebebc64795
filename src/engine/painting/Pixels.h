#pragma once
#include <cstdint>
#include <vector>

// A picture in memory, row after row, each pixel 0xAARRGGBB.
struct Pixels {
    Pixels() = default;
    Pixels(int width, int height)
        : width(width), height(height), all(static_cast<std::size_t>(width) * static_cast<std::size_t>(height)) {}

    std::uint32_t& At(int x, int y) { return all[static_cast<std::size_t>(y * width + x)]; }
    std::uint32_t At(int x, int y) const { return all[static_cast<std::size_t>(y * width + x)]; }

    int width = 0, height = 0;
    std::vector<std::uint32_t> all;
};
