#pragma once
#include "engine/painting/Sky.h"

// An ink landscape: ridges of steep peaks, one behind the other, with mist at their feet.
struct Landscape {
    // What the landscape lies behind. That decides which part of it is seen, and where it stays dark for the texts.
    enum class Cut { Page, Stage, Strip };

    Sky sky;
    std::uint32_t seed = 0;
    Cut cut = Cut::Page;
    int width = 0, height = 0; // pixels
    float corner = 0;

    static Cut CutFor(float width, float height); // in units of the canvas
    // Paints the same picture each time. It touches nothing else, so any thread may call it.
    Pixels Paint() const;
};
