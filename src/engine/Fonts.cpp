/*
 * Turns characters into white pictures on atlas pages through SDL_ttf and keeps them by letter,
 * pixel size and face. Get makes an entry with its advance alone, and Draw renders the picture
 * later, so measuring a text renders nothing. One scale turns units into pixels; changing it frees
 * all glyphs and pages, after which references handed out before are dead and Generation has a new
 * value to compare with.
 */
#include "engine/Fonts.h"
#include "engine/Log.h"
#include <SDL_ttf.h>
#include <algorithm>
#include <array>
#include <cmath>
#include <string>
#include <unordered_map>

struct Glyph::Source {
    char32_t letter;
    int pixels;
    int face;
};

namespace {

constexpr int PageSize = 1024;
constexpr auto FontFolder = "/usr/share/fonts/";

struct Key {
    char32_t letter;
    std::uint16_t pixels;
    std::uint8_t face;
    bool operator==(const Key&) const = default;
};
struct Hash {
    std::size_t operator()(const Key& key) const {
        // Letter, size and face take separate bits: 'A' in 20 pixels and bold gives 65 << 16 ^ 160
        // ^ 1 = 4260001. The product spreads them, and the shift drops its low bits, which are
        // mixed least.
        return (static_cast<std::size_t>(key.letter) << 16 ^ key.pixels << 3 ^ key.face) * 0x9e3779b97f4a7c15ull >> 20;
    }
};

// The glyph points to the source beside it. That holds because an unordered_map doesn't move its
// elements when it grows.
struct Entry {
    Glyph glyph;
    Glyph::Source source;
};

struct Faces {
    // In the order they are asked for a character.
    std::array<TTF_Font*, 3> plain{}, bold{};
};

float scale = 1;
int generation = 0;
// They live as long as the program: texts may end after the statics of other files.
auto& glyphs = *new std::unordered_map<Key, Entry, Hash>;
auto& pages = *new std::vector<Fonts::Page>;

TTF_Font* Open(const char* file) {
    TTF_Font* font = TTF_OpenFont((std::string(FontFolder) + file).c_str(), 16);
    if (!font)
        Log::Error("a font is missing: " + std::string(file) + ": " + TTF_GetError());
    else
        TTF_SetFontHinting(font, TTF_HINTING_LIGHT_SUBPIXEL);
    return font;
}

Faces& AllFaces() {
    static Faces faces = [] {
        if (!TTF_WasInit() && TTF_Init() != 0)
            Log::Error(std::string("no fonts: ") + TTF_GetError());
        TTF_Font* fallback = Open("opentype/unifont/unifont.otf");
        TTF_Font* emoji = Open("opentype/unifont/unifont_upper.otf"); // which players type
        return Faces{{Open("truetype/lxgw-wenkai/LXGWWenKai-Regular.ttf"), fallback, emoji},
                     {Open("truetype/lxgw-wenkai/LXGWWenKai-Bold.ttf"), fallback, emoji}};
    }();
    return faces;
}

// The font that has the character, set to the size.
TTF_Font* FontFor(const Glyph::Source& source) {
    Faces& faces = AllFaces();
    // A font that failed to open is null and is passed over, so the next one is asked.
    for (TTF_Font* font : source.face& Fonts::Bold ? faces.bold : faces.plain) {
        if (!font || !TTF_GlyphIsProvided32(font, source.letter))
            continue;
        // One font object serves all sizes, so the size must be set anew before each measuring or
        // drawing.
        TTF_SetFontSize(font, source.pixels);
        return font;
    }
    return nullptr;
}

// A place on the atlas, in rows.
Fonts::Page& MakeRoom(int width, int height) {
    // Only the last page is filled. With 1000 of 1024 pixels used in a row, a glyph 30 wide starts
    // a new row below the highest glyph of the old one. The reference returned holds until another
    // page is added.
    if (!pages.empty()) {
        Fonts::Page& page = pages.back();
        if (page.left + width > PageSize) {
            page.top += page.height;
            page.left = page.height = 0;
        }
        if (page.top + height <= PageSize)
            return page;
    }
    Fonts::Page page;
    page.picture = SDL_CreateRGBSurfaceWithFormat(0, PageSize, PageSize, 32, SDL_PIXELFORMAT_ARGB8888);
    return pages.emplace_back(page);
}

// The part of a picture that isn't empty: less to copy each time it is drawn.
SDL_Rect Inked(SDL_Surface* picture) {
    // An empty picture keeps these starting values and gets a negative width: 10 pixels wide, it
    // yields -1 - 10 + 1 = -10. Callers must check for that.
    int left = picture->w, right = -1, top = picture->h, bottom = -1;
    for (int y = 0; y < picture->h; y++) {
        auto* row = reinterpret_cast<const Uint32*>(static_cast<const Uint8*>(picture->pixels) + y * picture->pitch);
        for (int x = 0; x < picture->w; x++)
            if (row[x] >> 24) {
                left = std::min(left, x);
                right = std::max(right, x);
                top = std::min(top, y);
                bottom = y;
            }
    }
    return {left, top, right - left + 1, bottom - top + 1};
}

}

