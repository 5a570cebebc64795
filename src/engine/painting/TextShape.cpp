/*
 * Turns a marked-up text into glyphs and places them in lines. SetText cuts the source into
 * paragraphs and shapes those it can't take over from the text before; SetFormat shapes them all
 * again. Fit then either stacks the broken paragraphs or hands them to a Typesetter. Lines only
 * point into the letters that the paragraphs own, so each change of the paragraphs ends in
 * Measure, which makes the next Fit lay out anew.
 */
#include "engine/painting/TextShape.h"
#include "engine/painting/Typesetter.h"
#include <algorithm>
#include <cmath>
#include <utility>

namespace {

constexpr float LineHeight = 1.35f;
// How far a Chinese character reaches above the baseline, as a part of its size.
constexpr float AscentPart = 0.86f;
// For the first paragraph of a Typeset::Thing: a size of 15 becomes 20.
constexpr float TitleSize = 4.f / 3;
constexpr int MostMisses = 100;
// Nobody reads further, and a text from another player could be endless. A list of ten thousand players fits.
constexpr std::size_t LongestText = 2 << 20, MostParagraphs = 20'000;

// A text that ends with a line break yields one more, empty line, and an empty text yields one
// empty line: `more` tells whether a break was found, not whether letters are left.
std::string_view TakeLine(std::string_view& text, bool& more) {
    auto end = text.find('\n');
    more = end != text.npos;
    std::string_view line = text.substr(0, end);
    text.remove_prefix(more ? end + 1 : text.size());
    return line;
}

}

float TextShape::WidthOf(Run run) {
    float width = 0;
    for (const Letter& letter : run)
        width += letter.glyph->advance;
    return width;
}

// Letters keep their size unscaled; the result is in pixels. An empty run has to be caught,
// because std::ranges::max needs at least one element.
float TextShape::SizeOf(Run run) {
    return run.empty() ? 0 : std::ranges::max(run, {}, &Letter::size).size * Fonts::Scale();
}

float TextShape::HeightOf(Run run) {
    return std::round(SizeOf(run) * LineHeight);
}

// The size is given separately so that an empty run can still have a height. A size of 20 gets a
// room of 27, and the baseline lies round(3.5 + 17.2) = 21 below the top.
TextShape::Line TextShape::LineOf(Run run, float size, float top) {
    float room = std::round(size * LineHeight), baseline = top + std::round((room - size) / 2 + size * AscentPart);
    return {run.data(), run.data() + run.size(), WidthOf(run), top, room, baseline};
}

// Takes letters until one goes past the width, then goes back to the last place where a break is
// allowed. The first letter is always taken, so callers that cut off line after line come to an
// end. The half pixel forgives rounding in the sum.
TextShape::Run TextShape::FirstLine(Run run, float width) {
    float used = 0;
    std::size_t end = 0; // the last place where the line may end
    for (std::size_t at = 0; at < run.size(); at++) {
        if (at > 0 && run[at].mayStartLine)
            end = at;
        used += run[at].glyph->advance;
        // A space at the end of a line may stick out. A word longer than the line is cut where the room ends.
        if (at > 0 && run[at].code != ' ' && used > width + 0.5f)
            return run.first(end > 0 ? end : at);
    }
    return run;
}

// Changes neither letter sizes nor lines already fitted. SetText has to follow, since the size of
// the first paragraph depends on the typeset.
void TextShape::SetTypeset(Typeset newTypeset) {
    typeset = newTypeset;
}

// The generation counts as part of the format: when the fonts have a new one, the glyphs are
// fetched again even at the same size.
void TextShape::SetFormat(float newSize, bool newBold) {
    if (size == newSize && bold == newBold && generation == Fonts::Generation())
        return;
    size = newSize;
    bold = newBold;
    generation = Fonts::Generation();
    // Shape copies the source and the style into a new paragraph before the assignment replaces
    // the old one, from which they are read.
    for (std::size_t i = 0; i < paragraphs.size(); i++)
        paragraphs[i] = Shape(paragraphs[i].source, paragraphs[i].start, SizeAt(i));
    Measure();
}

// Old paragraphs are searched only forwards, each from behind the last one found. When A, B, C
// becomes B, C, D, then B and C are moved over and only D is shaped.
void TextShape::SetText(std::string_view text, TextStyle style) {
    std::vector<Paragraph> before = std::exchange(paragraphs, {});
    paragraphs.reserve(before.size() + 1);
    std::size_t next = 0; // the first of the old paragraphs that may be used again
    int misses = 0;
    text = text.substr(0, LongestText);
    for (bool more = true; more && paragraphs.size() < MostParagraphs;) {
        std::string_view source = TakeLine(text, more);
        float letterSize = SizeAt(paragraphs.size());
        // The start style must match, because a tag left open further up changes the look of the
        // same source. The size must match, because a paragraph that was first may have been
        // shaped as a title.
        auto same =
            std::find_if(before.begin() + static_cast<std::ptrdiff_t>(next), before.end(), [&](const Paragraph& p) {
                return p.source == source && p.start == style && p.size == letterSize;
            });
        if (same != before.end()) {
            next = static_cast<std::size_t>(same - before.begin()) + 1;
            paragraphs.push_back(std::move(*same));
        } else {
            paragraphs.push_back(Shape(source, style, letterSize));
            // It is another text altogether: searching the old one for each of its lines would take quadratic time.
            if (++misses == MostMisses)
                next = before.size();
        }
        // Tags may stay open across line breaks, so each paragraph starts with the style in which
        // the one before ended.
        style = paragraphs.back().end;
    }
    Measure();
}

