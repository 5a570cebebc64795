/*
 * Keeps the chosen width in the preferences and turns it into the canvas's least width.
 */
#include "shell/ScreenWidth.h"
#include "engine/Canvas.h"
#include "engine/Preferences.h"

namespace ScreenWidth {

namespace {
constexpr auto Key = "Resolution2";

bool Allowed(int width) {
    return width >= Narrowest && width <= Widest;
}
}

std::optional<int> Stored() {
    int width = Preferences::GetInt(Key);
    // A stored number outside the limits counts as none, so Current falls back to the usual width.
    return Allowed(width) ? std::optional(width) : std::nullopt;
}

int Current() {
    return Stored().value_or(Usual);
}

bool Choose(int width) {
    if (!Allowed(width))
        return false;
    Preferences::SetInt(Key, width);
    // Must follow the storing, because Apply reads the width back through Current.
    Apply();
    return true;
}

void Apply() {
    // A choice of 900 gives 900 / 720 = 1.25 times Canvas::Width.
    Canvas::leastWidth = Canvas::Width * static_cast<float>(Current()) / Usual;
}

}
