/*
 * Boxes and shadows are computed pixel by pixel once, kept as textures and then copied in pieces
 * to fit each place. Draw() rounds the place, limits the radius and gets a strip from StripFor(),
 * which is as high as the box but has a fixed width, so boxes that differ only in width share it.
 * DrawShadow() cuts one square picture into nine parts and stretches the inner ones. Opacity is
 * set on the texture just before each copy, so fading makes no new textures.
 */
#include "engine/Boxes.h"
#include <SDL.h>
#include <algorithm>
#include <cmath>
#include <vector>

namespace {

// Growing and shrinking boxes leave their sizes behind; then all are made anew.
constexpr std::size_t MostStrips = 800;
// All columns between the corners are alike. Laying a stretch of them side by side is several times faster than
// enlarging one, where no graphics card does it.
constexpr int Middle = 128;

struct Light {
    float red, green, blue, alpha; // alpha 0 to 1
};

Light Mix(Color a, Color b, float part) {
    // The difference is taken as an int, so it may be negative when the second color is darker.
    // Colors stay 0 to 255, and only alpha is brought down to 0 to 1.
    auto mix = [&](std::uint8_t x, std::uint8_t y) { return static_cast<float>(x) + static_cast<float>(y - x) * part; };
    return {mix(a.red, b.red), mix(a.green, b.green), mix(a.blue, b.blue), mix(a.alpha, b.alpha) / 255};
}

// How far a point lies outside a round-cornered box whose middle is the origin; negative inside.
float Outside(float x, float y, float halfWidth, float halfHeight, float radius) {
    // Moves the corner to the center of its rounding. With half sizes 50 and 20 and radius 10, the
    // point (50, 0) gives dx 10 and dy -10, so 10 + 0 - 10 = 0, right on the border; the middle
    // gives -20.
    float dx = std::abs(x) - halfWidth + radius, dy = std::abs(y) - halfHeight + radius;
    return std::hypot(std::max(dx, 0.f), std::max(dy, 0.f)) + std::min(std::max(dx, dy), 0.f) - radius;
}

std::uint32_t Pixel(Light light) {
    // Adding a half before the cast cuts off the fraction rounds to the nearest value; the clamp
    // keeps 255 from spilling into the next channel.
    auto byte = [](float value) { return static_cast<std::uint32_t>(std::clamp(value + 0.5f, 0.f, 255.f)); };
    return byte(light.alpha * 255) << 24 | byte(light.red) << 16 | byte(light.green) << 8 | byte(light.blue);
}

SDL_Texture* MakeTexture(SDL_Renderer* renderer, const std::vector<std::uint32_t>& pixels, int width, int height) {
    SDL_Texture* texture =
        SDL_CreateTexture(renderer, SDL_PIXELFORMAT_ARGB8888, SDL_TEXTUREACCESS_STATIC, width, height);
    if (!texture)
        return nullptr;
    SDL_UpdateTexture(texture, nullptr, pixels.data(), width * 4);
    // Without blending, the transparent pixels around the round corners would overwrite what lies
    // behind.
    SDL_SetTextureBlendMode(texture, SDL_BLENDMODE_BLEND);
    return texture;
}

}

std::size_t Boxes::Hash::operator()(const Key& key) const {
    std::size_t hash = static_cast<std::size_t>(key.height);
    auto add = [&](std::size_t part) { hash = (hash ^ part) * 0x9e3779b97f4a7c15ull ^ hash >> 29; };
    for (Color c : {key.box.top, key.box.bottom, key.box.edge})
        add(std::size_t{c.red} << 24 | std::size_t{c.green} << 16 | std::size_t{c.blue} << 8 | c.alpha);
    // Radius and edge width count in eighths, so 10.05 and 10.1 hash alike; the key's operator==
    // still tells them apart.
    add(static_cast<std::size_t>(key.box.radius * 8) << 8 | static_cast<std::size_t>(key.box.edgeWidth * 8));
    return hash;
}

