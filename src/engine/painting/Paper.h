#pragma once
#include "engine/Geometry.h"
#include "engine/painting/Pixels.h"
#include <SDL.h>
#include <memory>
#include <vector>

// Shared, so that what a picture was made of stays as long as the picture.
using Texture = std::shared_ptr<SDL_Texture>;

// The finished picture, kept from frame to frame. A new one is first only listed, stamp by stamp, and compared with the
// list before; then the places that differ are drawn, and no others. Nobody has to say what has changed.
class Paper {
public:
    struct Stamp {
        Texture texture; // none: a plain colour
        SDL_Rect from, to;
        Color tint = {};
        bool opaque = false; // nothing behind it is seen
    };

    explicit Paper(SDL_Renderer* renderer) : renderer(renderer) {}

    Texture Make(int width, int height); // empty
    Texture Make(const Pixels& pixels);
    Texture Load(const char* file);

    void Begin(int width, int height);
    void SetClip(SDL_Rect inside) { clip = inside; }
    // Returns whether the stamp hides all that were put before.
    bool Put(Stamp stamp);
    // Draws the places that differ. Returns false when the picture is the same as before.
    bool Finish();
    // Has the next picture drawn whole, because what was drawn is lost.
    void Forget() { before.clear(); }

    static SDL_Rect Rounded(Rect place);

private:
    struct Listed : Stamp {
        SDL_Rect seen; // what the clip leaves of it
        std::uint64_t hash;
    };
    std::vector<SDL_Rect> Differences() const;
    void Redraw(SDL_Rect place);
    void Draw(const Listed& stamp, SDL_Rect part);

    SDL_Renderer* renderer;
    Texture kept; // the last picture; only for a graphics card, whose screen forgets what it has shown
    SDL_Rect whole{}, clip{};
    std::vector<Listed> stamps, before;
};
