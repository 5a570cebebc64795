/*
 * Paints soft-edged strokes and lights into a picture in memory. Dab and Glow each give Around a
 * function that mixes one pixel's tone; Around picks the pixels and stores the answers. The buffer
 * holds ten bits for each colour part until Finish rewrites it in place with eight and an alpha,
 * so Finish has to come last.
 */
#include "engine/painting/Silk.h"
#include "engine/painting/Noise.h"
#include <algorithm>
#include <cmath>
#include <numbers>

// Rotates about the axis of greys, so the sum of the parts stays the same. At 120 degrees, pure
// red has kept -0.5, grey 0.5 and moved 0.5, and becomes pure green. Other angles can give parts
// outside 0 to 1, which Set clamps.
Tone Tone::Turned(float degrees) const {
    float angle = degrees * std::numbers::pi_v<float> / 180, kept = std::cos(angle);
    float grey = (red + green + blue) / 3 * (1 - kept), moved = std::sin(angle) / std::numbers::sqrt3_v<float>;
    return {red * kept + grey + (blue - green) * moved, green * kept + grey + (red - blue) * moved,
            blue * kept + grey + (green - red) * moved};
}

template <class Paint>
void Silk::Around(Point a, Point b, float reach, Paint paint) {
    // Clamping before the cast keeps far-off places from overflowing an int; a touch wholly
    // outside leaves the loops empty.
    auto within = [](float at, int size) { return static_cast<int>(std::clamp(at, 0.f, static_cast<float>(size))); };
    int left = within(std::min(a.x, b.x) - reach - 1, Width()), right = within(std::max(a.x, b.x) + reach + 2, Width());
    int bottom = within(std::max(a.y, b.y) + reach + 2, Height());
    for (int y = within(std::min(a.y, b.y) - reach - 1, Height()); y < bottom; y++)
        for (int x = left; x < right; x++)
            Set(x, y, paint(Point{static_cast<float>(x) + 0.5f - a.x, static_cast<float>(y) + 0.5f - a.y}, At(x, y)));
}

void Silk::Dab(const Touch& touch, Tone tone, float amount) {
    Point way{touch.to.x - touch.from.x, touch.to.y - touch.from.y};
    // This is the squared length. Its floor avoids a division by zero when a touch ends where it
    // starts, which then gives a round dot.
    float length = std::max(way.x * way.x + way.y * way.y, 1e-6f);
    Around(touch.from, touch.to, std::max(touch.first, touch.last) + touch.belly, [&](Point at, Tone below) {
        float part = std::clamp((at.x * way.x + at.y * way.y) / length, 0.f, 1.f);
        // The belly counts fully halfway and not at all at the ends: from 2 to 4 with a belly of
        // 1, the middle gets 3 + 1 = 4.
        float half = touch.first + (touch.last - touch.first) * part + touch.belly * 4 * part * (1 - part);
        float away = std::hypot(at.x - way.x * part, at.y - way.y * part);
        // What is thinner than a pixel is paler instead.
        return below.Washed(tone, amount * std::clamp(half + 0.5f - away, 0.f, std::min(1.f, 2 * half)));
    });
}

void Silk::Glow(Point middle, float reach, Tone tone) {
    Around(middle, middle, reach, [&](Point at, Tone below) {
        float near = std::max(0.f, 1 - (at.x * at.x + at.y * at.y) / (reach * reach));
        return below + tone * (near * near * near * near);
    });
}

Pixels Silk::Finish(float corner) && {
    // Distance along one axis from the centre of the corner's circle, 0 past the corner: with a
    // radius of 10, pixel 0 gives 9.5.
    auto inCorner = [&](int at, int size) {
        return std::max(0.f, corner - static_cast<float>(std::min(at, size - 1 - at)) - 0.5f);
    };
    for (int y = 0; y < Height(); y++)
        for (int x = 0; x < Width(); x++) {
            Tone tone = At(x, y);
            // The grain varies the rounding from pixel to pixel, so that going down to eight bits
            // leaves no visible bands.
            float grain = noise::Chance(0, y * Width() + x) * 0.999f;
            auto byte = [&](float part) { return static_cast<std::uint32_t>(part * 255 + grain); };
            float dx = inCorner(x, Width()), dy = inCorner(y, Height());
            float covered = dx > 0 && dy > 0 ? std::clamp(corner + 0.5f - std::hypot(dx, dy), 0.f, 1.f) : 1;
            pixels.At(x, y) = static_cast<std::uint32_t>(covered * 255) << 24 | byte(tone.red) << 16 |
                              byte(tone.green) << 8 | byte(tone.blue);
        }
    return std::move(pixels);
}