void Fonts::SetScale(float pixelsOfAUnit) {
    if (scale == pixelsOfAUnit)
        return;
    scale = pixelsOfAUnit;
    generation++;
    glyphs.clear();
    for (Page& page : pages)
        SDL_FreeSurface(page.picture);
    pages.clear();
}

float Fonts::Scale() {
    return scale;
}

int Fonts::Generation() {
    return generation;
}

const std::vector<Fonts::Page>& Fonts::Pages() {
    return pages;
}

bool Fonts::Has(char32_t letter) {
    return std::ranges::any_of(AllFaces().plain,
                               [&](TTF_Font* font) { return font && TTF_GlyphIsProvided32(font, letter); });
}

Glyph& Fonts::Get(char32_t letter, float size, int face) {
    // Sizes that round to the same number of pixels share one glyph: at scale 2.5, both 14 and
    // 14.1 give 35. The upper limit also keeps the size within the key's 16 bits.
    int pixels = std::clamp(static_cast<int>(std::lround(size * scale)), 4, 400);
    auto [place, isNew] =
        glyphs.try_emplace({letter, static_cast<std::uint16_t>(pixels), static_cast<std::uint8_t>(face)});
    Entry& entry = place->second;
    if (isNew) {
        entry.source = {letter, pixels, face};
        entry.glyph.source = &entry.source;
        TTF_Font* font = FontFor(entry.source);
        // Without a font or its metrics, the character takes a square's width.
        int advance = pixels;
        if (font && TTF_GlyphMetrics32(font, letter, nullptr, nullptr, nullptr, nullptr, &advance) != 0)
            advance = pixels;
        entry.glyph.advance = static_cast<float>(advance);
    }
    return entry.glyph;
}

void Fonts::Draw(Glyph& glyph) {
    if (glyph.drawn)
        return;
    // Set before anything can fail, so that a character without a picture isn't tried again at
    // every call.
    glyph.drawn = true;
    const Glyph::Source& source = *glyph.source;
    TTF_Font* font = source.letter > ' ' && source.letter != 0x3000 ? FontFor(source) : nullptr;
    if (!font)
        return;
    // One unit of the canvas wide, but at least a pixel: scale 2.4 gives 2, scale 0.4 gives 1.
    int outline = source.face & Outline ? std::max(1, static_cast<int>(std::lround(scale))) : 0;
    TTF_SetFontOutline(font, outline);
    SDL_Surface* picture = TTF_RenderGlyph32_Blended(font, source.letter, {255, 255, 255, 255});
    // The font is shared, so the stroke must not stay on for the next glyph. The metrics below are
    // those without it, which is why they subtract the outline themselves.
    TTF_SetFontOutline(font, 0);
    if (!picture)
        return;
    SDL_Rect inked = Inked(picture);
    if (inked.w > 0) {
        int least = 0;
        TTF_GlyphMetrics32(font, source.letter, &least, nullptr, nullptr, nullptr, nullptr);
        // The picture starts at the pen, or left of it when the character reaches back. With ink
        // from column 3, a reach of -1 and an outline of 2, the corner is at 3 - 1 - 2 = 0.
        glyph.left = inked.x + std::min(least, 0) - outline;
        glyph.top = inked.y - TTF_FontAscent(font) - outline;
        // The extra pixel leaves a gap, so that neighbours don't bleed into each other when the
        // page is drawn scaled.
        Page& page = MakeRoom(inked.w + 1, inked.h + 1);
        SDL_Rect target{page.left, page.top, inked.w, inked.h};
        // Copies colour and alpha as they are instead of blending them with the empty page.
        SDL_SetSurfaceBlendMode(picture, SDL_BLENDMODE_NONE);
        SDL_BlitSurface(picture, &inked, page.picture, &target);
        glyph.page = static_cast<int>(pages.size()) - 1;
        glyph.x = page.left;
        glyph.y = page.top;
        glyph.width = inked.w;
        glyph.height = inked.h;
        page.left += inked.w + 1;
        page.height = std::max(page.height, inked.h + 1);
        page.version++;
    }
    SDL_FreeSurface(picture);
}

// Takes real pixels, neither scaled nor limited, and keeps nothing. The result is empty when no
// font has the character.
Pixels Fonts::Alone(char32_t letter, int pixels, int face) {
    TTF_Font* font = FontFor({letter, pixels, face});
    SDL_Surface* picture = font ? TTF_RenderGlyph32_Blended(font, letter, {255, 255, 255, 255}) : nullptr;
    if (!picture)
        return {};
    SDL_Rect inked = Inked(picture);
    Pixels alone(std::max(inked.w, 0), std::max(inked.h, 0));
    for (int y = 0; y < alone.height; y++) {
        const auto* row = static_cast<const Uint8*>(picture->pixels) + (inked.y + y) * picture->pitch;
        std::copy_n(reinterpret_cast<const Uint32*>(row) + inked.x, alone.width, &alone.At(0, y));
    }
    SDL_FreeSurface(picture);
    return alone;
}

Glyph& Fonts::Outlined(const Glyph& glyph) {
    // Divides by the scale because Get multiplies by it: 35 pixels at scale 2.5 go in as 14 and
    // come out as 35.
    return Get(glyph.source->letter, static_cast<float>(glyph.source->pixels) / scale, glyph.source->face | Outline);
}
