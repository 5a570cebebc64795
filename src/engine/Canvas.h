#pragma once
#include "engine/Geometry.h"

// How the canvas is fitted to the screen. It is at least 540 × 960 units large, unless the player has chosen another
// size; a taller window gets a taller canvas, a wider one a little more width, and in a very wide one the canvas is
// centred on the background.
struct Canvas {
    static constexpr float Width = 540, Height = 960, GreatestWidth = 680;
    // The least width of the canvas, in units. The player chooses it: a larger canvas shows more at once, a smaller one
    // shows everything larger.
    static inline float leastWidth = Width;

    Size size{Width, Height};
    float scale = 1; // pixels per unit
    Point corner;    // in pixels

    bool operator==(const Canvas&) const = default;
    static Canvas Fit(int pixelsWide, int pixelsHigh);
    Point FromPixels(Point pixel) const { return {(pixel.x - corner.x) / scale, (pixel.y - corner.y) / scale}; }
};
