/*
 * Turns boxes, glyphs, sprites and ink pictures into pieces put on the paper one after another, so
 * that later ones lie on top. A picture runs from Begin, through the drawing calls, to Finish,
 * which also trims the caches that the drawing has filled. The clip is shared by all of this: it
 * is kept here unrounded, to skip text and bands outside it, while the paper gets it rounded. A
 * sprite leads to a picture file, or to a seal with a character that is drawn like a text. Figures
 * and marks are painted pixel by pixel, so they are kept by name and size.
 */
#include "engine/painting/Brush.h"
#include "engine/Log.h"
#include "engine/Sprites.h"
#include "engine/painting/Ink.h"
#include <algorithm>
#include <bit>
#include <cmath>

namespace {

constexpr Color NightInk{14, 19, 24};
constexpr Color OutlineColor{8, 11, 14, 225};

// How many pixels of painted pictures are kept, in halves of the screen.
constexpr std::size_t RoomForLands = 7, RoomForInk = 5, RoomForGlyphs = 2, RoomForBoxes = 2;
constexpr float BetweenLines = 0.12f; // the part of a line above and below its strokes
constexpr float QuietAlpha = 0.66f;
constexpr float DissolvingSteps = 9;

// Scales the alpha a colour already has: 200 thinned by 0.5 gives 100. Factors above 1 count as 1,
// which DrawFigure relies on.
Color Thinned(Color color, float alpha) {
    color.alpha = static_cast<Uint8>(std::lround(std::clamp(alpha, 0.f, 1.f) * color.alpha));
    return color;
}

}

// The clip is widened before Cover, because Cover fills just the clip and an earlier picture may
// have left a small one.
void Brush::Begin(int width, int height) {
    screenPixels = static_cast<std::size_t>(width) * static_cast<std::size_t>(height);
    paper.Begin(width, height);
    lands.Begin();
    SetClip({0, 0, static_cast<float>(width), static_cast<float>(height)});
    Cover();
}

void Brush::Cover() {
    Fill(clip, NightInk);
}

bool Brush::Fill(Rect place, Color color) {
    return paper.Put({nullptr, {}, Paper::Rounded(place), color, true});
}

// Trims only after the paper has finished, so no cache shrinks between two pieces of one picture.
// The rooms are multiplied before they are halved: at 1920 by 1080 the lands may keep 2073600 * 7
// / 2 = 7257600 pixels.
bool Brush::Finish() {
    bool differs = paper.Finish();
    lands.Finish(screenPixels * RoomForLands / 2);
    inks.Trim(screenPixels * RoomForInk / 2);
    atlas.Trim(screenPixels * RoomForGlyphs / 2);
    boxes.Trim(screenPixels * RoomForBoxes / 2);
    return differs;
}

void Brush::DrawBox(const Look& look, Rect place, float scale, float alpha) {
    if (look.shadow.alpha && look.spread > 0)
        boxes.DrawShadow(place, look.box.radius * scale, look.spread * scale, look.shadow, alpha);
    // Here the edge runs round the whole box. Otherwise the box is filled without an edge, and the
    // edge's colour makes a single line along its top or bottom.
    if (look.line == InTheMiddle)
        return DrawBox(look.box, place, scale, alpha);
    Look::Box fill = look.box;
    fill.edge = {0, 0, 0, 0};
    DrawBox(fill, place, scale, alpha);
    // A whole number of pixels, so the line stays crisp, and at least one, so it doesn't vanish at
    // small scales: 0.4 gives 1 and 1.5 gives 2.
    float line = std::max(1.f, std::round(scale));
    DrawBox({look.box.edge, look.box.edge, {0, 0, 0, 0}, 0, 1},
            {place.x, look.line == AtTop ? place.y : place.y + place.height - line, place.width, line}, scale, alpha);
}

// The box is a copy, so scaling it leaves the caller's style alone. The place is in pixels already
// and isn't scaled.
void Brush::DrawBox(Look::Box box, Rect place, float scale, float alpha) {
    if (!box.IsVisible())
        return;
    box.radius *= scale;
    box.edgeWidth = std::max(1.f, std::round(box.edgeWidth * scale));
    boxes.Draw(box, place, alpha);
}

// Clips nest: the new one is cut to the one in force and can't reach outside it. SetClip replaces
// the clip without cutting, which is what restoring needs.
Rect Brush::Clip(Rect place) {
    Rect before = clip;
    SetClip(place.CutTo(clip));
    return before;
}

void Brush::SetClip(Rect place) {
    clip = place;
    paper.SetClip(Paper::Rounded(place));
}

