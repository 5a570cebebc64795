/*
 * Draws round-cornered boxes and soft shadows from small textures that are painted once and then
 * reused. Draw gets a strip from StripFor, which holds both ends of a box and a stretch of its
 * middle, and repeats that stretch to reach the width; so boxes that differ only in width share a
 * strip. DrawShadow cuts a square texture into nine pieces and enlarges the inner ones. Trim
 * discards strips, not shadows.
 */
#include "engine/painting/Boxes.h"
#include <algorithm>
#include <cmath>

namespace {

// All columns between the corners are alike. Without a graphics card, repeating a stretch of them is several times
// faster than enlarging one column. A tall box makes do with a narrower stretch.
constexpr int PixelsOfAStretch = 8192, NarrowestStretch = 32, WidestStretch = 128;

// The other three stay between 0 and 255.
struct FloatColor {
    float red, green, blue, alpha; // alpha 0 to 1
};

FloatColor Mix(Color a, Color b, float part) {
    // The bytes become int before the subtraction, so a fall from 200 to 100 gives -100 and
    // doesn't wrap around.
    auto mix = [&](std::uint8_t x, std::uint8_t y) { return static_cast<float>(x) + static_cast<float>(y - x) * part; };
    return {mix(a.red, b.red), mix(a.green, b.green), mix(a.blue, b.blue), mix(a.alpha, b.alpha) / 255};
}

// How far a point lies outside a round-cornered box whose middle is the origin; negative inside.
float DistanceOutside(float x, float y, float halfWidth, float halfHeight, float radius) {
    // Measures from the box shrunk by the radius, then takes the radius off again. For half sizes
    // of 10 and a radius of 4, the point (10, 0) gives 4 - 4 = 0, on the rim, and the corner (10,
    // 10) gives 5.66 - 4 = 1.66, outside.
    float dx = std::abs(x) - halfWidth + radius, dy = std::abs(y) - halfHeight + radius;
    return std::hypot(std::max(dx, 0.f), std::max(dy, 0.f)) + std::min(std::max(dx, dy), 0.f) - radius;
}

std::uint32_t Pixel(FloatColor light) {
    // Adding a half rounds to the nearest whole number, as the cast cuts off the rest.
    auto byte = [](float value) { return static_cast<std::uint32_t>(std::clamp(value + 0.5f, 0.f, 255.f)); };
    return byte(light.alpha * 255) << 24 | byte(light.red) << 16 | byte(light.green) << 8 | byte(light.blue);
}

}

std::size_t Boxes::Hash::operator()(const Key& key) const {
    std::size_t hash = static_cast<std::size_t>(key.height);
    auto add = [&](std::size_t part) { hash = (hash ^ part) * 0x9e3779b97f4a7c15ull ^ hash >> 29; };
    for (Color c : {key.box.top, key.box.bottom, key.box.edge})
        add(std::size_t{c.red} << 24 | std::size_t{c.green} << 16 | std::size_t{c.blue} << 8 | c.alpha);
    // Counted in eighths, so radii of 4 and 4.1 share a hash. That is allowed, as only equal keys
    // must have equal hashes.
    add(static_cast<std::size_t>(key.box.radius * 8) << 8 | static_cast<std::size_t>(key.box.edgeWidth * 8));
    return hash;
}

const Boxes::Strip& Boxes::StripFor(const Key& key) {
    if (auto found = strips.find(key); found != strips.end())
        return found->second;

    const Look::Box& box = key.box;
    // The extra column leaves room for the soft rim. A radius of 6 and an edge of 1 give a cap of
    // 7; at a height of 40 the middle gets 128 columns, so the strip is 142 wide. The height must
    // not be 0 here, which Draw ensures.
    int cap = static_cast<int>(std::ceil(std::max(box.radius, box.edgeWidth))) + 1;
    int middle = std::clamp(PixelsOfAStretch / key.height, NarrowestStretch, WidestStretch), width = 2 * cap + middle;
    float halfWidth = static_cast<float>(width) / 2, halfHeight = static_cast<float>(key.height) / 2;
    Pixels pixels(width, key.height);
    for (int y = 0; y < key.height; y++) {
        float across = key.height > 1 ? static_cast<float>(y) / static_cast<float>(key.height - 1) : 0;
        FloatColor fill = Mix(box.top, box.bottom, across),
                   edge = Mix(box.edge, box.edge, 0); // the edge has no gradient
        std::uint32_t* row = &pixels.At(0, y);
        for (int x = 0; x < width; x++) {
            if (x > cap && x < cap + middle) {
                row[x] = row[cap];
                continue;
            }
            float outside =
                DistanceOutside(static_cast<float>(x) + 0.5f - halfWidth, static_cast<float>(y) + 0.5f - halfHeight,
                                halfWidth, halfHeight, box.radius);
            // Distances are taken at the pixel's middle: half a pixel inside counts as fully
            // covered, on the rim as half, half a pixel outside as not at all.
            float covered = std::clamp(0.5f - outside, 0.f, 1.f);
            float onEdge = edge.alpha * std::clamp(outside + box.edgeWidth + 0.5f, 0.f, 1.f);
            // The edge lies over the fill.
            float alpha = onEdge + fill.alpha * (1 - onEdge), part = alpha > 0 ? onEdge / alpha : 0;
            // The colours aren't multiplied by their alpha, so the edge counts by its share of the
            // joint alpha. With 0.5 for both edge and fill, that is 0.5 of 0.75, or two thirds.
            auto mix = [&](float f, float e) { return f + (e - f) * part; };
            row[x] = Pixel(
                {mix(fill.red, edge.red), mix(fill.green, edge.green), mix(fill.blue, edge.blue), alpha * covered});
        }
    }
    kept += pixels.all.size();
    return strips.emplace(key, Strip{paper.Make(pixels), cap, middle, pixels.all.size()}).first->second;
}

