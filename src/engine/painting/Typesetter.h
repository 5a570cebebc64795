#pragma once
#include "engine/painting/TextShape.h"
#include <optional>

// Gives a text the form that its lines suggest, so that one text can be a table or an article:
//
//   a short line that opens a block in one colour, or is in 【】        a heading on a band
//   "一、…", "1.…", and "name：…" with a coloured name                   its lines hang beside that lead
//   "name：value", "name:value", "name +3"; among facts only           a ruled row, two abreast where they fit
//
// The colours matter only in prose.
class Typesetter {
public:
    using Run = TextShape::Run;

    // The size of the letters and the width are in pixels.
    Typesetter(Typeset typeset, float em, float width) : typeset(typeset), em(em), width(width) {}
    void Set(std::vector<Run> paragraphs);

    std::vector<TextShape::Line> lines;
    std::vector<TextShape::Band> bands;
    float height = 0;

private:
    struct Pair {
        Run name, value;
    };

    bool IsHeading(Run paragraph, bool opensBlock) const;
    std::vector<Pair> FactsOf(Run paragraph) const; // none unless it consists of them
    std::optional<Pair> LeadOf(Run paragraph) const;
    std::optional<Pair> HalfOf(Run paragraph) const; // a fact or a few words that need half the width at most
    float WidthOf(const Pair& fact) const;
    float ColumnWidth(int columns) const;

    void SetTitle(Run title);
    void SetHeading(Run heading);
    void SetRow(std::span<const Pair> facts, int columns);
    void SetPlain(Run paragraph);
    // These set as many of the first paragraphs as are of their kind, and return how many that were.
    std::size_t SetAbreast(std::span<const Run> paragraphs);
    std::size_t SetHanging(std::span<const Run> paragraphs);

    void PutFact(const Pair& fact, int column, int columns, float top);
    void Put(Run run, float left, float top, bool quiet = false);
    void Wrap(Run run, float left);
    void Skip(float ems);

    Typeset typeset;
    float em, width;
};