// The atlas holds the glyph in its colour already, so the paper is given only the alpha.
void Brush::DrawGlyph(Glyph& glyph, float pen, float baseline, Color color, float enlarged, float alpha) {
    const Atlas::Spot& spot = atlas.Find(glyph, color);
    if (!spot.page)
        return;
    // Pen and baseline are rounded before the whole offsets of the glyph are added, so its picture
    // is copied pixel for pixel: a pen at 10.4 and a left of 2 give column 12. Glyphs on one
    // baseline also share one row.
    SDL_Rect to{static_cast<int>(std::lround(pen)) + glyph.left, static_cast<int>(std::lround(baseline)) + glyph.top,
                glyph.width, glyph.height};
    if (enlarged != 1)
        to = Paper::Rounded({pen + static_cast<float>(glyph.left) * enlarged,
                             baseline + static_cast<float>(glyph.top) * enlarged,
                             static_cast<float>(glyph.width) * enlarged, static_cast<float>(glyph.height) * enlarged});
    paper.Put({spot.page, spot.place, to, Thinned({}, alpha)});
}

// The band's alpha replaces that of its colour, even when the colour is the ink's. `corner` is
// where the text begins, the same top that DrawText uses for the lines.
void Brush::DrawBand(const TextShape::Band& band, Point corner, const Ink& ink) {
    Color color = band.color.value_or(ink.color);
    color.alpha = band.alpha;
    Rect place{corner.x + band.place.x * ink.enlarged, corner.y + band.place.y * ink.enlarged,
               band.place.width * ink.enlarged, band.place.height * ink.enlarged};
    if (place.Overlaps(clip))
        DrawBox({color, color, {0, 0, 0, 0}, 0, 1}, place, 1, ink.alpha);
}

void Brush::DrawText(const TextShape& text, Rect place, const Ink& ink) {
    // What is higher than its place begins at the top.
    float room = std::max(0.f, place.height - text.Height() * ink.enlarged);
    // Only the offset is rounded, so a text in a place on whole pixels stays on whole pixels.
    float top = place.y + std::round(ink.cross == Alignment::Center ? room / 2
                                     : ink.cross == Alignment::End  ? room
                                                                    : 0);
    auto draw = [&](bool outline) {
        for (const TextShape::Line& line : text.Lines()) {
            float y = top + line.top * ink.enlarged;
            float height = line.height * ink.enlarged, mayBeCut = ink.wholeLines ? height * BetweenLines : height;
            // Nothing further down can show, as the lines run from top to bottom. A line above the
            // clip is only passed over, for later ones may be inside.
            if (y + height - mayBeCut > clip.y + clip.height)
                break;
            if (y + mayBeCut < clip.y)
                continue;
            // Negative when the line is wider than its place. A centred line then begins at the
            // left border, while one aligned to the end sticks out at the left.
            float free = place.width - line.width * ink.enlarged;
            float pen = place.x + line.left * ink.enlarged +
                        (ink.align == Alignment::Center ? std::max(0.f, free / 2)
                         : ink.align == Alignment::End  ? free
                                                        : 0);
            float baseline = top + line.baseline * ink.enlarged;
            auto put = [&](Glyph& glyph, Color color) {
                DrawGlyph(outline ? Fonts::Outlined(glyph) : glyph, pen, baseline, outline ? OutlineColor : color,
                          ink.enlarged, ink.alpha);
                // The advance is that of the plain glyph in both passes, so the outlines lie
                // exactly under their letters.
                pen += glyph.advance * ink.enlarged;
            };
            Color usual = line.quiet ? Thinned(ink.color, QuietAlpha) : ink.color;
            for (const TextShape::Letter* letter = line.first; letter != line.last; letter++)
                put(*letter->glyph, letter->colored ? letter->color : usual);
            if (line.cut)
                put(text.CutSign(), ink.color);
        }
    };
    for (const TextShape::Band& band : text.Bands())
        DrawBand(band, {place.x, top}, ink);
    // All outlines come before the first letter. Drawn letter by letter, an outline would cover
    // the edge of its left neighbour.
    if (ink.outlined)
        draw(true);
    draw(false);
}

// The size comes in pixels and is divided by the scale, because Fonts::Get multiplies by it again.
void Brush::DrawCharacter(std::string_view character, Rect place, float size, Color color, float alpha) {
    TextShape shape;
    shape.SetFormat(size / Fonts::Scale(), false);
    shape.SetText(character);
    shape.Fit(1e6f);
    DrawText(shape, place, {color, Alignment::Center, Alignment::Center, false, 1, alpha});
}

