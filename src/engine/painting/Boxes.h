#pragma once
#include "engine/Styles.h"
#include "engine/painting/Paper.h"
#include <map>
#include <unordered_map>

// Round-cornered boxes with a gradient, a fine edge and a shadow, smooth at every corner. Each is made once as a narrow
// picture whose middle is repeated, so a bar can have any width.
class Boxes {
public:
    explicit Boxes(Paper& paper) : paper(paper) {}

    // All sizes are in pixels.
    void Draw(const Look::Box& box, Rect place, float alpha);
    void DrawShadow(Rect place, float radius, float spread, Color color, float alpha);
    // A box whose height changes leaves a picture of each height. Beyond so many pixels only those on screen are kept.
    void Trim(std::size_t pixels);

private:
    struct Key {
        Look::Box box;
        int height;
        bool operator==(const Key&) const = default;
    };
    struct Hash {
        std::size_t operator()(const Key& key) const;
    };
    struct Strip {
        Texture texture;
        int cap, middle; // columns at each end, and between them
        std::size_t pixels;
    };
    struct ShadowKey {
        int radius, spread;
        bool operator<(const ShadowKey& o) const { return radius != o.radius ? radius < o.radius : spread < o.spread; }
    };
    const Strip& StripFor(const Key& key);

    Paper& paper;
    std::unordered_map<Key, Strip, Hash> strips;
    std::size_t kept = 0; // pixels of the strips
    std::map<ShadowKey, Texture> shadows;
};
