#pragma once
#include "engine/Geometry.h"

// How the canvas lies on the screen. It is at least 540 × 960 units large; a longer phone gets a longer canvas, a
// wider one a little more width, and on a monitor the canvas stands in the middle of the ground.
struct Canvas {
    static constexpr float Width = 540, Height = 960, Widest = 680;
    // Who wants to see more at once has a larger canvas, with everything on it smaller; who wants larger letters has a
    // smaller one.
    static inline float leastWidth = Width;

    Size size{Width, Height};
    float scale = 1; // pixels of a unit
    Point corner;    // in pixels

    bool operator==(const Canvas&) const = default;
    static Canvas Fit(int pixelsWide, int pixelsHigh);
    Point FromPixels(Point pixel) const { return {(pixel.x - corner.x) / scale, (pixel.y - corner.y) / scale}; }
};
