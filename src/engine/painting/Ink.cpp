/*
 * Paints ink pictures pixel by pixel: a large character that dissolves like ink in water, and
 * marks made of brush strokes. Both ask for each pixel which layers of colour lie there, gather
 * them in a Glaze from the lowest to the highest, and take the finished pixel from it. Figure
 * reads its ink from a Coverage of the letter and a blurred copy, at places that are stirred as it
 * dissolves. Paint works from strokes given in parts of the picture, so a mark is computed for its
 * final size and not stretched.
 */
#include "engine/painting/Ink.h"
#include "engine/painting/Fonts.h"
#include "engine/painting/Noise.h"
#include "engine/painting/Silk.h"
#include <algorithm>
#include <cmath>
#include <map>

namespace {

// Places are parts of the picture's width and height, thicknesses of its height.
struct Stroke {
    Point from, to;
    // How far the middle is pushed aside from the straight line, and half of the thickness there.
    float bend, half;
    Color color;
    float dry = 1;     // how much the hairs part towards the end
    bool soft = false; // like a cloud
};

}

// Strokes are painted in order, the later over the earlier. At least one is needed, as the first
// decides from which side the mark is uncovered.
struct ink::Mark {
    std::vector<Stroke> strokes;
};

namespace {

constexpr Color Ivory{255, 246, 222}, Cinnabar{214, 62, 44}, Gold{255, 208, 96}, Breeze{214, 234, 234, 220};
constexpr Tone Soot{.02f, .03f, .04f}, Water{.50f, .56f, .58f};

const std::map<std::string_view, ink::Mark> Marks = {
    {"Ink/slash",
     {{{{.17f, .87f}, {.90f, .36f}, .05f, .028f, Cinnabar}, {{.06f, .82f}, {.96f, .17f}, .07f, .052f, Ivory}}}},
    {"Ink/claw",
     {{{{.74f, .17f}, {.14f, .66f}, .05f, .03f, Cinnabar},
       {{.86f, .23f}, {.15f, .84f}, .06f, .04f, {240, 88, 64}},
       {{.87f, .41f}, {.33f, .88f}, .05f, .028f, Cinnabar}}}},
    {"Ink/cross",
     {{{{.13f, .19f}, {.90f, .89f}, -.05f, .052f, Cinnabar}, {{.03f, .86f}, {.98f, .15f}, .07f, .068f, Gold}}}},
    {"Ink/wind",
     {{{{.04f, .44f}, {.96f, .27f}, -.13f, .024f, Breeze, .8f},
       {{.16f, .47f}, {.84f, .33f}, -.09f, .012f, Breeze, .8f}}}},
    {"Ink/shadow", {{{{0, .5f}, {1, .5f}, 0, .5f, {3, 5, 7, 190}, 0, true}}}}};

float Clamped(float value) {
    return std::clamp(value, 0.f, 1.f);
}

// Layers of thin colour, one over the other.
class Glaze {
public:
    // A layer covers only its amount of what shows through: two layers of .5 give an alpha of .75,
    // not 1.
    void Add(Tone over, float amount) {
        amount = Clamped(amount);
        tone = tone.Washed(over, amount);
        alpha += (1 - alpha) * amount;
    }
    std::uint32_t Pixel() const {
        auto byte = [](float part) { return static_cast<std::uint32_t>(Clamped(part) * 255 + .5f); };
        // The tone is divided by its alpha, since the pixel holds plain colour: .3 at an alpha of
        // .5 becomes .6. The lower limit avoids dividing by zero where nothing was added.
        Tone pure = tone * (1 / std::max(alpha, 1e-4f));
        return byte(alpha) << 24 | byte(pure.red) << 16 | byte(pure.green) << 8 | byte(pure.blue);
    }

private:
    Tone tone; // times its alpha
    float alpha = 0;
};

// How much ink lies on each pixel.
class Coverage {
public:
    Coverage(const Pixels& glyph, int width, int height)
        : width(width), height(height), all(static_cast<std::size_t>(width * height)) {
        // The letter is centred and whatever sticks out is cut off: of 120 columns in a width of
        // 100, left is -10 and columns 10 to 109 are used. Without these limits the loops would
        // write outside the array.
        int left = (width - glyph.width) / 2, top = (height - glyph.height) / 2;
        for (int y = std::max(0, -top); y < std::min(glyph.height, height - top); y++)
            for (int x = std::max(0, -left); x < std::min(glyph.width, width - left); x++)
                all[Index(x + left, y + top)] = static_cast<float>(glyph.At(x, y) >> 24) / 255;
    }