void Brush::DrawSprite(std::string_view path, Rect place, float scale, Color color, float alpha, float character) {
    const Sprite& sprite = Sprites::Get(path);
    if (!sprite.file.empty()) {
        SDL_Rect all{};
        if (const Texture& picture = Picture(sprite.file)) {
            SDL_QueryTexture(picture.get(), nullptr, nullptr, &all.w, &all.h);
            paper.Put({picture, all, Paper::Rounded(place), Thinned(color, alpha)});
        }
        return;
    }
    // The seal is a square in the middle: in a place of 100 by 60 it is 60 wide and begins 20 from
    // the left. Its look is fetched even if it isn't drawn, since it also gives the character's
    // size and colour.
    float side = std::min(place.width, place.height);
    const Look& seal = Styles::Get("", sprite.seal);
    if (character == 0 && !sprite.seal.empty()) {
        place = {place.x + (place.width - side) / 2, place.y + (place.height - side) / 2, side, side};
        if (sprite.character.empty() && sprite.color) { // a frame
            Look frame = seal;
            frame.box.edge = *sprite.color;
            frame.shadow = {sprite.color->red, sprite.color->green, sprite.color->blue, seal.shadow.alpha};
            DrawBox(frame, place, scale, alpha);
        } else {
            DrawBox(seal, place, scale, alpha);
        }
    }
    if (sprite.character.empty())
        return;
    bool tinted = color != Color{};
    // The caller's colour goes first, unless it is the default one, then the sprite's own, then
    // the seal's, and last a pale cream.
    DrawCharacter(sprite.character, place, std::round(side * (character > 0 ? character : seal.characterSize)),
                  tinted ? color : sprite.color.value_or(seal.color.value_or(Color{255, 242, 207})), alpha);
}

// Calls `paint` only when no picture of this name and exact size is kept. A picture of another
// size is painted anew rather than stretched.
template <class Paint>
void Brush::DrawInk(const std::string& name, Rect place, Color tint, Paint paint) {
    // The size must not depend on where the place has moved to.
    SDL_Rect to = Paper::Rounded({std::round(place.x), std::round(place.y), place.width, place.height});
    if (to.w <= 0 || to.h <= 0)
        return;
    const Album::Picture* picture = inks.Find(name, to.w, to.h);
    if (!picture || picture->width != to.w || picture->height != to.h)
        picture = &inks.Add({name, to.w, to.h, paper.Make(paint(to.w, to.h))});
    paper.Put({picture->texture, {0, 0, to.w, to.h}, to, tint});
}

void Brush::DrawFigure(std::string_view sprite, Rect place, float size, Color color, float left, Color tint) {
    std::string_view character = Sprites::Get(sprite).character;
    if (character.empty() || left <= 0)
        return;
    // Dissolving goes in steps, so that a fading figure reuses a few pictures instead of painting
    // one for each frame: with half of it left, 4.5 rounds to step 5 and it is painted 5/9
    // dissolved. The thinning between steps is smooth, and starts when less than about 0.77 is
    // left.
    float step = std::round((1 - left) * DissolvingSteps);
    std::string name = std::string(character) + std::to_string(step) + std::to_string(std::bit_cast<Uint32>(color));
    DrawInk(name, place, Thinned(tint, left * 1.3f), [&](int width, int height) {
        return ink::Figure(NextLetter(character), static_cast<int>(size), color, step / DissolvingSteps, width, height);
    });
}

// The mark is painted whole, and the clip uncovers it from the side where its first stroke begins.
// At a quarter done, a place 200 wide at 100 shows 100 to 150, or 250 to 300 if the stroke runs
// leftwards.
bool Brush::DrawMark(std::string_view sprite, Rect place, float drawn, Color tint) {
    const ink::Mark* mark = ink::FindMark(sprite);
    if (!mark)
        return false;
    float width = place.width * drawn;
    Rect before =
        Clip({ink::IsDrawnLeftwards(*mark) ? place.x + place.width - width : place.x, place.y, width, place.height});
    DrawInk(std::string(sprite), place, tint, [&](int wide, int high) { return ink::Paint(*mark, wide, high); });
    SetClip(before);
    return true;
}

// A file that can't be read keeps its empty entry, so it is tried and logged once and not at each
// drawing.
const Texture& Brush::Picture(const std::string& file) {
    auto [place, isNew] = pictures.try_emplace(file);
    if (isNew) {
        place->second = paper.Load(file.c_str());
        if (!place->second)
            Log::Error("the picture can't be read: " + file + ": " + SDL_GetError());
    }
    return place->second;
}
