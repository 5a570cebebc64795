/*
 * Everything on the screen is turned here into copies of SDL textures. A sprite becomes either a
 * picture from a file or a seal and a character; the seal goes to `boxes`, and the character takes
 * the same way as other text, through DrawText() and DrawGlyph() to PageOf(), which brings the
 * glyph pages of Fonts to the renderer. Glyph pages, pictures and the ground are kept between
 * frames and belong to the brush. The clip is shared by all drawing, and DrawText() also uses it
 * to pass over lines that can't be seen.
 */
#include "engine/Brush.h"
#include "engine/Log.h"
#include "engine/Sprites.h"
#include <SDL_image.h>
#include <algorithm>
#include <cmath>

namespace {

constexpr Color GroundDark{12, 16, 20}, GroundLight{34, 49, 58};
constexpr float LightReaches = 0.52f; // down the screen
constexpr Color OutlineColor{8, 11, 14, 225};

SDL_Rect Rounded(Rect place) {
    int x = static_cast<int>(std::lround(place.x)), y = static_cast<int>(std::lround(place.y));
    // The far sides are rounded rather than the sizes, as in Boxes::Draw, so that places that
    // touch still touch in whole pixels.
    return {x, y, static_cast<int>(std::lround(place.x + place.width)) - x,
            static_cast<int>(std::lround(place.y + place.height)) - y};
}

Rect Common(Rect a, Rect b) {
    float x = std::max(a.x, b.x), y = std::max(a.y, b.y);
    // Places that don't meet give a size of 0, never a negative one.
    return {x, y, std::max(0.f, std::min(a.x + a.width, b.x + b.width) - x),
            std::max(0.f, std::min(a.y + a.height, b.y + b.height) - y)};
}

// The night ink, a little lighter where the light falls in.
std::vector<Uint32> GroundPixels(int width, int height) {
    std::vector<Uint32> pixels(static_cast<std::size_t>(width) * static_cast<std::size_t>(height));
    std::vector<float> aside(static_cast<std::size_t>(width));
    for (int x = 0; x < width; x++) {
        // Squared, this is 0 in the middle column and about 0.39 at the sides, so the light fades
        // towards both.
        float dx = (static_cast<float>(x) / static_cast<float>(width) - 0.5f) * 1.25f;
        aside[static_cast<std::size_t>(x)] = dx * dx;
    }
    Uint32 noise = 1;
    for (int y = 0; y < height; y++) {
        float down = static_cast<float>(y) / static_cast<float>(height) / LightReaches;
        for (int x = 0; x < width; x++) {
            // The light is 0.75 at the top middle, about 0.28 in the top corners and 0 from 52
            // percent of the height down.
            float dark = std::min(1.f, aside[static_cast<std::size_t>(x)] + down * down);
            float light = (1 - dark) * (1 - dark) * 0.75f;
            // A little noise, or the slow gradient shows its steps.
            noise = noise * 1664525 + 1013904223;
            // The upper bits of the generator are used because its low ones repeat soon. The grain
            // is 0 to just under 1 and is added before the fraction is cut off: a red of 28.5
            // becomes 28 or 29 about equally often. The fixed start makes the same ground each
            // time.
            float grain = static_cast<float>(noise >> 16) / 65536;
            auto part = [&](Uint8 from, Uint8 to) {
                return static_cast<Uint32>(static_cast<float>(from) + static_cast<float>(to - from) * light + grain);
            };
            pixels[static_cast<std::size_t>(y) * static_cast<std::size_t>(width) + static_cast<std::size_t>(x)] =
                0xff000000 | part(GroundDark.red, GroundLight.red) << 16 |
                part(GroundDark.green, GroundLight.green) << 8 | part(GroundDark.blue, GroundLight.blue);
        }
    }
    return pixels;
}

Uint8 Byte(float part) {
    return static_cast<Uint8>(std::lround(std::clamp(part, 0.f, 1.f) * 255));
}

}

Brush::~Brush() {
    // The brush must go before its renderer, since SDL_DestroyRenderer frees the renderer's
    // textures as well.
    for (Page& page : pages)
        SDL_DestroyTexture(page.texture);
    for (auto& [file, picture] : pictures)
        SDL_DestroyTexture(picture);
    SDL_DestroyTexture(ground);
}

void Brush::DrawGround(int width, int height) {
    // The pixels are computed anew only when the size changes, as that is far too slow for each
    // frame.
    if (!ground || groundWidth != width || groundHeight != height) {
        SDL_DestroyTexture(ground);
        groundWidth = width;
        groundHeight = height;
        auto pixels = GroundPixels(width, height);
        ground = SDL_CreateTexture(renderer, SDL_PIXELFORMAT_ARGB8888, SDL_TEXTUREACCESS_STATIC, width, height);
        SDL_UpdateTexture(ground, nullptr, pixels.data(), width * 4);
        // The ground is opaque, so it can replace what was there without blending.
        SDL_SetTextureBlendMode(ground, SDL_BLENDMODE_NONE);
    }
    SDL_RenderCopy(renderer, ground, nullptr, nullptr);
}

