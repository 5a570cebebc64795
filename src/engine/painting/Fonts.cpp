/*
 * Finds the fonts of the system, measures characters for the layout of texts and draws their
 * pictures when they are first needed. Get makes a glyph with its advance alone, and Draw adds the
 * picture later, so a text can be laid out without drawing it. Glyphs stay in one map until
 * SetScale clears it, and the generation tells holders that their references have ended. The open
 * fonts are shared by all sizes and faces, so size and outline are set just before use and the
 * outline is taken off again.
 */
#include "engine/painting/Fonts.h"
#include "engine/Log.h"
#include <SDL_ttf.h>
#include <algorithm>
#include <array>
#include <cmath>
#include <fontconfig/fontconfig.h>
#include <memory>
#include <span>
#include <string>
#include <unordered_map>

// What the glyph was asked for, kept so that Draw and Outlined can work from the glyph alone.
struct Glyph::Source {
    char32_t letter;
    int pixels;
    int face;
};

namespace {

constexpr auto Typeface = "LXGW WenKai", Fallback = "Unifont";
constexpr auto Emoji = "Unifont Upper"; // has the emoji that players type

struct Key {
    char32_t letter;
    std::uint16_t pixels;
    std::uint8_t face;
    bool operator==(const Key&) const = default;
};
// The shifts bind before the combining. Pixels end at 400, so shifted by 3 they stay below the
// letter's bits, and the face needs only the lowest two: different keys are still different before
// the multiplication mixes them.
struct Hash {
    std::size_t operator()(const Key& key) const {
        return (static_cast<std::size_t>(key.letter) << 16 ^ key.pixels << 3 ^ key.face) * 0x9e3779b97f4a7c15ull >> 20;
    }
};

// The glyph points at the source beside it. That holds because the map doesn't move its entries
// when it grows; a copied entry would still point into the old one.
struct Entry {
    Glyph glyph;
    Glyph::Source source;
};

// An entry is null where a font is missing, and the search steps over it.
struct Faces {
    // The first font in the list that has a character draws it.
    std::array<TTF_Font*, 3> plain{}, bold{};
};

float scale = 1;
int generation = 0;
// The map itself is never freed: texts may end after the statics of other files.
auto& glyphs = *new std::unordered_map<Key, Entry, Hash>;

// An owner for fontconfig's objects, which is told with which function to destroy each.
template <class T>
using Owned = std::unique_ptr<T, void (*)(T*)>;

// Gives 0 when the face doesn't have the property.
int NumberOf(const FcPattern* face, const char* property) {
    int number = 0;
    FcPatternGetInteger(face, property, 0, &number);
    return number;
}

// Lists the faces of a family. Asked for the best match instead, fontconfig would replace a missing family by another.
Owned<FcFontSet> FacesOf(FcConfig* system, const char* family) {
    // Asking for outlines leaves out bitmap faces, which couldn't be set to any size.
    Owned<FcPattern> wanted(
        FcPatternBuild(nullptr, FC_FAMILY, FcTypeString, family, FC_OUTLINE, FcTypeBool, FcTrue, nullptr),
        FcPatternDestroy);
    // The faces found carry only these properties. Another one read from them in Open would be
    // missing.
    Owned<FcObjectSet> asked(FcObjectSetBuild(FC_FILE, FC_INDEX, FC_WEIGHT, nullptr), FcObjectSetDestroy);
    return {FcFontList(system, wanted.get(), asked.get()), FcFontSetDestroy};
}

// The family's face that is nearest to the weight: some editions of the typeface have none heavier than medium.
TTF_Font* Open(FcConfig* system, const char* family, int weight) {
    auto faces = FacesOf(system, family);
    if (!faces || faces->nfont == 0) {
        Log::Error("a font is missing: " + std::string(family));
        return nullptr;
    }
    // Asked for bold, which is 200, a family with regular at 80 and medium at 100 is 120 and 100
    // away, so medium is taken.
    auto distance = [&](const FcPattern* face) { return std::abs(NumberOf(face, FC_WEIGHT) - weight); };
    const FcPattern* face = std::ranges::min(std::span(faces->fonts, faces->nfont), {}, distance);
    // The name belongs to the pattern, so `faces` must live until the font is open.
    FcChar8* file = nullptr;
    FcPatternGetString(face, FC_FILE, 0, &file);
    // The size is only a first one, as FontFor sets the real size before each use.
    TTF_Font* font = TTF_OpenFontIndex(reinterpret_cast<const char*>(file), 16, NumberOf(face, FC_INDEX));
    if (!font)
        Log::Error("a font can't be read: " + std::string(family) + ": " + TTF_GetError());
    else
        TTF_SetFontHinting(font, TTF_HINTING_LIGHT_SUBPIXEL);
    return font;
}

// Opens the fonts the first time a character is asked for, and keeps them open. Plain and bold
// share the fallback and emoji fonts, so a character from those looks the same in both.
Faces& AllFaces() {
    static Faces faces = [] {
        if (!TTF_WasInit() && TTF_Init() != 0)
            Log::Error(std::string("no fonts: ") + TTF_GetError());
        Owned<FcConfig> system(FcInitLoadConfigAndFonts(), FcConfigDestroy);
        TTF_Font* fallback = Open(system.get(), Fallback, FC_WEIGHT_REGULAR);
        TTF_Font* emoji = Open(system.get(), Emoji, FC_WEIGHT_REGULAR);
        return Faces{{Open(system.get(), Typeface, FC_WEIGHT_REGULAR), fallback, emoji},
                     {Open(system.get(), Typeface, FC_WEIGHT_BOLD), fallback, emoji}};
    }();
    return faces;
}

// The font that has the character, set to the size.
TTF_Font* FontFor(const Glyph::Source& source) {
    Faces& faces = AllFaces();
    for (TTF_Font* font : source.face& Fonts::Bold ? faces.bold : faces.plain) {
        if (!font || !TTF_GlyphIsProvided32(font, source.letter))
            continue;
        // Set each time, since the font is shared and the last user may have left another size.
        // The result must be used before the next call, which may change it again.
        TTF_SetFontSize(font, source.pixels);
        return font;
    }
    return nullptr;
}

// The part of a picture that isn't empty. Only that part is kept, which leaves less to copy each time it is drawn.
SDL_Rect Inked(SDL_Surface* picture) {
    // The borders start inside out, so a picture without ink ends with a width and height of 0.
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
    return {left, top, std::max(0, right - left + 1), std::max(0, bottom - top + 1)};
}

// The part must lie inside the picture. Rows are found by the pitch, which is in bytes and may be
// more than the pixels fill.
Pixels CutOut(const SDL_Surface& picture, SDL_Rect part) {
    Pixels pixels(part.w, part.h);
    for (int y = 0; y < part.h; y++) {
        const auto* row = static_cast<const Uint8*>(picture.pixels) + (part.y + y) * picture.pitch;
        std::copy_n(reinterpret_cast<const Uint32*>(row) + part.x, part.w, &pixels.At(0, y));
    }
    return pixels;
}

}

