#include "engine/Controls.h"
#include "engine/Layouter.h"
#include "engine/painting/TextShape.h"
#include <algorithm>
#include <cmath>

namespace {

// A single line that is too long shrinks to this part of its size before it is cut.
constexpr float SmallestScale = 0.78f;
constexpr float LeastLetters = 4; // to which a text can be squeezed in a row

}

Text::Text() = default;
Text::~Text() = default;

void Text::Set(std::string richText) {
    if (text == richText)
        return;
    text = std::move(richText);
    if (shape)
        shape->stale = true;
    node.LayoutChanged();
}

void Text::Append(std::string_view richText) {
    if (richText.empty())
        return;
    text += richText;
    if (shape)
        shape->stale = true;
    node.LayoutChanged();
}

void Text::FormGlyphs() const {
    if (!shape)
        shape = std::make_unique<Shape>();
    Letters letters = Layouter::LettersOf(node);
    if (!shape->stale && shape->size == letters.size && shape->bold == letters.bold &&
        shape->generation == Fonts::Generation())
        return;
    shape->stale = false;
    shape->size = letters.size;
    shape->bold = letters.bold;
    shape->generation = Fonts::Generation();
    shape->SetTypeset(node.layout().look().typeset);
    shape->SetFormat(letters.size, letters.bold);
    shape->SetText(text);
    shape->wanted = shape->WantedWidth();
}

const Text::Shape& Text::ShapeFor(float width) const {
    FormGlyphs();
    if (MostLines() != 1 || shape->wanted <= width + 0.5f) {
        shape->SetFormat(shape->size, shape->bold);
    } else {
        // Letters come in whole pixels, and so do their widths: the size that should fit may be one too large.
        float pixel = 1 / Fonts::Scale();
        auto sizeAt = [&](float part) { return std::floor(shape->size * part / pixel) * pixel; };
        float smallest = sizeAt(SmallestScale), size = std::max(smallest, sizeAt(width / shape->wanted));
        shape->SetFormat(size, shape->bold);
        if (shape->WantedWidth() > width + 0.5f && size > smallest)
            shape->SetFormat(size - pixel, shape->bold);
    }
    shape->Fit(width, MostLines());
    return *shape;
}

int Text::MostLines() const {
    return static_cast<int>(node.layout()[Measure::Lines]);
}

float Text::WantedWidth() const {
    FormGlyphs();
    // A pixel more, since places are rounded to whole ones.
    return (shape->wanted + 1) / Fonts::Scale();
}

float Text::LeastWidth() const {
    float wanted = WantedWidth();
    return MostLines() == 1 ? wanted * SmallestScale : std::min(wanted, LeastLetters * Layouter::LettersOf(node).size);
}

float Text::HeightFor(float width) const {
    return ShapeFor(width * Fonts::Scale()).Height() / Fonts::Scale();
}

void Text::SetColor(Color newColor) {
    color = newColor;
    node.LookChanged();
}

void Text::CopyFrom(const Component& original) {
    const auto& from = static_cast<const Text&>(original);
    text = from.text;
    color = from.color;
}