    // Mixes the four pixels around the place, so stirred ink moves smoothly: a quarter of the way
    // from .2 to .6 gives .3. The last row and column count as outside, because the mix needs a
    // neighbour beyond.
    float At(float x, float y) const {
        if (x < 0 || y < 0 || x >= static_cast<float>(width - 1) || y >= static_cast<float>(height - 1))
            return 0;
        int left = static_cast<int>(x), top = static_cast<int>(y);
        float across = x - static_cast<float>(left), down = y - static_cast<float>(top);
        auto row = [&](int at) { return all[Index(left, at)] * (1 - across) + all[Index(left + 1, at)] * across; };
        return row(top) * (1 - down) + row(top + 1) * down;
    }

    // Blurs the ink: each pixel passes some on to the next, there and back, along rows and along columns.
    Coverage Blurred(float reach) const {
        Coverage blurred = *this;
        // The part passed on at each pixel: a reach of 4 keeps .8, and a reach of 0 changes
        // nothing.
        float kept = reach / (reach + 1);
        auto smear = [&](float* pixel, int count, int step) {
            float carried = 0;
            for (int i = 0; i < 2 * count; i++) {
                // Runs to the end and back, for three pixels 0 1 2 2 1 0. One way alone would
                // smear the ink to one side. The step is 1 along a row and the width along a
                // column.
                float& here = pixel[(i < count ? i : 2 * count - 1 - i) * step];
                here = carried = carried * kept + here * (1 - kept);
            }
        };
        for (int y = 0; y < height; y++)
            smear(&blurred.all[Index(0, y)], width, 1);
        for (int x = 0; x < width; x++)
            smear(&blurred.all[Index(x, 0)], height, width);
        return blurred;
    }

private:
    std::size_t Index(int x, int y) const { return static_cast<std::size_t>(y * width + x); }

    int width, height;
    std::vector<float> all;
};

// Where the ink at a place came from: the water carries it upwards, in curls within curls.
Point Stirred(Point at, float dissolved) {
    // Looking further down for the ink makes it appear higher up. Places are in letter sizes, so
    // at the end it has risen by .14 of the letter.
    at.y += dissolved * dissolved * .14f;
    for (float curl : {5.f, 9.f, 16.f}) {
        // Tighter curls reach less far. Each works on the place the one before has moved, and y on
        // the x just changed, which puts small curls inside large ones.
        float reach = dissolved * .78f / curl;
        at.x += reach * std::sin(at.y * curl + curl + dissolved * 1.5f);
        at.y += reach * std::sin(at.x * curl - 2 * curl);
    }
    return at;
}

void AddStroke(Glaze& glaze, const Stroke& stroke, Point at, Size size) {
    Point way{(stroke.to.x - stroke.from.x) * size.width, (stroke.to.y - stroke.from.y) * size.height};
    at = {at.x - stroke.from.x * size.width, at.y - stroke.from.y * size.height};
    // `along` is the part of the way from start to end at which the pixel lies, measured on the
    // straight line. Pixels before 0 or after 1 get nothing.
    float length = std::sqrt(way.x * way.x + way.y * way.y), along = (at.x * way.x + at.y * way.y) / (length * length);
    if (along <= 0 || along >= 1)
        return;
    // The swell is 0 at both ends and 1 in the middle, with .75 at a quarter of the way. It shapes
    // both the thickness and the bend, so a bent stroke still meets its end points.
    float swell = 4 * along * (1 - along), widest = stroke.half * size.height;
    // The signed distance from the bent line in pixels. A positive bend pushes a stroke that runs
    // to the right downwards: .05 of a height of 200 is 10 pixels at its middle.
    float aside = (at.y * way.x - at.x * way.y) / length - stroke.bend * size.height * swell;
    float alpha = static_cast<float>(stroke.color.alpha) / 255;
    if (stroke.soft) {
        // Full in the middle and falling off to all sides; squaring it makes the border fade
        // gently.
        float inside = Clamped(swell - aside * aside / (widest * widest));
        return glaze.Add(Tone::Of(stroke.color), inside * inside * alpha);
    }
    // The brush is pressed early and lifted slowly.
    float half = widest * swell * (1.35f - .8f * along), beyond = std::abs(aside) - half;
    // The soot has faded out by .45 of the widest half beyond the edge, so pixels this far out are
    // spared the noise.
    if (beyond > widest)
        return;
    // The noise changes quickly across the stroke and slowly along it, which draws it out into
    // hairs. The start's height shifts it, so strokes beginning at different heights get different
    // hairs.
    float hair = noise::Field(aside / widest * 2.3f + stroke.from.y * 9, along * 1.1f);
    // The threshold a hair must pass to hold ink. In the middle of a stroke with a dryness of 1 it
    // rises from .2 to .57, so the hairs part towards the end. The limit of 1 keeps the thin tips
    // from dividing by almost nothing.
    float parted = .2f + stroke.dry * (.37f * along + .13f * std::abs(aside) / std::max(half, 1.f) * along);
    float wet = Clamped((hair - parted) * 8 + .4f) * (.8f + .4f * hair);
    // The soot goes first and reaches beyond the stroke as a dark rim. The colour over it fades
    // within one pixel across the edge, which keeps that edge smooth.
    glaze.Add(Soot, Clamped(1 - beyond / (widest * .45f)) * swell * alpha * .5f * wet);
    glaze.Add(Tone::Of(stroke.color), Clamped(.5f - beyond) * wet * alpha);
}

}

