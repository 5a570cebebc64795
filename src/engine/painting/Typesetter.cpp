/*
 * Guesses from its wording what each paragraph is, and sets it as a title, heading, row of facts,
 * pair of columns, hanging item or plain text. Set tries these in a fixed order, and the first
 * that fits consumes one or more paragraphs. The tests only look at runs; the Set methods place
 * them through Put, Wrap and PutFact. All of them share `height`, the lower edge of what is set so
 * far, and append to `lines` and `bands`.
 */
#include "engine/painting/Typesetter.h"
#include <algorithm>
#include <cmath>

namespace {

using Run = Typesetter::Run;
using Letter = TextShape::Letter;

// Distances in multiples of a letter's size.
constexpr float BetweenBlocks = 0.55f, BetweenParagraphs = 0.3f, AroundRow = 0.2f, BetweenColumns = 1.2f;
// NarrowestColumn is in letter sizes too: paragraphs go side by side only where each column has
// room for 11 of them.
constexpr float AfterName = 0.6f, HeadingIndent = 0.7f, NarrowestColumn = 11;
// Lengths in letters.
constexpr std::size_t LongestHeading = 20, LongestName = 12, LongestNumber = 2;
constexpr std::uint8_t RuleAlpha = 26, BandAlpha = 22;

constexpr std::u32string_view Colons = U"：:", Signs = U"+-*", SentenceMarks = U"，。；！？";
constexpr std::u32string_view Digits = U"0123456789", Numerals = U"0123456789一二三四五六七八九十",
                              AfterNumeral = U"、.";

bool In(std::u32string_view set, const Letter& letter) {
    return set.find(letter.code) != set.npos;
}

// Gives the run's size when nothing is found, so callers compare with the size instead of looking
// for a special value.
std::size_t IndexOf(Run run, std::u32string_view set) {
    return std::ranges::find_if(run, [&](const Letter& letter) { return In(set, letter); }) - run.begin();
}

bool IsSentence(Run run) {
    return IndexOf(run, SentenceMarks) < run.size();
}

Run Trimmed(Run run) {
    while (!run.empty() && run.front().IsBlank())
        run = run.subspan(1);
    while (!run.empty() && run.back().IsBlank())
        run = run.first(run.size() - 1);
    return run;
}

bool InOneColor(Run run) {
    return std::ranges::all_of(run,
                               [&](const Letter& letter) { return letter.colored && letter.color == run[0].color; });
}

// Two spaces separate the facts of one line, unless a signed value follows them.
std::vector<Run> Fields(Run run) {
    // Expects a trimmed run and returns at least one field. "攻击  +5" stays whole because of its
    // sign, while "攻击：5  防御：3" becomes two fields. Of three or more blanks only the last two count
    // as the gap; trimming takes the others.
    std::vector<Run> fields;
    for (std::size_t at = 0; at + 2 < run.size(); at++)
        if (run[at].IsBlank() && run[at + 1].IsBlank() && !run[at + 2].IsBlank() && !In(Signs, run[at + 2])) {
            fields.push_back(Trimmed(run.first(at)));
            run = run.subspan(at + 2);
            at = 0;
        }
    fields.push_back(run);
    return fields;
}

}

// Trims every paragraph and drops the empty ones at the end; those in between separate the blocks.
// The order of the tests matters, since a line may pass several of them, and the later ones rely
// on the earlier having failed.
void Typesetter::Set(std::vector<Run> paragraphs) {
    std::ranges::transform(paragraphs, paragraphs.begin(), Trimmed);
    while (!paragraphs.empty() && paragraphs.back().empty())
        paragraphs.pop_back();
    for (std::span<const Run> rest = paragraphs; !rest.empty();) {
        bool first = rest.size() == paragraphs.size();
        // The paragraph just before this one is empty.
        bool opensBlock = first || paragraphs[paragraphs.size() - rest.size() - 1].empty();
        // A first paragraph counts as a title when one of its letters is larger than usual. A
        // heading needs something after it, so the last paragraph can't be one.
        if (first && TextShape::SizeOf(rest[0]) > em)
            SetTitle(rest[0]);
        else if (rest.size() > 1 && IsHeading(rest[0], opensBlock))
            SetHeading(rest[0]);
        else if (std::size_t paired = SetAbreast(rest))
            rest = rest.subspan(paired - 1);
        else if (auto facts = FactsOf(rest[0]); !facts.empty())
            SetRow(facts, static_cast<int>(facts.size()));
        else if (std::size_t hung = SetHanging(rest))
            rest = rest.subspan(hung - 1);
        else if (!rest[0].empty())
            SetPlain(rest[0]);
        else if (!opensBlock)
            Skip(BetweenBlocks);
        // One paragraph is always taken here, which is why the branches that used several skip one
        // fewer. Of several empty paragraphs in a row only the first makes a gap, as the others
        // already open a block.
        rest = rest.subspan(1);
    }
}

