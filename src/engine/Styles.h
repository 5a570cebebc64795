#pragma once
#include "engine/Layout.h"
#include <optional>
#include <string>
#include <string_view>

// How a text's lines are set: one below the other (Running), or by the Typesetter. Thing means facts below a larger
// first line.
enum class Typeset { Running, Prose, Facts, Thing };

// How an object looks: what the styles of its element and its own named ones add up to.
struct Look {
    std::string element, styles; // the element and the named styles whose look this is
    Measures measures;

    // The box behind the object: a gradient from top to bottom, a fine edge and round corners.
    struct Box {
        Color top{0, 0, 0, 0}, bottom{0, 0, 0, 0}, edge{0, 0, 0, 0};
        float radius = 0, edgeWidth = 1;
        bool operator==(const Box&) const = default;
        bool IsVisible() const { return top.alpha || bottom.alpha || edge.alpha; }
    };
    Box box;
    Edge line = InTheMiddle; // the side where the edge is a single line; in the middle: it goes all around
    Color shadow{0, 0, 0, 0};
    float spread = 0;                                // how far the shadow reaches
    Color barTop{0, 0, 0, 0}, barBottom{0, 0, 0, 0}; // the filled part of a bar or slider
    // The look of texts on the object and below it, unless they have one of their own.
    std::optional<Color> color;
    std::optional<float> size;
    std::optional<bool> bold;
    std::optional<Alignment> textAlign, textCross;

    Typeset typeset = Typeset::Running;
    bool outlined = false;
    bool wholeLines = false; // a line that a scroll view would cut isn't shown
    bool figure = false;     // an image shows only its sprite's character, written large; a fill below 1 dissolves it
    bool hasSwitch = false;  // a toggle shows one beside its label

    float characterSize = 0.6f; // the size of a brush character, as a part of its place
    float fadeInSeconds = 0;    // seconds that it takes to fade in
    std::string ground;         // a screen-sized land, or its sprite's; the object shows the part at its place
    bool window = false;        // covers what it lies on
    bool wide = false;          // reaches the sides of a screen that is wider than the canvas
    bool airy = false;          // touches go through it to what is behind
    bool chosen = false;        // is in its "on" state, with all below it

    // The looks of an object that is on, is pressed or can't be used; this same look where that changes nothing.
    const Look* on = nullptr;
    const Look* pressed = nullptr;
    const Look* disabled = nullptr;
};

// How the letters of a text look when the styles of all objects around it are applied.
struct Letters {
    Color color{233, 226, 208};
    float size = 15;
    bool bold = false;
    Alignment align = Alignment::Start, cross = Alignment::Center;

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
    // Returns the look of an element with the named styles, separated by blanks. The style of the element's own name
    // comes first. "slot.empty" in the file applies to objects that have both styles, in this order.
    static const Look& Get(std::string_view element, std::string_view styles);
};