Pixels ink::Figure(char32_t letter, int size, Color color, float dissolved, int width, int height) {
    auto large = static_cast<float>(size);
    Coverage sharp(Fonts::DrawLarge(letter, size, Fonts::Bold), width, height);
    // The halo widens as the letter dissolves: for a size of 200 the reach grows from 4.4 to 8.8
    // pixels.
    Coverage halo = sharp.Blurred(large * (.022f + .022f * dissolved));
    Pixels pixels(width, height);
    for (int row = 0; row < height; row++)
        for (int column = 0; column < width; column++) {
            auto x = static_cast<float>(column), y = static_cast<float>(row);
            float u = x / large, v = y / large;
            // The distance to the nearest border in letter sizes. It fades the soft layers out,
            // which would otherwise end in a straight cut.
            float rim = static_cast<float>(std::min({column, row, width - 1 - column, height - 1 - row})) / large;
            // An undissolved letter is read at the pixel itself and stays sharp. The noise below
            // uses u and v, which aren't stirred, so its pattern keeps its place while the ink
            // moves.
            if (dissolved > 0) {
                Point from = Stirred({u, v}, dissolved);
                x = from.x * large;
                y = from.y * large;
            }
            float near = halo.At(x, y);
            if (near < .004f)
                continue;
            // How much of the letter still holds together: 1 before it dissolves, then less, and
            // unevenly because of the noise.
            float solid = Clamped(1 - dissolved * 2.2f * noise::Field(u * 3, v * 3) - dissolved * .3f);
            float grain = noise::Field(u * 3 + v * 2, v * 26 - u * 9);
            // The colour darkens from top to bottom, from 1.1 to about .84 of itself where the
            // grain is .4, and the grain adds faint streaks.
            Tone tone = Tone::Of(color) * (1.1f - .26f * y / static_cast<float>(height) - .16f * (grain - .4f));
            Glaze glaze;
            // The shadow reads the halo slightly higher up, so it falls a little below the letter.
            glaze.Add(Soot,
                      Clamped(halo.At(x, y - large * .02f) * 1.7f) * (.72f - .4f * dissolved) * Clamped(rim * 12));
            // Ink that has come loose, paler the further it dissolves. It is absent from an
            // undissolved letter, where `solid` is 1.
            glaze.Add(tone.Washed(Water, dissolved),
                      (near * 1.1f + sharp.At(x, y) * .3f) * (1 - solid) * Clamped(rim * 6));
            glaze.Add(tone, sharp.At(x, y) * solid);
            pixels.At(column, row) = glaze.Pixel();
        }
    return pixels;
}

// The pointer leads into a constant table, so it can be kept for as long as the program runs.
const ink::Mark* ink::FindMark(std::string_view sprite) {
    auto found = Marks.find(sprite);
    return found == Marks.end() ? nullptr : &found->second;
}

// Goes by the first stroke alone: the claw's runs from .74 to .14 and counts as leftwards, the
// slash's from .17 to .90 doesn't.
bool ink::IsDrawnLeftwards(const Mark& mark) {
    return mark.strokes.front().to.x < mark.strokes.front().from.x;
}

Pixels ink::Paint(const Mark& mark, int width, int height) {
    Pixels pixels(width, height);
    for (int y = 0; y < height; y++)
        for (int x = 0; x < width; x++) {
            // Each pixel starts with an empty glaze, and one that no stroke touches comes out
            // fully transparent.
            Glaze glaze;
            for (const Stroke& stroke : mark.strokes)
                AddStroke(glaze, stroke, {static_cast<float>(x), static_cast<float>(y)},
                          {static_cast<float>(width), static_cast<float>(height)});
            pixels.At(x, y) = glaze.Pixel();
        }
    return pixels;
}
