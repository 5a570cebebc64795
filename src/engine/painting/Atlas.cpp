/*
 * Hands out the place of a glyph in a given colour, drawing it onto a shared page at first use.
 * Find looks it up, and MakeRoom fills pages row by row. Trim and Clear discard everything at
 * once, which ends the references Find has returned.
 */
#include "engine/painting/Atlas.h"
#include <algorithm>
#include <bit>

namespace {

constexpr int PageSize = 512;
constexpr int Gap = 1; // or an enlarged glyph would show the rim of its neighbour

Pixels Coloured(const Glyph& glyph, Color color) {
    std::uint32_t hue = std::uint32_t{color.red} << 16 | std::uint32_t{color.green} << 8 | color.blue;
    Pixels pixels(glyph.width, glyph.height);
    // Ink is the opacity of a pixel, scaled by that of the colour: 128 of 255 in both gives 64.
    std::ranges::transform(glyph.ink, pixels.all.begin(),
                           [&](std::uint32_t ink) { return ink * color.alpha / 255 << 24 | hue; });
    return pixels;
}

}

std::size_t Atlas::Hash::operator()(const Key& key) const {
    return std::bit_cast<std::uintptr_t>(key.glyph) * 31 + std::bit_cast<std::uint32_t>(key.color);
}

const Atlas::Spot& Atlas::Find(Glyph& glyph, Color color) {
    // Keys hold glyph addresses, which mean nothing once the fonts have a new generation.
    if (generation != Fonts::Generation())
        Clear();
    auto [found, isNew] = spots.try_emplace({&glyph, color});
    Spot& spot = found->second;
    if (!isNew)
        return spot;
    Fonts::Draw(glyph);
    // A glyph without ink keeps its empty spot, so it is looked at only once.
    if (!glyph.ink.empty()) {
        spot = MakeRoom(glyph.width, glyph.height);
        SDL_UpdateTexture(spot.page.get(), &spot.place, Coloured(glyph, color).all.data(), glyph.width * 4);
    }
    return spot;
}

Atlas::Spot Atlas::MakeRoom(int width, int height) {
    if (left + width > PageSize) {
        top += rowHeight;
        left = rowHeight = 0;
    }
    if (!page || top + height > PageSize) {
        // The spots on the full page still hold it, so it lives on until Clear.
        page = paper.Make(Pixels(PageSize, PageSize));
        top = left = rowHeight = 0;
    }
    Spot spot{page, {left, top, width, height}};
    left += width + Gap;
    rowHeight = std::max(rowHeight, height + Gap);
    taken += static_cast<std::size_t>((width + Gap) * rowHeight);
    return spot;
}

void Atlas::Trim(std::size_t pixels) {
    if (taken > pixels)
        Clear();
}

void Atlas::Clear() {
    spots.clear();
    page = nullptr;
    taken = 0;
    generation = Fonts::Generation();
}
