#pragma once
#include "engine/Styles.h"
#include <map>
#include <unordered_map>

struct SDL_Renderer;
struct SDL_Texture;

// Round-cornered boxes with a gradient, a fine edge and a shadow, smooth at every corner. Each is made once as a narrow
// picture whose middle is repeated, so a bar can have any width.
class Boxes {
public:
    explicit Boxes(SDL_Renderer* renderer) : renderer(renderer) {}
    ~Boxes();

    // All in pixels.
    void Draw(const Look::Box& box, Rect place, float alpha);
    void DrawShadow(Rect place, float radius, float spread, Color color, float alpha);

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
        SDL_Texture* texture;
        int cap; // columns left and right of the middle one
    };
    struct ShadowKey {
        int radius, spread;
        bool operator<(const ShadowKey& o) const { return radius != o.radius ? radius < o.radius : spread < o.spread; }
    };
    const Strip& StripFor(const Key& key);
    void Clear();

    SDL_Renderer* renderer;
    std::unordered_map<Key, Strip, Hash> strips;
    std::map<ShadowKey, SDL_Texture*> shadows;
};
