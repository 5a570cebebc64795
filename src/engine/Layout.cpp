/*
 * Turns the attributes of a layout, given as texts, into measures, which are all kept as floats,
 * even alignments, flows and anchors. Measures::Read picks a reader by the attribute's name, and
 * Set stores the result and marks it as given. TakeFrom uses that mark to lay one set of measures
 * over another without letting mere defaults override anything. A new Layout starts from the look
 * that has no styles.
 */
#include "engine/Layout.h"
#include "engine/Numbers.h"
#include "engine/Strings.h"
#include "engine/Styles.h"
#include <map>
#include <vector>

namespace {

// Leaves the result untouched when the name is unknown, so ReadSize can go on to try the value as
// a number.
template <class Value>
bool ReadName(const std::map<std::string_view, Value>& names, std::string_view value, float& result) {
    auto found = names.find(value);
    if (found == names.end())
        return false;
    result = static_cast<float>(found->second);
    return true;
}

bool ReadAlignment(std::string_view value, float& result) {
    static const std::map<std::string_view, Alignment> names{{"start", Alignment::Start},
                                                             {"center", Alignment::Center},
                                                             {"end", Alignment::End},
                                                             {"stretch", Alignment::Stretch}};
    return ReadName(names, value, result);
}

bool ReadFlow(std::string_view value, float& result) {
    static const std::map<std::string_view, Flow> names{{"stack", Flow::Stack},
                                                        {"column", Flow::Column},
                                                        {"row", Flow::Row},
                                                        {"grid", Flow::Grid},
                                                        {"scroll", Flow::Scroll}};
    return ReadName(names, value, result);
}

bool ReadAnchor(std::string_view value, float& result) {
    static const std::map<std::string_view, int> names{
        {"left", AtLeft}, {"right", AtRight}, {"top", AtTop}, {"bottom", AtBottom}, {"center", InTheMiddle}};
    int edges = 0;
    for (std::string_view word : Words(value)) {
        auto found = names.find(word);
        if (found == names.end())
            return false;
        // Edges are bits that add up: "top left" gives AtTop | AtLeft. One unknown word rejects
        // the whole value.
        edges |= found->second;
    }
    result = static_cast<float>(edges);
    return true;
}

bool ReadNumber(std::string_view value, float& result) {
    // The fallback of -1 marks what isn't a number, so negative numbers are refused as well. The
    // result is overwritten even then; callers must look at the returned bool first.
    double number = numbers::Parse(value, -1);
    result = static_cast<float>(number);
    return number >= 0;
}

bool ReadSize(std::string_view value, float& result) {
    static const std::map<std::string_view, float> names{
        {"content", Measures::Content}, {"fill", Measures::Fill}, {"square", Measures::Square}};
    return ReadName(names, value, result) || ReadNumber(value, result);
}

const Look& LookWithoutStyles() {
    // Looked up once, when the first Layout is made, and then shared; layouts keep a pointer to
    // it, so it has to outlive them.
    static const Look& look = Styles::Get("", "");
    return look;
}

}

Measures::Measures() {
    for (Measure size : {Measure::Width, Measure::Height})
        values[static_cast<std::size_t>(size)] = Content;
    values[static_cast<std::size_t>(Measure::Cross)] = static_cast<float>(Alignment::Stretch);
}

void Measures::Set(Measure m, float value) {
    values[static_cast<std::size_t>(m)] = value;
    // One bit for each measure; the shift of a 32-bit 1u allows for at most 32 of them.
    given |= 1u << static_cast<int>(m);
}

// Measures given in the other set win, the rest stay. As this goes through Set, what is taken
// counts as given here, too, and is handed on by a further TakeFrom.
void Measures::TakeFrom(const Measures& other) {
    for (int m = 0; m < static_cast<int>(Measure::Count); m++)
        if (other.Has(static_cast<Measure>(m)))
            Set(static_cast<Measure>(m), other[static_cast<Measure>(m)]);
}

// Returns false for an unknown attribute as well as for a value that can't be read; the measures
// are unchanged in both cases.
bool Measures::Read(std::string_view attribute, std::string_view value) {
    struct Attribute {
        Measure measure;
        bool (*read)(std::string_view, float&);
    };
    static const std::map<std::string_view, Attribute> attributes{
        {"flow", {Measure::Flow, ReadFlow}},        {"columns", {Measure::Columns, ReadNumber}},
        {"width", {Measure::Width, ReadSize}},      {"height", {Measure::Height, ReadSize}},
        {"grow", {Measure::Grow, ReadNumber}},      {"gap", {Measure::Gap, ReadNumber}},
        {"align", {Measure::Align, ReadAlignment}}, {"cross", {Measure::Cross, ReadAlignment}},
        {"anchor", {Measure::Anchor, ReadAnchor}},  {"lines", {Measure::Lines, ReadNumber}}};

    float number = 0;
    // Handled apart from the table because one value sets four measures. All words are read before
    // the first Set, so a bad word can't leave half a padding behind.
    if (attribute == "padding") { // all, or vertical and horizontal, or top, right, bottom, left
        std::vector<float> edges;
        for (std::string_view word : Words(value)) {
            if (!ReadNumber(word, number))
                return false;
            edges.push_back(number);
        }
        if (edges.size() != 1 && edges.size() != 2 && edges.size() != 4)
            return false;
        // "8 16" gives top 8, right 16, bottom 8 and left 16: the bottom falls back to the first
        // number, and the left takes the last. With a single number, every index ends at that one.
        Set(Measure::Top, edges[0]);
        Set(Measure::Right, edges[edges.size() > 1 ? 1 : 0]);
        Set(Measure::Bottom, edges[edges.size() > 2 ? 2 : 0]);
        Set(Measure::Left, edges.back());
        return true;
    }
    auto found = attributes.find(attribute);
    if (found == attributes.end() || !found->second.read(value, number))
        return false;
    Set(found->second.measure, number);
    return true;
}

// The second initialiser reads through appliedLook, so that member must be declared before all:
// members are initialised in the order of their declaration.
Layout::Layout() : appliedLook(&LookWithoutStyles()), all(appliedLook->measures) {}

const std::string& Layout::Styles() const {
    return appliedLook->styles;
}
