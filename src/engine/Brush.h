#pragma once
#include "engine/Boxes.h"
#include "engine/TextShape.h"
#include <map>
#include <string>

// Draws what a picture consists of: boxes, glyphs, sprites. All places are in pixels.
class Brush {
public:
    explicit Brush(SDL_Renderer* renderer) : renderer(renderer), boxes(renderer) {}
    ~Brush();

    // The night-ink ground, a little lighter where the light falls in.
    void DrawGround(int width, int height);
    void DrawBox(const Look& look, Rect place, float scale, float alpha);
    void DrawBox(Look::Box box, Rect place, float scale, float alpha);
    // Text in a place, its glyphs enlarged so many times (1 keeps them sharp).
    struct Ink {
        Color color;
        Along align = Along::Start, cross = Along::Center;
        bool outlined = false;
        float enlarged = 1;
        float alpha = 1;
    };
    void DrawText(const TextShape& text, Rect place, const Ink& ink);
    void DrawCharacter(std::string_view character, Rect place, float size, Color color, float alpha);
    // A sprite in the middle of a place. Given the size of its character as a part of the place, it leaves out its seal:
    // the place has a ground of its own.
    void DrawSprite(std::string_view path, Rect place, float scale, Color color, float alpha, float character = 0);

    // Nothing is drawn outside until the clip is set back.
    Rect Clip(Rect place);
    void SetClip(Rect place);

private:
    SDL_Texture* PageOf(Glyph& glyph);
    void DrawGlyph(Glyph& glyph, float pen, float baseline, Color color, float enlarged, float alpha);
    SDL_Texture* Picture(const std::string& file);

    struct Page {
        SDL_Texture* texture = nullptr;
        int version = -1;
    };
    SDL_Renderer* renderer;
    Boxes boxes;
    std::vector<Page> pages;
    int generation = -1;
    std::map<std::string, SDL_Texture*> pictures;
    SDL_Texture* ground = nullptr;
    int groundWidth = 0, groundHeight = 0;
    Rect clip{0, 0, 1e6f, 1e6f};
};
