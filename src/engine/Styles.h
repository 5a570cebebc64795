#pragma once
#include "engine/Layout.h"
#include <optional>
#include <string_view>

// How an object looks: what the styles of its element and its own named ones add up to.
struct Look {
    Measures measures;

    // The box behind it: a gradient from top to bottom, a fine edge, round corners.
    Color top{0, 0, 0, 0}, bottom{0, 0, 0, 0}, edge{0, 0, 0, 0};
    float radius = 0, edgeWidth = 1, shadow = 0, glow = 0;

    std::optional<Color> color; // of its text; without one, that of the box around it
    float size = 15;
    bool bold = false;

    // What changes while it is on, pressed or can't be used; null where nothing does.
    const Look* on = nullptr;
    const Look* pressed = nullptr;
    const Look* disabled = nullptr;
};

// The named looks of resources/styles.xml.
class Styles {
public:
    static const Look& Get(std::string_view element, std::string_view styles);
    static std::optional<Color> NamedColor(std::string_view name);
};
