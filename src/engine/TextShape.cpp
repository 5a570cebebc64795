/*
 * Turns rich text into glyphs, one paragraph for each source line, and arranges them in lines of a
 * given width. SetFormat and SetText shape paragraphs, and Measure then marks the last fit as
 * outdated; Fit breaks the paragraphs up and collects the lines. Those lines point into the
 * paragraphs' letters, so after a change Fit must run before Lines or Height is read. Paragraphs
 * remember their breaks, so one that survives a change of text isn't broken up again for the same
 * width.
 */
#include "engine/TextShape.h"
#include <algorithm>
#include <cmath>
#include <utility>

namespace {

constexpr float LineHeight = 1.35f;
// Where the strokes of a Chinese character end above and below the baseline, as parts of its size.
constexpr float Above = 0.86f;

// Text ending in a line break yields one more, empty line: "a\n" gives "a" and then "". Empty text
// gives one empty line.
std::string_view TakeLine(std::string_view& text, bool& more) {
    auto end = text.find('\n');
    more = end != text.npos;
    std::string_view line = text.substr(0, end);
    text.remove_prefix(more ? end + 1 : text.size());
    return line;
}

}

void TextShape::SetFormat(float newSize, bool newBold) {
    if (size == newSize && bold == newBold && generation == Fonts::Generation())
        return;
    size = newSize;
    bold = newBold;
    generation = Fonts::Generation();
    // Each paragraph starts with the style it had before, since the format doesn't change what the
    // tags say.
    for (std::size_t i = 0; i < paragraphs.size(); i++)
        paragraphs[i] = Shape(paragraphs[i].source, paragraphs[i].start);
    Measure();
}

void TextShape::SetText(std::string_view text, TextStyle style) {
    std::vector<Paragraph> before = std::exchange(paragraphs, {});
    paragraphs.reserve(before.size() + 1);
    std::size_t next = 0; // in those before
    for (bool more = true; more;) {
        std::string_view source = TakeLine(text, more);
        // The search only moves forward, so a paragraph that was moved out is never matched again.
        // With a, b, c before and b, c, d now, b and c are reused and d is shaped. The starting
        // style must match too, because a tag left open in an earlier line changes the glyphs.
        auto same = std::find_if(before.begin() + static_cast<std::ptrdiff_t>(next), before.end(),
                                 [&](const Paragraph& p) { return p.source == source && p.start == style; });
        if (same != before.end()) {
            next = static_cast<std::size_t>(same - before.begin()) + 1;
            paragraphs.push_back(std::move(*same));
        } else {
            paragraphs.push_back(Shape(source, style));
        }
        style = paragraphs.back().end;
    }
    Measure();
}

void TextShape::Measure() {
    // No real width equals -1, so the next Fit can't return early and keep lines that point to
    // replaced letters.
    fittedWidth = -1;
    wanted = 0;
    for (const Paragraph& paragraph : paragraphs)
        wanted = std::max(wanted, paragraph.width);
}

TextShape::Paragraph TextShape::Shape(std::string_view source, const TextStyle& start) const {
    Paragraph paragraph;
    paragraph.source = source;
    paragraph.start = start;
    paragraph.letters.reserve(source.size() / 2);
    RichText reader(source, start);
    char32_t letter = 0, before = 0;
    while (reader.Next(letter)) {
        const TextStyle& style = reader.Style();
        float its = style.sizes.empty() ? size : style.sizes.back();
        // A tab takes the glyph of the wide blank U+3000.
        Glyph& glyph =
            Fonts::Get(letter == '\t' ? U'\u3000' : letter, its, bold || style.bold > 0 ? Fonts::Bold : Fonts::Plain);
        bool colored = !style.colors.empty();
        paragraph.letters.push_back({&glyph, colored ? style.colors.back() : Color{}, colored,
                                     before != 0 && MayBreakBetween(before, letter), letter == ' ', its});
        paragraph.width += glyph.advance;
        before = letter;
    }
    // SetText starts the next paragraph with this style, which carries open tags across line
    // breaks.
    paragraph.end = reader.Style();
    return paragraph;
}

void TextShape::BreakUp(Paragraph& paragraph, float width) const {
    if (paragraph.brokenFor == width)
        return;
    paragraph.brokenFor = width;
    paragraph.breaks.clear();
    const auto& letters = paragraph.letters;
    auto count = static_cast<std::uint32_t>(letters.size());
    std::uint32_t first = 0;
    // Runs once even without letters, so an empty paragraph still gets a line, as high as the
    // text's own size asks for.
    do {
        float used = 0, usedToEnd = 0;
        std::uint32_t at = first, end = first; // the last place where the line may end
        for (; at < count; at++) {
            // Checked before the width, so the letter that doesn't fit may itself begin the next
            // line. With letters 40 wide, breaks allowed anywhere and a width of 100, the third
            // would reach 120: the line ends before it, 80 wide. Demanding at > first gives each
            // line at least one letter, or the loop would never end.
            if (at > first && letters[at].mayEndLine) {
                end = at;
                usedToEnd = used;
            }
            // A blank at the end of a line may hang out.
            if (at > first && !letters[at].blank && used + letters[at].glyph->advance > width + 0.5f)
                break;
            used += letters[at].glyph->advance;
        }
        if (at == count) {
            end = count;
            usedToEnd = used;
        } else if (end == first) { // one word longer than the line
            end = at;
            usedToEnd = used;
        }
        float largest = 0;
        for (std::uint32_t i = first; i < end; i++)
            largest = std::max(largest, letters[i].size);
        paragraph.breaks.push_back({first, end, usedToEnd, largest > 0 ? largest : size});
        first = end;
    } while (first < count);
}

void TextShape::Fit(float width, int mostLines) {
    if (fittedWidth == width && fittedLines == mostLines)
        return;
    fittedWidth = width;
    fittedLines = mostLines;
    lines.clear();
    height = 0;
    bool cut = false;
    for (Paragraph& paragraph : paragraphs) {
        BreakUp(paragraph, width);
        for (const Break& piece : paragraph.breaks) {
            if (mostLines > 0 && LineCount() == mostLines) {
                cut = true;
                break;
            }
            // Whole pixels keep rows and baselines sharp. At 20 pixels, a row is 27 high and its
            // baseline lies round(3.5 + 17.2) = 21 below its top.
            float its = piece.size * Fonts::Scale(), room = std::round(its * LineHeight);
            const Letter* letters = paragraph.letters.data();
            lines.push_back({letters + piece.first, letters + piece.last, piece.width, height, room,
                             height + std::round((room - its) / 2 + its * Above), false});
            height += room;
        }
    }
    if (cut)
        CutLastLine(width);
}

void TextShape::CutLastLine(float width) {
    Line& line = lines.back();
    float sign = CutSign().advance;
    // Only the line's end moves back; the paragraph keeps its letters and breaks for the next fit.
    // With width 100, a line of 95, a sign of 15 and letters of 10, one letter goes and the line
    // becomes 100 wide.
    while (line.last > line.first && line.width + sign > width) {
        line.last--;
        line.width -= line.last->glyph->advance;
    }
    line.cut = true;
    line.width += sign;
}
