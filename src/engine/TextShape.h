#pragma once
#include "engine/Controls.h"
#include "engine/Fonts.h"
#include "engine/RichText.h"
#include <string>
#include <string_view>
#include <vector>

// A text as glyphs in lines. Lines of the source that were there before keep their glyphs, so a long log that grows at
// its end, or loses some of its beginning, costs its new lines only.
class TextShape {
public:
    struct Letter {
        Glyph* glyph;
        Color color;
        bool colored;    // by a tag; otherwise as the text is
        bool mayEndLine; // before this one
        bool blank;
        float size;
    };
    struct Line {
        const Letter* first;
        const Letter* last; // one behind
        float width;        // pixels, as all below
        float top, height, baseline;
        bool cut; // goes on with "…"
    };

    void SetFormat(float newSize, bool newBold);
    void SetText(std::string_view text, TextStyle style = {});
    // Breaks it into lines no wider than that, at most so many (0: as many as it takes).
    void Fit(float width, int mostLines = 0);

    float WantedWidth() const { return wanted; }
    float Height() const { return height; }
    const std::vector<Line>& Lines() const { return lines; }
    Glyph& CutSign() const { return Fonts::Get(U'…', size, Fonts::Plain); }
    int LineCount() const { return static_cast<int>(lines.size()); }

private:
    struct Break {
        std::uint32_t first, last;
        float width, size;
    };
    struct Paragraph {
        std::string source;
        TextStyle start, end;
        std::vector<Letter> letters;
        float width = 0;
        std::vector<Break> breaks;
        float brokenFor = -1;
    };
    Paragraph Shape(std::string_view source, const TextStyle& start) const;
    void Measure();
    void BreakUp(Paragraph& paragraph, float width) const;
    void CutLastLine(float width);

    float size = 15;
    bool bold = false;
    int generation = -1;
    std::vector<Paragraph> paragraphs;
    std::vector<Line> lines;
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
