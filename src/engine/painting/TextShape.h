#pragma once
#include "engine/Controls.h"
#include "engine/RichText.h"
#include "engine/Styles.h"
#include "engine/painting/Fonts.h"
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

// A text as glyphs in lines. Lines of the source that were there before keep their glyphs, so a long log that grows at
// its end, or loses some of its beginning, costs only its new lines.
class TextShape {
public:
    struct Letter {
        Glyph* glyph;
        Color color;
        bool colored;      // by a tag; otherwise it has the text's colour
        bool mayStartLine; // whether a line may end before this letter
        float size;
        char32_t code;

        bool IsBlank() const { return code == ' ' || code == U'\u3000'; }
    };
    using Run = std::span<const Letter>;
    struct Line {
        const Letter* first;
        const Letter* last; // one past the end
        float width;        // pixels, as all below
        float top, height, baseline;
        bool cut = false; // ends with "…"
        float left = 0;
        bool quiet = false; // paler where no tag colours it
    };
    // A rule or a background behind the letters.
    struct Band {
        Rect place;
        std::optional<Color> color; // the text's colour if none
        std::uint8_t alpha;
    };

    // The measures of a run, in pixels.
    static float WidthOf(Run run);
    static float SizeOf(Run run); // of its largest letter
    static float HeightOf(Run run);
    static Line LineOf(Run run, float size, float top);
    static Run FirstLine(Run run, float width); // what fits into a line; never empty, unless the run is

    void SetFormat(float newSize, bool newBold);
    void SetTypeset(Typeset newTypeset); // call it before SetText
    void SetText(std::string_view text, TextStyle style = {});
    // Breaks the text into lines no wider than that, and at most `mostLines` of them (0: as many as it takes).
    void Fit(float width, int mostLines = 0);

    float WantedWidth() const { return wanted; }
    float Height() const { return height; }
    const std::vector<Line>& Lines() const { return lines; }
    const std::vector<Band>& Bands() const { return bands; }
    Glyph& CutSign() const { return Fonts::Get(U'…', size, Fonts::Plain); }
    int LineCount() const { return static_cast<int>(lines.size()); }

private:
    struct Paragraph {
        std::string source;
        TextStyle start, end;
        std::vector<Letter> letters;
        float size = 0, width = 0;
        std::vector<Line> lines; // each placed as if it were the first
        float brokenFor = -1;
    };
    float SizeAt(std::size_t paragraph) const;
    Paragraph Shape(std::string_view source, const TextStyle& start, float usualSize) const;
    void Measure();
    void BreakUp(Paragraph& paragraph, float width) const;
    void StackLines(float width, int mostLines);
    void CutLastLine(float width);
    void Compose(float width);

    float size = 15;
    bool bold = false;
    Typeset typeset = Typeset::Running;
    int generation = -1;
    std::vector<Paragraph> paragraphs;
    std::vector<Line> lines;
    std::vector<Band> bands;
    float wanted = 0, height = 0, fittedWidth = -1;
    int fittedLines = 0;
};

// What a text control keeps of its last layout.
class Text::Shape : public TextShape {
public:
    bool stale = true, bold = false;
    float size = 0, wanted = 0;
    int generation = -1;
};
