#pragma once
#include "engine/painting/Pixels.h"
#include <cstdint>
#include <vector>

// One character in one size, and its picture once it has been drawn.
struct Glyph {
    float advance = 0; // all in pixels
    int width = 0, height = 0;
    int left = 0, top = 0; // from the pen on the baseline to the corner of the picture
    bool drawn = false;
    std::vector<std::uint8_t> ink; // how much of each pixel it covers, row after row; empty for a blank
    struct Source;
    const Source* source = nullptr;
};

// The game's typeface with a fallback for the characters it lacks.
class Fonts {
public:
    enum Face : std::uint8_t { Plain = 0, Bold = 1, Outline = 2 };

    // Sizes are in units of the canvas; a new scale discards all glyphs, and whoever holds some must ask for them
    // again.
    static void SetScale(float pixelsOfAUnit);
    static float Scale();
    static int Generation(); // changes with the scale, which discards all glyphs

    static bool Has(char32_t letter);
    static Glyph& Get(char32_t letter, float size, int face);
    static Glyph& Outlined(const Glyph& glyph); // the glyph with a wider stroke, to lie under it
    static void Draw(Glyph& glyph);
    // Draws a character that is too large to be kept. The picture is its inked part, in white.
    static Pixels DrawLarge(char32_t letter, int pixels, int face);
};
