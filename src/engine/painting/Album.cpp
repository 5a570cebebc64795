/*
 * Keeps pictures in the order of their last use, the latest at the end. Find moves its hit there,
 * and Trim counts from there backwards. Pointers and references to pictures hold only until the
 * next call that changes this order.
 */
#include "engine/painting/Album.h"
#include <algorithm>

const Album::Picture* Album::Find(std::string_view name, int width, int height) {
    auto found = std::ranges::find_if(pictures, [&](const Picture& picture) {
        return picture.width == width && picture.height == height && picture.name == name;
    });
    if (found == pictures.end())
        found = std::ranges::find(pictures, name, &Picture::name);
    if (found == pictures.end())
        return nullptr;
    std::rotate(found, found + 1, pictures.end());
    return &pictures.back();
}

const Album::Picture& Album::Add(Picture picture) {
    return pictures.emplace_back(std::move(picture));
}

void Album::Trim(std::size_t pixels) {
    std::size_t kept = 0;
    // Dropped pictures count too: with room for 100, sizes 60, 50 and 10 from the end leave only
    // the 60, unless others still hold the textures.
    for (std::size_t i = pictures.size(); i-- > 0;) {
        kept += static_cast<std::size_t>(pictures[i].width * pictures[i].height);
        bool onThePaper = pictures[i].texture.use_count() > 1;
        if (kept > pixels && !onThePaper)
            pictures.erase(pictures.begin() + static_cast<std::ptrdiff_t>(i));
    }
}