void Boxes::Trim(std::size_t pixels) {
    if (kept <= pixels)
        return;
    // A count of one means that only this map holds the texture. Strips held elsewhere stay, even
    // if they exceed the limit.
    std::erase_if(strips, [](const auto& strip) { return strip.second.texture.use_count() <= 1; });
    kept = 0;
    for (const auto& [key, strip] : strips)
        kept += strip.pixels;
}

void Boxes::Draw(const Look::Box& box, Rect place, float alpha) {
    auto [left, top, width, height] = Paper::Rounded(place);
    if (width <= 0 || height <= 0)
        return;
    Key key{box, height};
    // Larger radii would make the corners overlap: 16 becomes 10 in a box of 100 by 20. This comes
    // before the lookup, since the radius is part of the key.
    key.box.radius = std::min({box.radius, static_cast<float>(width) / 2, static_cast<float>(height) / 2});
    const Strip& strip = StripFor(key);
    Color tint{255, 255, 255, static_cast<Uint8>(std::lround(alpha * 255))};
    auto columns = [&, y = top, rows = height](int from, int to, int count, bool opaque) {
        paper.Put({strip.texture, {from, 0, count, rows}, {to, y, count, rows}, tint, opaque});
    };
    // A box narrower than both caps shows only their outer columns. With a width of 9 and a strip
    // cap of 7, each side gets 4 and the middle 1.
    int cap = std::min(strip.cap, width / 2), middle = width - 2 * cap;
    columns(0, left, cap, false);
    columns(2 * strip.cap + strip.middle - cap, left + width - cap, cap, false);
    // Without a fill, there is only the edge's upper and lower line here.
    bool hollow = !box.top.alpha && !box.bottom.alpha;
    // One row more than the edge, for its soft inner rim, but never over half the height, or the
    // two lines would overlap.
    int line = std::min(static_cast<int>(std::ceil(box.edgeWidth)) + 1, height / 2);
    // A middle of 300 with a stretch of 128 is put as 128, 128 and 44.
    for (int done = 0; done < middle; done += strip.middle) {
        int x = left + cap + done, count = std::min(strip.middle, middle - done);
        if (!hollow)
            columns(strip.cap, x, count, box.top.alpha == 255 && box.bottom.alpha == 255);
        else
            for (int y : {0, height - line})
                paper.Put({strip.texture, {strip.cap, y, count, line}, {x, top + y, count, line}, tint});
    }
}

void Boxes::DrawShadow(Rect place, float radius, float spread, Color color, float alpha) {
    int corner = static_cast<int>(std::ceil(radius)), reach = static_cast<int>(std::ceil(spread));
    // The single column and row in the middle can be enlarged to any length. A radius of 6 and a
    // spread of 4 give sides of 14 and a size of 29.
    int side = corner + 2 * reach, size = 2 * side + 1; // reaches inwards as far as outwards
    // Creates an empty entry at first use. The texture is painted white and coloured when put, so
    // one serves all colours.
    Texture& texture = shadows[{corner, reach}];
    if (!texture) {
        Pixels pixels(size, size);
        float half = static_cast<float>(size) / 2;
        for (int y = 0; y < size; y++)
            for (int x = 0; x < size; x++) {
                float outside =
                    DistanceOutside(static_cast<float>(x) + 0.5f - half, static_cast<float>(y) + 0.5f - half,
                                    half - spread, half - spread, radius + spread / 2);
                // Falls from 1 at the spread's length inside the rim to 0 as far outside, with a
                // half on the rim. The curve below flattens both ends, so that no border shows:
                // 0.25 becomes about 0.16.
                float part = std::clamp((spread - outside) / (2 * spread), 0.f, 1.f);
                pixels.At(x, y) = Pixel({255, 255, 255, part * part * (3 - 2 * part)});
            }
        texture = paper.Make(pixels);
    }
    color.alpha = static_cast<Uint8>(std::lround(alpha * color.alpha));
    int xs[4], ys[4], parts[4] = {0, side, side + 1, size};
    auto cuts = [&](int* cut, float start, float length) {
        cut[0] = static_cast<int>(std::lround(start)) - reach;
        cut[3] = static_cast<int>(std::lround(start + length)) + reach;
        // In a small box the sides meet halfway and the middle is empty. With a side of 14 and a
        // reach of 4, a start of 10 and a length of 8 give cuts at 6, 14, 14 and 22; a length of
        // 100 gives 6, 20, 100 and 114.
        cut[1] = std::min(cut[0] + side, (cut[0] + cut[3]) / 2);
        cut[2] = std::max(cut[3] - side, cut[1]);
    };
    cuts(xs, place.x, place.width);
    cuts(ys, place.y, place.height);
    for (int row = 0; row < 3; row++)
        for (int column = 0; column < 3; column++) {
            SDL_Rect from{parts[column], parts[row], parts[column + 1] - parts[column], parts[row + 1] - parts[row]};
            SDL_Rect to{xs[column], ys[row], xs[column + 1] - xs[column], ys[row + 1] - ys[row]};
            bool behindTheBox = row == 1 && column == 1;
            // Leaving out the middle saves the largest area, but a box that lets things shine
            // through has no shadow there.
            if (!behindTheBox)
                paper.Put({texture, from, to, color});
        }
}
