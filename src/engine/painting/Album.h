#pragma once
#include "engine/painting/Paper.h"
#include <string>

// Painted pictures, kept while there is room. Those not looked at for the longest time go first, those on the screen
// never.
class Album {
public:
    struct Picture {
        std::string name;
        int width, height;
        Texture texture;
        double made = 0; // real time
    };

    // Returns the picture of that name and size, else one of another size, or null when there is none of that name.
    const Picture* Find(std::string_view name, int width, int height);
    const Picture& Add(Picture picture);
    void Trim(std::size_t pixels);

private:
    std::vector<Picture> pictures; // the last one was looked at last
};
