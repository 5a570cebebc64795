#pragma once
#include "engine/Layout.h"
#include <optional>
#include <string_view>

// How an object looks: what the styles of its element and its own named ones add up to.
struct Look {
    Measures measures;

    // The box behind it: a gradient from top to bottom, a fine edge, round corners, a shadow or a glow around.
    struct Box {
        Color top{0, 0, 0, 0}, bottom{0, 0, 0, 0}, edge{0, 0, 0, 0};
        float radius = 0, edgeWidth = 1;
        bool operator==(const Box&) const = default;
        bool Seen() const { return top.alpha || bottom.alpha || edge.alpha; }
    };
    Box box;
    Color shadow{0, 0, 0, 0};
    float spread = 0;             // how far the shadow reaches
    Color barTop, barBottom;      // the filled part of a bar or slider
    std::optional<Color> color;   // of its text; without one, that of the object around it
    float size = 15;
    bool bold = false, outlined = false;
    enum class Mark { None, Switch, Dot } mark = Mark::None; // what a toggle shows beside its label

    // What it looks like while it is on, pressed or can't be used; itself where that changes nothing.
    const Look* on = nullptr;
    const Look* pressed = nullptr;
    const Look* disabled = nullptr;
};

// The named looks of resources/styles.xml.
class Styles {
public:
    // The style of the element's own name comes first, then the named ones, separated by blanks.
    static const Look& Get(std::string_view element, std::string_view styles);
};
