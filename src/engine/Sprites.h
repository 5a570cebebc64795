#pragma once
#include "engine/Geometry.h"
#include <optional>
#include <string>
#include <string_view>
#include <vector>

// What is drawn for a path: a brush character on a seal, as the table resources/sprites.txt says, or a picture file
// where the table doesn't name the path itself. "Brush/剑" is that character without a seal.
struct Sprite {
    std::string file;
    std::string character;
    std::string seal; // the style of the box behind it
    std::optional<Color> color;
};

class Sprites {
public:
    // Returns the sprite for a path. A missing one is reported, and a placeholder is returned.
    static const Sprite& Get(std::string_view path);
    // The names of the sprites in a folder, sorted.
    static std::vector<std::string> Names(std::string_view folder);
};
