#pragma once
#include "engine/Geometry.h"
#include <array>
#include <cstdint>
#include <string>
#include <string_view>

struct Look;

// The numbers that place an object. Styles give them, and a scene file or code may say otherwise for one object.
enum class Measure : std::uint8_t {
    Flow,
    Columns,
    Width,
    Height,
    Grow,
    Gap,
    Left, // the padding
    Top,
    Right,
    Bottom,
    Align,
    Cross,
    Anchor,
    Lines,
    Count
};

enum class Flow { Stack, Column, Row, Grid, Scroll };
enum class Alignment { Start, Center, End, Stretch };
// For Measure::Anchor: a sum of the edges an object keeps to, the middle where it keeps to none.
enum Edge { InTheMiddle = 0, AtLeft = 1, AtRight = 2, AtTop = 4, AtBottom = 8 };

class Measures {
public:
    static constexpr float Content = -1; // as large as what it holds
    static constexpr float Fill = -2;    // as large as there is room
    static constexpr float Square = -3;  // as high as it is wide

    Measures();
    float operator[](Measure m) const { return values[static_cast<std::size_t>(m)]; }
    bool Has(Measure m) const { return given >> static_cast<int>(m) & 1; }
    void Set(Measure m, float value);
    void TakeFrom(const Measures& other); // takes over the measures that the other one gives
    // Reads an attribute as scene and style files write it. Returns false when it is no measure, or its value makes no
    // sense.
    bool Read(std::string_view attribute, std::string_view value);

private:
    std::array<float, static_cast<std::size_t>(Measure::Count)> values{};
    std::uint32_t given = 0;
};

// How an object is laid out and dressed, and what the last layout found out about it. All changes go through the
// Layouter, which then knows what to lay out anew.
struct Layout {
    Layout();

    float operator[](Measure m) const { return all[m]; }
    bool Has(Measure m) const { return all.Has(m); }
    bool IsOwn(Measure m) const { return own.Has(m); } // given for this object, not by its style
    const Look& look() const { return *appliedLook; }
    const std::string& Styles() const;
    float ScrollRange() const { return scrollRange; } // how far the contents of a scroll view can be moved up
    float Scrolled() const { return scrolled; }       // how far the contents are moved up now

private:
    friend class Layouter;
    friend class Painter;
    // The room that an object wants, and the least that it can be squeezed to.
    struct Room {
        float wanted = 0, least = 0;
    };

    void Forget() {
        changed = true;
        widthKnown = false;
        heightKnownFor = -1;
    }

    const Look* appliedLook;
    Measures own, all;
    bool changed = true; // whether this object or something below it has changed since the last layout
    bool widthKnown = false;
    float heightKnownFor = -1;
    Room width, height;
    float scrollRange = 0, scrolled = 0;
    int lastPicture = 0; // the last picture that showed the object; only counted for bars and what fades in
    double appeared = 0; // when the object began to appear, in real time
};
