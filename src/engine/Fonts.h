#pragma once
#include "engine/Geometry.h"
#include "engine/Pixels.h"
#include <cstdint>
#include <vector>

struct SDL_Surface;

// One character in one size, and its picture once somebody drew it.
struct Glyph {
    float advance = 0; // all in pixels
    int page = -1;     // of the atlas; -1 when there is nothing to draw
    int x = 0, y = 0, width = 0, height = 0;
    int left = 0, top = 0; // from the pen on the baseline to the corner of the picture
    bool drawn = false;
    struct Source;
    const Source* source = nullptr;
};

// The game's typeface with a fallback for the marks it lacks. The pictures are kept in a few large pages, in white.
class Fonts {
public:
    enum Face : std::uint8_t { Plain = 0, Bold = 1, Outline = 2 };

    // Sizes are in units of the canvas; a new scale makes all glyphs anew, and everyone who holds some must ask again.
    static void SetScale(float pixelsOfAUnit);
    static float Scale();
    static int Generation(); // counts the scales

    static bool Has(char32_t letter);
    static Glyph& Get(char32_t letter, float size, int face);
    static Glyph& Outlined(const Glyph& glyph); // the same with a wider stroke, to lie under it
    static void Draw(Glyph& glyph);
    // The inked part of a character too large to be kept on a page.
    static Pixels Alone(char32_t letter, int pixels, int face);

    struct Page {
        SDL_Surface* picture = nullptr;
        int version = 0;
        int top = 0, height = 0, left = 0; // where the next glyph goes
    };
    static const std::vector<Page>& Pages();
};
