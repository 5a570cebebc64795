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

    // A picture begins as night ink. Finish says whether it differs from the one before.
    void Begin(int width, int height);
    bool Finish();
    void Cover(); // all inside the clip with night ink again

    void DrawBox(const Look& look, Rect place, float scale, float alpha);
    void DrawBox(Look::Box box, Rect place, float scale, float alpha);
    // Text in a place, its glyphs enlarged so many times (1 keeps them sharp).
    struct Ink {
        Color color;
        Along align = Along::Start, cross = Along::Center;
        bool outlined = false;
        float enlarged = 1;
        float alpha = 1;
        bool wholeLines = false; // those that the clip would cut are left out
    };
    void DrawText(const TextShape& text, Rect place, const Ink& ink);
    void DrawCharacter(std::string_view character, Rect place, float size, Color color, float alpha);
    // A sprite in the middle of a place. Given the size of its character as a part of the place, it leaves out its seal:
    // the place has a ground of its own.
    void DrawSprite(std::string_view path, Rect place, float scale, Color color, float alpha, float character = 0);
    // The character of a sprite by itself, `size` pixels large, as far as it hasn't dissolved.
    void DrawFigure(std::string_view sprite, Rect place, float size, Color color, float left, Color tint);
    // A mark of the large brush, as far as it is drawn. False when the sprite is none.
    bool DrawMark(std::string_view sprite, Rect place, float drawn, Color tint);

    // Nothing is drawn outside until the clip is set back.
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
    std::size_t screen = 0; // its pixels
    Rect clip{0, 0, 1e6f, 1e6f};
};