void Brush::DrawBox(const Look& look, Rect place, float scale, float alpha) {
    // The shadow comes first, so that the box lies over it.
    if (look.shadow.alpha && look.spread > 0)
        boxes.DrawShadow(place, look.box.radius * scale, look.spread * scale, look.shadow, alpha);
    if (look.line == InTheMiddle)
        return DrawBox(look.box, place, scale, alpha);
    // For the other line positions the edge doesn't run around the box: the fill is drawn without
    // it, and then a flat bar in the edge's color at the top or bottom.
    Look::Box fill = look.box;
    fill.edge = {0, 0, 0, 0};
    DrawBox(fill, place, scale, alpha);
    // Whole pixels, and at least one, keep the line crisp: a scale of 1.4 gives 1 and 2.6 gives 3.
    float line = std::max(1.f, std::round(scale));
    DrawBox({look.box.edge, look.box.edge, {0, 0, 0, 0}, 0, 1},
            {place.x, look.line == AtTop ? place.y : place.y + place.height - line, place.width, line}, scale, alpha);
}

void Brush::DrawBox(Look::Box box, Rect place, float scale, float alpha) {
    if (!box.Seen())
        return;
    box.radius *= scale;
    // Even a width of 0 becomes 1 here, so a box without an edge needs an edge color with alpha 0.
    box.edgeWidth = std::max(1.f, std::round(box.edgeWidth * scale));
    boxes.Draw(box, place, alpha);
}

Rect Brush::Clip(Rect place) {
    Rect before = clip;
    // The new clip can only shrink the current one, so nested areas stay inside their parents. The
    // caller hands the returned place to SetClip() to go back.
    SetClip(Common(clip, place));
    return before;
}

void Brush::SetClip(Rect place) {
    clip = place;
    SDL_Rect rounded = Rounded(place);
    // A width of a million or more, as at the start, stands for no clip at all, which SDL takes as
    // a null pointer.
    SDL_RenderSetClipRect(renderer, clip.width >= 1e6f ? nullptr : &rounded);
}

SDL_Texture* Brush::PageOf(Glyph& glyph) {
    // A new generation makes the copied pages useless, so all are dropped before a glyph is looked
    // up.
    if (generation != Fonts::Generation()) {
        for (Page& page : pages)
            SDL_DestroyTexture(page.texture);
        pages.clear();
        generation = Fonts::Generation();
    }
    // This must be read before Fonts::Draw(), after which the glyph no longer counts as new.
    bool isNew = !glyph.drawn;
    Fonts::Draw(glyph);
    if (glyph.page < 0)
        return nullptr;
    // The list only grows here, so pages already copied keep their textures and versions.
    pages.resize(std::max(pages.size(), Fonts::Pages().size()));
    Page& page = pages[static_cast<std::size_t>(glyph.page)];
    const Fonts::Page& source = Fonts::Pages()[static_cast<std::size_t>(glyph.page)];
    if (page.version == source.version)
        return page.texture;
    const SDL_Surface& picture = *source.picture;
    if (!page.texture) {
        page.texture =
            SDL_CreateTexture(renderer, SDL_PIXELFORMAT_ARGB8888, SDL_TEXTUREACCESS_STATIC, picture.w, picture.h);
        SDL_SetTextureBlendMode(page.texture, SDL_BLENDMODE_BLEND);
    }
    SDL_Rect part{glyph.x, glyph.y, glyph.width, glyph.height};
    // If the glyph is new and the copy is just one version behind, its rectangle is enough. From
    // version 7 to 8 only that part is sent; from 7 to 9 something else has changed too, so the
    // whole page is.
    bool onlyThisOne = isNew && page.version == source.version - 1;
    auto* pixels = static_cast<const Uint8*>(picture.pixels);
    SDL_UpdateTexture(page.texture, onlyThisOne ? &part : nullptr,
                      onlyThisOne ? pixels + part.y * picture.pitch + part.x * 4 : pixels, picture.pitch);
    page.version = source.version;
    return page.texture;
}

void Brush::DrawGlyph(Glyph& glyph, float pen, float baseline, Color color, float enlarged, float alpha) {
    SDL_Texture* page = PageOf(glyph);
    if (!page)
        return;
    // Glyphs of all colors share a page, so color and opacity are set again before each copy.
    SDL_SetTextureColorMod(page, color.red, color.green, color.blue);
    SDL_SetTextureAlphaMod(page, Byte(alpha * static_cast<float>(color.alpha) / 255));
    SDL_Rect from{glyph.x, glyph.y, glyph.width, glyph.height};
    if (enlarged == 1) {
        // Only the pen is rounded, and the size stays the glyph's own, so each pixel of the page
        // falls on one of the screen. Pen 10.6 and left 2 give x 13.
        SDL_Rect to{static_cast<int>(std::lround(pen)) + glyph.left,
                    static_cast<int>(std::lround(baseline)) + glyph.top, glyph.width, glyph.height};
        SDL_RenderCopy(renderer, page, &from, &to);
        return;
    }
    SDL_Rect to =
        Rounded({pen + static_cast<float>(glyph.left) * enlarged, baseline + static_cast<float>(glyph.top) * enlarged,
                 static_cast<float>(glyph.width) * enlarged, static_cast<float>(glyph.height) * enlarged});
    SDL_RenderCopy(renderer, page, &from, &to);
}

