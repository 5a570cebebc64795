#pragma once
#include "engine/Layout.h"
#include <optional>
#include <string>
#include <string_view>

// How a text's lines are set: one below the other, or by the Typesetter. A thing is facts below a larger first line.
enum class Typeset { Running, Prose, Facts, Thing };

// How an object looks: what the styles of its element and its own named ones add up to.
struct Look {
    std::string element, styles; // what it is the look of
    Measures measures;

    // The box behind it: a gradient from top to bottom, a fine edge, round corners, a shadow or a glow around.
    struct Box {
        Color top{0, 0, 0, 0}, bottom{0, 0, 0, 0}, edge{0, 0, 0, 0};
        float radius = 0, edgeWidth = 1;
        bool operator==(const Box&) const = default;
        bool Seen() const { return top.alpha || bottom.alpha || edge.alpha; }
    };
    Box box;
    Edge line = InTheMiddle; // where the edge is a single line instead of going all around
    Color shadow{0, 0, 0, 0};
    float spread = 0;                                // how far the shadow reaches
    Color barTop{0, 0, 0, 0}, barBottom{0, 0, 0, 0}; // the filled part of a bar or slider
    // Of texts on it and below it, as far as they don't say otherwise.
    std::optional<Color> color;
    std::optional<float> size;
    std::optional<bool> bold;
    std::optional<Along> textAlign, textCross;
    Typeset typeset = Typeset::Running;
    bool outlined = false;
    bool wholeLines = false; // a line that a scroll view would cut isn't shown
    bool figure = false;     // an image is its sprite's character alone, written large; its fill dissolves it
    bool hasSwitch = false;  // a toggle shows one beside its label

    float character = 0.6f; // the size of a brush character, as part of the place it stands in
    float appears = 0;      // for so many seconds, when it comes to the screen
    std::string ground;     // covers all behind it with its part of this land, or its sprite's, as large as the screen
    bool window = false;    // covers what it lies on
    bool wide = false;      // reaches the sides of a screen that is wider than the canvas
    bool airy = false;      // a finger goes through it
    bool chosen = false;    // is in its "on" state, with all below it

    // What it looks like while it is on, pressed or can't be used; itself where that changes nothing.
    const Look* on = nullptr;
    const Look* pressed = nullptr;
    const Look* disabled = nullptr;
};

// How the letters of a text look, in the end.
struct Letters {
    Color color{233, 226, 208};
    float size = 15;
    bool bold = false;
    Along align = Along::Start, cross = Along::Center;

    void TakeFrom(const Look& look) {
        color = look.color.value_or(color);
        size = look.size.value_or(size);
        bold = look.bold.value_or(bold);
        align = look.textAlign.value_or(align);
        cross = look.textCross.value_or(cross);
    }
};

// The named looks of resources/styles.xml.
class Styles {
public:
    // The style of the element's own name comes first, then the named ones, separated by blanks. "nav.chosen" in the
    // file holds for objects that wear both.
    static const Look& Get(std::string_view element, std::string_view styles);
};
