/*
 * Weak definitions of Styles and Text functions: where the program also links an ordinary
 * definition of one, the linker takes that. Text measures 0 by 0 here, and its setters store the
 * value, then tell the node whether the layout or only the look changed.
 */
#include "engine/Controls.h"
#include "engine/Styles.h"
#include <algorithm>

// Until texts and styles are drawn: enough for panels and their tests to run. Goes when they are there.
#define WEAK __attribute__((weak))

WEAK const Look& Styles::Get(std::string_view, std::string_view) {
    static const Look plain;
    return plain;
}

WEAK float Text::WantedWidth() const {
    return 0;
}

WEAK float Text::LeastWidth() const {
    return 0;
}

WEAK float Text::HeightFor(float) const {
    return 0;
}

WEAK void Text::Set(std::string richText) {
    // An equal text stops here and causes no new layout.
    if (text == richText)
        return;
    text = std::move(richText);
    node.LayoutChanged();
}

WEAK void Text::Append(std::string_view richText) {
    text += richText;
    node.LayoutChanged();
}

WEAK int Text::Lines() const {
    // "a\nb" counts as 2 lines, an empty text as 0.
    return text.empty() ? 0 : 1 + static_cast<int>(std::ranges::count(text, '\n'));
}

WEAK void Text::SetColor(Color newColor) {
    color = newColor;
    node.LookChanged();
}

WEAK void Text::SetOutline(bool on) {
    outlined = on;
    node.LookChanged();
}

WEAK void Text::AlignToTop(bool on) {
    top = on;
    node.LookChanged();
}

WEAK void Text::CopyFrom(const Component& original) {
    // The cast isn't checked: the original has to be a Text.
    const auto& from = static_cast<const Text&>(original);
    text = from.text;
    color = from.color;
    outlined = from.outlined;
    top = from.top;
}