Boxes::~Boxes() {
    Clear();
    for (auto& [key, texture] : shadows)
        SDL_DestroyTexture(texture);
}

void Boxes::Clear() {
    for (auto& [key, strip] : strips)
        SDL_DestroyTexture(strip.texture);
    strips.clear();
}

const Boxes::Strip& Boxes::StripFor(const Key& key) {
    if (auto found = strips.find(key); found != strips.end())
        return found->second;
    // Clearing comes before the new strip is added, so the returned reference holds until a later
    // call clears the strips.
    if (strips.size() >= MostStrips)
        Clear();

    const Look::Box& box = key.box;
    // The extra column lies past the rounding and the edge, so it looks like the rest of the
    // middle. Radius 10 and edge width 1 give a cap of 11 and a width of 150.
    int cap = static_cast<int>(std::ceil(std::max(box.radius, box.edgeWidth))) + 1, width = 2 * cap + Middle;
    float halfWidth = static_cast<float>(width) / 2, halfHeight = static_cast<float>(key.height) / 2;
    std::vector<std::uint32_t> pixels(static_cast<std::size_t>(width * key.height));
    for (int y = 0; y < key.height; y++) {
        // Dividing by height - 1 gives the last row exactly the bottom color. A box one pixel high
        // would divide by zero, so it takes the top color.
        float across = key.height > 1 ? static_cast<float>(y) / static_cast<float>(key.height - 1) : 0;
        Light fill = Mix(box.top, box.bottom, across), edge = Mix(box.edge, box.edge, 0);
        std::uint32_t* row = &pixels[static_cast<std::size_t>(y * width)];
        for (int x = 0; x < width; x++) {
            // Column `cap` is computed and the 127 after it are copied from it, which makes 128
            // equal columns; the right cap begins at cap + Middle.
            if (x > cap && x < cap + Middle) {
                row[x] = row[cap];
                continue;
            }
            float outside = Outside(static_cast<float>(x) + 0.5f - halfWidth, static_cast<float>(y) + 0.5f - halfHeight,
                                    halfWidth, halfHeight, box.radius);
            // Measured at the pixel's middle, the distance becomes coverage: a pixel centered on
            // the border is half covered. With an edge width of 1, the outermost straight row lies
            // at -0.5 and is all edge, and the next, at -1.5, is all fill.
            float covered = std::clamp(0.5f - outside, 0.f, 1.f);
            float onEdge = edge.alpha * std::clamp(outside + box.edgeWidth + 0.5f, 0.f, 1.f);
            // The edge lies over the fill.
            float alpha = onEdge + fill.alpha * (1 - onEdge), part = alpha > 0 ? onEdge / alpha : 0;
            // The blend isn't premultiplied, so the colors are weighted by the edge's share of the
            // alpha. An edge of 0.5 over a fill of 0.5 gives alpha 0.75, two thirds of it edge.
            auto mix = [&](float f, float e) { return f + (e - f) * part; };
            row[x] = Pixel(
                {mix(fill.red, edge.red), mix(fill.green, edge.green), mix(fill.blue, edge.blue), alpha * covered});
        }
    }
    return strips.emplace(key, Strip{MakeTexture(renderer, pixels, width, key.height), cap}).first->second;
}