void TextShape::Measure() {
    fittedWidth = -1;
    wanted = 0;
    for (const Paragraph& paragraph : paragraphs)
        wanted = std::max(wanted, paragraph.width);
}

float TextShape::SizeAt(std::size_t paragraph) const {
    return paragraph == 0 && typeset == Typeset::Thing ? size * TitleSize : size;
}

TextShape::Paragraph TextShape::Shape(std::string_view source, const TextStyle& start, float usualSize) const {
    Paragraph paragraph;
    // The view belongs to the caller; the paragraph needs its own copy for later comparisons and
    // for shaping again.
    paragraph.source = source;
    paragraph.start = start;
    paragraph.size = usualSize;
    paragraph.letters.reserve(source.size() / 2);
    RichText reader(source, start);
    char32_t letter = 0, before = 0;
    while (reader.Next(letter)) {
        const TextStyle& style = reader.Style();
        // The innermost open tag wins, for the size as for the colour.
        float letterSize = style.sizes.empty() ? usualSize : style.sizes.back();
        Glyph& glyph = Fonts::Get(letter == '\t' ? U'\u3000' : letter, letterSize,
                                  bold || style.bold > 0 ? Fonts::Bold : Fonts::Plain);
        bool colored = !style.colors.empty();
        paragraph.letters.push_back({&glyph, colored ? style.colors.back() : Color{}, colored,
                                     before != 0 && MayBreakBetween(before, letter), letterSize, letter});
        paragraph.width += glyph.advance;
        before = letter;
    }
    paragraph.end = reader.Style();
    return paragraph;
}

// The result is kept until the width changes or the paragraph is shaped anew, so growing a long
// log breaks only its new paragraphs.
void TextShape::BreakUp(Paragraph& paragraph, float width) const {
    if (paragraph.brokenFor == width)
        return;
    paragraph.brokenFor = width;
    paragraph.lines.clear();
    Run rest = paragraph.letters;
    // The body runs at least once, which gives an empty paragraph one empty line of the usual
    // height.
    do {
        Run line = FirstLine(rest, width);
        paragraph.lines.push_back(LineOf(line, line.empty() ? size * Fonts::Scale() : SizeOf(line), 0));
        rest = rest.subspan(line.size());
    } while (!rest.empty());
}

// With a limit, a typeset text is first stacked to see whether it has too many lines. If none was
// cut, Compose replaces the stacked lines; otherwise they stay.
void TextShape::Fit(float width, int mostLines) {
    if (fittedWidth == width && fittedLines == mostLines)
        return;
    fittedWidth = width;
    fittedLines = mostLines;
    lines.clear();
    bands.clear();
    height = 0;
    // Only stacked lines can be cut, so a text that has too many isn't typeset.
    if (typeset == Typeset::Running || mostLines > 0)
        StackLines(width, mostLines);
    if (typeset != Typeset::Running && std::ranges::none_of(lines, &Line::cut))
        Compose(width);
}

void TextShape::StackLines(float width, int mostLines) {
    for (Paragraph& paragraph : paragraphs) {
        BreakUp(paragraph, width);
        // A copy, because the paragraph's own lines must stay placed from 0 for the next Fit.
        for (Line line : paragraph.lines) {
            // Reached only when yet another line follows, so a text of exactly `mostLines` lines
            // isn't cut.
            if (mostLines > 0 && LineCount() == mostLines)
                return CutLastLine(width);
            line.top += height;
            line.baseline += height;
            lines.push_back(line);
            height += line.height;
        }
    }
}

void TextShape::Compose(float width) {
    // Empty paragraphs go along as empty runs, since the Typesetter takes them for the gaps
    // between blocks.
    std::vector<Run> runs;
    for (const Paragraph& paragraph : paragraphs)
        runs.emplace_back(paragraph.letters);
    Typesetter setter(typeset, size * Fonts::Scale(), width);
    setter.Set(std::move(runs));
    lines = std::move(setter.lines);
    bands = std::move(setter.bands);
    height = setter.height;
}

// Only the line's end moves; the letters stay in the paragraph for a wider Fit. In a width of 100,
// a line of 96 with a sign of 12 loses a last letter of 15 and ends up 81 + 12 = 93 wide.
void TextShape::CutLastLine(float width) {
    Line& line = lines.back();
    float sign = CutSign().advance;
    while (line.last > line.first && line.width + sign > width) {
        line.last--;
        line.width -= line.last->glyph->advance;
    }
    line.cut = true;
    line.width += sign;
}