// ---- what a line is

bool Typesetter::IsHeading(Run paragraph, bool opensBlock) const {
    if (paragraph.empty() || paragraph.size() > LongestHeading || IndexOf(paragraph, U"。") < paragraph.size() ||
        TextShape::WidthOf(paragraph) > width - HeadingIndent * em)
        return false;
    // Brackets make a heading anywhere; the other kinds must open a block.
    if (paragraph.front().code == U'【' && paragraph.back().code == U'】')
        return true;
    if (typeset == Typeset::Prose)
        return opensBlock && InOneColor(paragraph);
    return opensBlock && !IsSentence(paragraph) && FactsOf(paragraph).empty();
}

// All or nothing: a single field that isn't a name with a value makes the whole paragraph
// something else.
std::vector<Typesetter::Pair> Typesetter::FactsOf(Run paragraph) const {
    if (typeset == Typeset::Prose || IsSentence(paragraph))
        return {};
    std::vector<Pair> facts;
    for (Run field : Fields(paragraph)) {
        // A colon goes before a sign, so "差值：-5" is split at the colon. Without any mark, `end` is
        // the field's size and the check below turns it down.
        std::size_t colon = IndexOf(field, Colons), end = colon < field.size() ? colon : IndexOf(field, Signs);
        if (end == 0 || end > LongestName || end + 1 >= field.size())
            return {};
        // The colon is dropped, but a sign belongs to the value: "攻击 +5" gives "攻击" and "+5".
        facts.push_back({Trimmed(field.first(end)), Trimmed(field.subspan(end == colon ? end + 1 : end))});
        if (WidthOf(facts.back()) > width)
            return {};
    }
    return facts;
}

// Recognises what can stand in front of a hanging text: a number such as "1." or "十二、", which
// keeps its mark, or a term before a colon, which loses it.
std::optional<Typesetter::Pair> Typesetter::LeadOf(Run paragraph) const {
    std::size_t mark = IndexOf(paragraph, AfterNumeral), colon = IndexOf(paragraph, Colons);
    auto isNumeral = [](const Letter& letter) { return In(Numerals, letter); };
    // A point followed by a digit is a decimal, so "3.5" doesn't start a list. The length is
    // checked first, which keeps the look at the next letter inside the run.
    if (mark > 0 && mark <= LongestNumber && mark + 1 < paragraph.size() &&
        std::ranges::all_of(paragraph.first(mark), isNumeral) &&
        !(paragraph[mark].code == '.' && In(Digits, paragraph[mark + 1])))
        return Pair{paragraph.first(mark + 1), Trimmed(paragraph.subspan(mark + 1))};
    if (colon == 0 || colon > LongestName || colon + 1 >= paragraph.size())
        return std::nullopt;
    Pair term{paragraph.first(colon), Trimmed(paragraph.subspan(colon + 1))};
    // In prose a colon is common, so the term must also be coloured throughout by one tag. A term
    // that takes a third of the width or more would leave too little for its text.
    bool named = typeset == Typeset::Prose ? InOneColor(term.name) : !IsSentence(term.name);
    return named && TextShape::WidthOf(term.name) < width / 3 ? std::optional(term) : std::nullopt;
}

// What may share a row with a neighbour: one fact, or a few bare words, which get an empty value.
// Lines with several facts are left to FactsOf in Set.
std::optional<Typesetter::Pair> Typesetter::HalfOf(Run paragraph) const {
    if (typeset == Typeset::Prose || paragraph.empty() || IsSentence(paragraph) || IsHeading(paragraph, false))
        return std::nullopt;
    std::vector<Pair> facts = FactsOf(paragraph);
    Pair half = facts.empty() ? Pair{paragraph, {}} : facts[0];
    // With an em of 20 and the gap of 24, each column needs 220, so nothing goes side by side in a
    // width below 464.
    bool fits = facts.size() < 2 && std::max(WidthOf(half), NarrowestColumn * em) <= ColumnWidth(2);
    return fits ? std::optional(half) : std::nullopt;
}

float Typesetter::WidthOf(const Pair& fact) const {
    return TextShape::WidthOf(fact.name) + AfterName * em + TextShape::WidthOf(fact.value);
}

// The columns and the gaps between them fill the width exactly: 500 with an em of 20 gives two
// columns of 238 and a gap of 24.
float Typesetter::ColumnWidth(int columns) const {
    float gap = BetweenColumns * em;
    return (width + gap) / static_cast<float>(columns) - gap;
}

// ---- how it is set

void Typesetter::SetTitle(Run title) {
    Wrap(title, 0);
    Skip(AroundRow);
}

