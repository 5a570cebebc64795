#pragma once
#include "engine/painting/Fonts.h"
#include "engine/painting/Paper.h"
#include <unordered_map>

// The glyphs that are being drawn, side by side on a few pictures. Each lies there in its colour: without a graphics
// card, colouring a white one at every use costs several times the copying.
class Atlas {
public:
    explicit Atlas(Paper& paper) : paper(paper) {}

    struct Spot {
        Texture page; // none for a glyph without ink
        SDL_Rect place;
    };
    const Spot& Find(Glyph& glyph, Color color);
    // Discards all glyphs once they take more pixels than that.
    void Trim(std::size_t pixels);

private:
    struct Key {
        const Glyph* glyph;
        Color color;
        bool operator==(const Key&) const = default;
    };
    struct Hash {
        std::size_t operator()(const Key& key) const;
    };
    void Clear();
    Spot MakeRoom(int width, int height);

    Paper& paper;
    std::unordered_map<Key, Spot, Hash> spots;
    int generation = -1; // of the fonts
    std::size_t taken = 0;
    Texture page;                         // the page that is being filled, row by row
    int top = 0, rowHeight = 0, left = 0; // where the next glyph goes
};
