#pragma once
#include <cstdint>
#include <string_view>

struct Point {
    float x = 0, y = 0;
    bool operator==(const Point&) const = default;
};

struct Size {
    float width = 0, height = 0;
    bool operator==(const Size&) const = default;
};

struct Rect {
    float x = 0, y = 0, width = 0, height = 0;

    bool Contains(Point p) const { return p.x >= x && p.y >= y && p.x < x + width && p.y < y + height; }
    float Right() const { return x + width; }
    float Bottom() const { return y + height; }
    bool Holds(Rect r) const { return r.x >= x && r.y >= y && r.Right() <= Right() && r.Bottom() <= Bottom(); }
    bool Overlaps(Rect other) const;
    Rect CutTo(Rect frame) const; // empty when nothing of it lies in the frame
};

struct Color {
    std::uint8_t red = 255, green = 255, blue = 255, alpha = 255;

    // Reads a name ("red"), #rgb, #rgba, #rrggbb or #rrggbbaa. The named colours are tuned to be readable on the game's
    // dark background.
    static bool Parse(std::string_view text, Color& color);
    bool operator==(const Color&) const = default;
};