void Brush::DrawText(const TextShape& text, Rect place, const Ink& ink) {
    // What is higher than its place begins at the top.
    float room = std::max(0.f, place.height - text.Height() * ink.enlarged);
    // In a place 40 high, a text of 24 begins 8 lower when centered and 16 lower at the end.
    float top = place.y + std::round(ink.cross == Along::Center ? room / 2 : ink.cross == Along::End ? room : 0);
    auto draw = [&](bool outline) {
        for (const TextShape::Line& line : text.Lines()) {
            float y = top + line.top * ink.enlarged;
            // The lines run downwards, so after the first one below the clip the rest can be left
            // out; those above it are only skipped.
            if (y > clip.y + clip.height)
                break;
            if (y + line.height * ink.enlarged < clip.y)
                continue;
            float free = place.width - line.width * ink.enlarged;
            // A centered line that is too wide begins at the left side of its place, while one
            // aligned to the end sticks out on the left: a line of 120 in a place of 100 starts at
            // -20.
            float pen = place.x + (ink.align == Along::Center ? std::max(0.f, free / 2)
                                   : ink.align == Along::End  ? free
                                                              : 0);
            float baseline = top + line.baseline * ink.enlarged;
            auto put = [&](Glyph& glyph, Color color) {
                DrawGlyph(outline ? Fonts::Outlined(glyph) : glyph, pen, baseline, outline ? OutlineColor : color,
                          ink.enlarged, ink.alpha);
                // Both passes advance by the plain glyph, not the outlined one, so letters and
                // outlines stay in step.
                pen += glyph.advance * ink.enlarged;
            };
            for (const TextShape::Letter* letter = line.first; letter != line.last; letter++)
                put(*letter->glyph, letter->colored ? letter->color : ink.color);
            if (line.cut)
                put(text.CutSign(), ink.color);
        }
    };
    // All outlines are drawn before the first letter, or an outline would cover part of the letter
    // before it.
    if (ink.outlined)
        draw(true);
    draw(false);
}

void Brush::DrawCharacter(std::string_view character, Rect place, float size, Color color, float alpha) {
    TextShape shape;
    shape.SetFormat(size / Fonts::Scale(), false);
    shape.SetText(character);
    // The width is practically unlimited, so the text isn't broken or cut to fit.
    shape.Fit(1e6f);
    DrawText(shape, place, {color, Along::Center, Along::Center, false, 1, alpha});
}

void Brush::DrawSprite(std::string_view path, Rect place, float scale, Color color, float alpha, float character) {
    const Sprite& sprite = Sprites::Get(path);
    if (!sprite.file.empty()) {
        SDL_Texture* picture = Picture(sprite.file);
        // A picture is stretched over the whole place, whatever its own proportions; `scale` and
        // `character` don't matter to it.
        SDL_Rect to = Rounded(place);
        SDL_SetTextureColorMod(picture, color.red, color.green, color.blue);
        SDL_SetTextureAlphaMod(picture, Byte(alpha * static_cast<float>(color.alpha) / 255));
        SDL_RenderCopy(renderer, picture, nullptr, &to);
        return;
    }
    float side = std::min(place.width, place.height);
    const Look& seal = Styles::Get("", sprite.seal);
    if (character == 0 && !sprite.seal.empty()) {
        // The seal is a centered square: a place of 60 by 40 gives a side of 40, moved 10 to the
        // right.
        place = {place.x + (place.width - side) / 2, place.y + (place.height - side) / 2, side, side};
        if (sprite.character.empty() && sprite.color) { // a frame
            Look frame = seal;
            frame.box.edge = *sprite.color;
            // The shadow takes the sprite's color but keeps the strength that the seal's style
            // gives it.
            frame.shadow = {sprite.color->red, sprite.color->green, sprite.color->blue, seal.shadow.alpha};
            DrawBox(frame, place, scale, alpha);
        } else {
            DrawBox(seal, place, scale, alpha);
        }
    }
    if (sprite.character.empty())
        return;
    // The default Color means that no tint was asked for. Then the sprite's own color counts,
    // after it the seal's, and last a fixed pale yellow.
    bool tinted = color != Color{};
    DrawCharacter(sprite.character, place, std::round(side * (character > 0 ? character : seal.character)),
                  tinted ? color : sprite.color.value_or(seal.color.value_or(Color{255, 242, 207})), alpha);
}

SDL_Texture* Brush::Picture(const std::string& file) {
    auto [place, isNew] = pictures.try_emplace(file);
    if (isNew) {
        // A failed load is stored as null as well, so a broken file is tried and logged once, not
        // in each frame.
        place->second = IMG_LoadTexture(renderer, file.c_str());
        if (!place->second)
            Log::Error("the picture can't be read: " + file + ": " + IMG_GetError());
    }
    return place->second;
}
