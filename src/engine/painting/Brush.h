#pragma once
#include "engine/painting/Atlas.h"
#include "engine/painting/Boxes.h"
#include "engine/painting/Lands.h"
#include "engine/painting/TextShape.h"
#include <map>
#include <string>

// Draws what a picture consists of: boxes, glyphs, sprites. All places are in pixels.
class Brush {
public:
    explicit Brush(SDL_Renderer* renderer) : paper(renderer), boxes(paper), lands(paper), atlas(paper) {}

    Paper paper;
    Boxes boxes;
    Lands lands;

    // Begin starts a picture, which is night ink all over. Finish returns whether the picture differs from the one
    // before.
    void Begin(int width, int height);
    bool Finish();
    void Cover(); // covers all inside the clip with night ink
    // Fills a place with one colour. Returns whether that hides all that was drawn before.
    bool Fill(Rect place, Color color);

    void DrawBox(const Look& look, Rect place, float scale, float alpha);
    void DrawBox(Look::Box box, Rect place, float scale, float alpha);
    // How a text is drawn in its place. `enlarged` is the factor by which its glyphs are stretched; 1 keeps them sharp.
    struct Ink {
        Color color;
        Alignment align = Alignment::Start, cross = Alignment::Center;
        bool outlined = false;
        float enlarged = 1;
        float alpha = 1;
        bool wholeLines = false; // lines that the clip would cut are left out
    };
    void DrawText(const TextShape& text, Rect place, const Ink& ink);
    void DrawCharacter(std::string_view character, Rect place, float size, Color color, float alpha);
    // Draws a sprite in the middle of a place. `character` is for a place with a background of its own: the sprite is
    // drawn without its seal, its character as large as that part of the place.
    void DrawSprite(std::string_view path, Rect place, float scale, Color color, float alpha, float character = 0);
    // Draws the character of a sprite by itself, `size` pixels large. `left` is the part of it that hasn't dissolved.
    void DrawFigure(std::string_view sprite, Rect place, float size, Color color, float left, Color tint);
    // Draws a mark of the large brush. `drawn` is the part of it that is done. Returns false when the sprite isn't a
    // mark.
    bool DrawMark(std::string_view sprite, Rect place, float drawn, Color tint);

    // Draws nothing outside the place from now on. Returns the clip before, for SetClip to restore.
    Rect Clip(Rect place);
    void SetClip(Rect place);

private:
    void DrawGlyph(Glyph& glyph, float pen, float baseline, Color color, float enlarged, float alpha);
    void DrawBand(const TextShape::Band& band, Point corner, const Ink& ink);
    const Texture& Picture(const std::string& file);
    template <class Paint>
    void DrawInk(const std::string& name, Rect place, Color tint, Paint paint);

    Atlas atlas;
    std::map<std::string, Texture> pictures;
    Album inks;
    std::size_t screenPixels = 0; // the number of pixels of the picture
    Rect clip{0, 0, 1e6f, 1e6f};
};