void Typesetter::SetHeading(Run heading) {
    Skip(BetweenParagraphs);
    // Put doesn't move `height`, so the room for the letters and the space around them is added by
    // hand below.
    float around = std::round(AroundRow * em), room = TextShape::HeightOf(heading) + 2 * around;
    std::optional<Color> color = heading[0].colored ? std::optional(heading[0].color) : std::nullopt;
    // A pale background over the full width, then a solid bar at its left edge. Without a tag's
    // colour both take the colour of the text.
    bands.push_back({{0, height, width, room}, color, BandAlpha});
    bands.push_back({{0, height, around, room}, color, 255});
    Put(heading, HeadingIndent * em, height + around);
    height += room;
    Skip(AroundRow);
}

// If a single fact is too wide for its column, all of them go below each other over the full
// width. There may be fewer facts than columns; the rest then stays empty.
void Typesetter::SetRow(std::span<const Pair> facts, int columns) {
    auto fits = [&](const Pair& fact) { return WidthOf(fact) <= ColumnWidth(columns); };
    bool abreast = std::ranges::all_of(facts, fits);
    // Kept aside because PutFact moves `height`, while facts side by side must start at the same
    // top.
    float top = height;
    for (int column = 0; const Pair& fact : facts)
        abreast ? PutFact(fact, column++, columns, top) : PutFact(fact, 0, 1, height);
}

// Gathers paragraphs until one is no half or is of the other kind, facts and bare words not being
// mixed. Returns how many it has set, or 0 if there weren't two. Five halves make rows of 2, 2 and
// 1, the last still one column wide.
std::size_t Typesetter::SetAbreast(std::span<const Run> paragraphs) {
    std::vector<Pair> halves;
    for (Run paragraph : paragraphs) {
        std::optional<Pair> half = HalfOf(paragraph);
        if (!half || (!halves.empty() && half->value.empty() != halves[0].value.empty()))
            break;
        halves.push_back(*half);
    }
    if (halves.size() < 2)
        return 0;
    for (std::size_t i = 0; i < halves.size(); i += 2)
        SetRow(std::span(halves).subspan(i, i + 1 < halves.size() ? 2 : 1), 2);
    return halves.size();
}

std::size_t Typesetter::SetHanging(std::span<const Run> paragraphs) {
    std::vector<Pair> leads;
    float indent = 0;
    // The widest name sets the indent for the whole list, so it has to be known before anything is
    // put.
    for (Run paragraph : paragraphs) {
        std::optional<Pair> lead = LeadOf(paragraph);
        if (!lead || !FactsOf(paragraph).empty())
            break;
        leads.push_back(*lead);
        indent = std::max(indent, TextShape::WidthOf(lead->name));
    }
    for (const Pair& lead : leads) {
        bool numbered = In(AfterNumeral, lead.name.back());
        Skip(BetweenParagraphs);
        // Name and text share their first line: Put leaves `height` where it is, and Wrap starts
        // there. The text is never empty, because the paragraph was trimmed and goes on after its
        // mark.
        Put(lead.name, 0, height, true);
        Wrap(lead.value, indent + (numbered ? AroundRow : AfterName) * em);
    }
    return leads.size();
}

void Typesetter::SetPlain(Run paragraph) {
    // Sentences stand a little apart; short lines without sentence marks stay close together like
    // a list.
    Skip(typeset == Typeset::Prose || IsSentence(paragraph) ? BetweenParagraphs : 0);
    Wrap(paragraph, 0);
}

// ---- where it is put

void Typesetter::PutFact(const Pair& fact, int column, int columns, float top) {
    float room = ColumnWidth(columns), left = static_cast<float>(column) * (room + BetweenColumns * em);
    bool ruled = !fact.value.empty();
    float around = std::round(AroundRow * em / (ruled ? 1 : 2));
    Put(fact.name, left, top + around, ruled);
    // The maximum lets facts side by side share one row, as high as its highest name.
    height = std::max(height, top + TextShape::HeightOf(fact.name) + 2 * around);
    if (!ruled)
        return;
    // The value ends at the right edge of the column.
    Put(fact.value, left + room - TextShape::WidthOf(fact.value), top + around);
    float rule = std::max(1.f, std::round(Fonts::Scale()));
    bands.push_back({{left, height - rule, room, rule}, std::nullopt, RuleAlpha});
}

// Leaves `height` alone; whoever calls it makes the room.
void Typesetter::Put(Run run, float left, float top, bool quiet) {
    TextShape::Line& line = lines.emplace_back(TextShape::LineOf(run, TextShape::SizeOf(run), top));
    line.left = std::round(left);
    line.quiet = quiet;
}

// Ends even where `left` leaves no width, since FirstLine takes at least one letter from a run
// that has any.
void Typesetter::Wrap(Run run, float left) {
    while (!run.empty()) {
        Run line = TextShape::FirstLine(run, width - left);
        Put(line, left, height);
        height += lines.back().height;
        run = run.subspan(line.size());
    }
}

// Does nothing at the very top, so whatever comes first starts at 0 without a gap.
void Typesetter::Skip(float ems) {
    if (height > 0)
        height += std::round(ems * em);
}