// Setting the same scale again keeps the glyphs, so calling this repeatedly costs nothing.
void Fonts::SetScale(float pixelsOfAUnit) {
    if (scale == pixelsOfAUnit)
        return;
    scale = pixelsOfAUnit;
    generation++;
    glyphs.clear();
}

float Fonts::Scale() {
    return scale;
}

int Fonts::Generation() {
    return generation;
}

bool Fonts::Has(char32_t letter) {
    return std::ranges::any_of(AllFaces().plain,
                               [&](TTF_Font* font) { return font && TTF_GlyphIsProvided32(font, letter); });
}

// A size of 20 at a scale of 1.5 gives 30 pixels. The limits also keep the number within the key's
// 16 bits. The reference holds until the scale changes.
Glyph& Fonts::Get(char32_t letter, float size, int face) {
    int pixels = std::clamp(static_cast<int>(std::lround(size * scale)), 4, 400);
    auto [place, isNew] =
        glyphs.try_emplace({letter, static_cast<std::uint16_t>(pixels), static_cast<std::uint8_t>(face)});
    Entry& entry = place->second;
    if (isNew) {
        entry.source = {letter, pixels, face};
        entry.glyph.source = &entry.source;
        TTF_Font* font = FontFor(entry.source);
        // A character that no font has, or that can't be measured, takes up a square of its size.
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
    // Marked before anything can fail, so a blank or failing glyph isn't tried again at each
    // drawing.
    glyph.drawn = true;
    const Glyph::Source& source = *glyph.source;
    // Control characters, the space and the wide space U+3000 have no ink, so they keep only their
    // advance.
    TTF_Font* font = source.letter > ' ' && source.letter != 0x3000 ? FontFor(source) : nullptr;
    if (!font)
        return;
    int outline = source.face & Outline ? std::max(1, static_cast<int>(std::lround(scale))) : 0;
    TTF_SetFontOutline(font, outline);
    SDL_Surface* picture = TTF_RenderGlyph32_Blended(font, source.letter, {255, 255, 255, 255});
    // The font is shared: with the outline left on, later letters would be drawn and measured with
    // it.
    TTF_SetFontOutline(font, 0);
    if (!picture)
        return;
    SDL_Rect inked = Inked(picture);
    int least = 0;
    TTF_GlyphMetrics32(font, source.letter, &least, nullptr, nullptr, nullptr, nullptr);
    // The picture begins at the pen, or further left if the glyph reaches behind it, and the
    // outline widens it on each side. What was cut off as empty is added back.
    glyph.left = inked.x + std::min(least, 0) - outline;
    // From the picture's top, which is an ascent above the baseline, to a distance from the
    // baseline: ink from row 6 with an ascent of 24 begins at -18.
    glyph.top = inked.y - TTF_FontAscent(font) - outline;
    glyph.width = inked.w;
    glyph.height = inked.h;
    Pixels white = CutOut(*picture, inked);
    glyph.ink.resize(white.all.size());
    // Only the alpha is kept, as the drawing was white; the colour is added later.
    std::ranges::transform(white.all, glyph.ink.begin(), [](Uint32 pixel) { return static_cast<Uint8>(pixel >> 24); });
    SDL_FreeSurface(picture);
}

// Nothing is kept here, so each call draws anew, and the size isn't limited as in Get. The result
// is empty if no font has the character.
Pixels Fonts::DrawLarge(char32_t letter, int pixels, int face) {
    TTF_Font* font = FontFor({letter, pixels, face});
    SDL_Surface* picture = font ? TTF_RenderGlyph32_Blended(font, letter, {255, 255, 255, 255}) : nullptr;
    if (!picture)
        return {};
    Pixels alone = CutOut(*picture, Inked(picture));
    SDL_FreeSurface(picture);
    return alone;
}

Glyph& Fonts::Outlined(const Glyph& glyph) {
    return Get(glyph.source->letter, static_cast<float>(glyph.source->pixels) / scale, glyph.source->face | Outline);
}