void Boxes::Draw(const Look::Box& box, Rect place, float alpha) {
    int left = static_cast<int>(std::lround(place.x)), top = static_cast<int>(std::lround(place.y));
    // Both sides are rounded, not the width, so boxes that touch share a side without gap or
    // overlap: x 10.4 and width 20.3 reach from 10 to 31.
    int width = static_cast<int>(std::lround(place.x + place.width)) - left;
    int height = static_cast<int>(std::lround(place.y + place.height)) - top;
    if (width <= 0 || height <= 0)
        return;
    Key key{box, height};
    // A radius above half the box would make the corners overlap. It is limited before the lookup,
    // because the strip's pixels depend on it.
    key.box.radius = std::min({box.radius, static_cast<float>(width) / 2, static_cast<float>(height) / 2});
    const Strip& strip = StripFor(key);
    SDL_SetTextureAlphaMod(strip.texture, static_cast<Uint8>(std::lround(alpha * 255)));
    // A box narrower than two caps takes only the outermost columns of each: with a cap of 11, a
    // width of 15 is drawn as 7 + 1 + 7.
    int cap = std::min(strip.cap, width / 2), middle = width - 2 * cap;
    SDL_Rect from{0, 0, cap, height}, to{left, top, cap, height};
    SDL_RenderCopy(renderer, strip.texture, &from, &to);
    from = {2 * strip.cap + Middle - cap, 0, cap, height};
    to = {left + width - cap, top, cap, height};
    SDL_RenderCopy(renderer, strip.texture, &from, &to);
    // A middle of 278 pixels is laid as 128, 128 and 22.
    for (int done = 0; done < middle; done += Middle) {
        int part = std::min(Middle, middle - done);
        from = {strip.cap, 0, part, height};
        to = {left + cap + done, top, part, height};
        SDL_RenderCopy(renderer, strip.texture, &from, &to);
    }
}

void Boxes::DrawShadow(Rect place, float radius, float spread, Color color, float alpha) {
    int corner = static_cast<int>(std::ceil(radius)), reach = static_cast<int>(std::ceil(spread));
    int side = corner + 2 * reach, size = 2 * side + 1; // reaches inwards as far as outwards
    // The key holds only the rounded-up radius and spread; color and opacity are set for each
    // drawing, so shadows of all colors share a picture.
    SDL_Texture*& texture = shadows[{corner, reach}];
    if (!texture) {
        std::vector<std::uint32_t> pixels(static_cast<std::size_t>(size * size));
        float half = static_cast<float>(size) / 2;
        for (int y = 0; y < size; y++)
            for (int x = 0; x < size; x++) {
                float outside = Outside(static_cast<float>(x) + 0.5f - half, static_cast<float>(y) + 0.5f - half,
                                        half - spread, half - spread, radius + spread / 2);
                // Falls from 1 at `spread` inside the border through a half on it to 0 at `spread`
                // outside, then is smoothed at both ends. The spread must be above 0 because of
                // the division; Brush::DrawBox checks that.
                float part = std::clamp((spread - outside) / (2 * spread), 0.f, 1.f);
                pixels[static_cast<std::size_t>(y * size + x)] = Pixel({255, 255, 255, part * part * (3 - 2 * part)});
            }
        texture = MakeTexture(renderer, pixels, size, size);
    }
    SDL_SetTextureColorMod(texture, color.red, color.green, color.blue);
    SDL_SetTextureAlphaMod(texture, static_cast<Uint8>(std::lround(alpha * color.alpha)));
    int xs[4], ys[4], parts[4] = {0, side, side + 1, size};
    auto cuts = [&](int* cut, float start, float length) {
        cut[0] = static_cast<int>(std::lround(start)) - reach;
        cut[3] = static_cast<int>(std::lround(start + length)) + reach;
        // In a small place the corners stop at the middle and are squeezed instead of overlapping.
        // Otherwise, x 100, width 200, radius 10 and spread 6 give the cuts 94, 116, 284 and 306.
        cut[1] = std::min(cut[0] + side, (cut[0] + cut[3]) / 2);
        cut[2] = std::max(cut[3] - side, cut[1]);
    };
    cuts(xs, place.x, place.width);
    cuts(ys, place.y, place.height);
    for (int row = 0; row < 3; row++)
        for (int column = 0; column < 3; column++) {
            SDL_Rect from{parts[column], parts[row], parts[column + 1] - parts[column], parts[row + 1] - parts[row]};
            SDL_Rect to{xs[column], ys[row], xs[column + 1] - xs[column], ys[row + 1] - ys[row]};
            // The middle part is left out, or it would darken a box that is partly transparent.
            bool behindTheBox = row == 1 && column == 1;
            if (to.w > 0 && to.h > 0 && !behindTheBox)
                SDL_RenderCopy(renderer, texture, &from, &to);
        }
}
