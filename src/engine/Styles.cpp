/*
 * Builds a Look out of the styles file and hands out the same one for the same request.
 * Styles::Get turns the element and its styles into a list of names and applies the attributes of
 * each name and its combinations in order, so that later ones override earlier ones. From the
 * result it derives the looks for on, pressed and disabled. The parsed styles and the looks are
 * both made on first use and kept.
 */
#include "engine/Styles.h"
#include "engine/Log.h"
#include "engine/Numbers.h"
#include "engine/Resources.h"
#include "engine/Strings.h"
#include <map>
#include <memory>
#include <pugixml.hpp>
#include <string>
#include <vector>

namespace {

using Style = std::vector<std::pair<std::string, std::string>>;

const std::map<std::string, Style, std::less<>>& AllStyles() {
    static const auto styles = [] {
        std::map<std::string, Style, std::less<>> all;
        pugi::xml_document document;
        const std::string& text = Resources::Text("styles");
        auto result = document.load_buffer(text.data(), text.size());
        if (!result)
            Log::Error("styles.xml can't be read: " + std::string(result.description()));
        for (auto style : document.document_element().children("style"))
            for (std::string_view name : Words(style.attribute("name").value())) {
                // A style may have several names, and a name several styles: name="slot row" adds
                // the attributes to both, behind those from earlier in the file, which they
                // override when applied.
                Style& attributes = all[std::string(name)];
                for (auto attribute : style.attributes())
                    if (std::string_view(attribute.name()) != "name")
                        attributes.emplace_back(attribute.name(), attribute.value());
            }
        return all;
    }();
    return styles;
}

// A single word is both front and back, so one color gives an even surface.
bool ReadGradient(const std::vector<std::string_view>& words, Color& top, Color& bottom) {
    return !words.empty() && Color::Parse(words.front(), top) && Color::Parse(words.back(), bottom);
}

bool ReadNumber(const std::string& value, float& target) {
    target = numbers::ToFloat(numbers::Parse(value, -1));
    return target >= 0;
}

bool ReadBool(const std::string& value, bool& target) {
    target = value == "true";
    return target || value == "false";
}

// Borrows the reading of the align measure through a Measures that is thrown away, so that both
// attributes take the same words.
bool ReadAlignment(const std::string& value, Alignment& target) {
    Measures measures;
    bool known = measures.Read("align", value);
    target = static_cast<Alignment>(measures[Measure::Align]);
    return known;
}

// Unknown words end up as Running, which therefore doubles as the sign of failure. Even "running"
// is refused; leaving the attribute out gives that default.
bool ReadTypeset(const std::string& value, Typeset& target) {
    target = value == "prose"   ? Typeset::Prose
             : value == "facts" ? Typeset::Facts
             : value == "thing" ? Typeset::Thing
                                : Typeset::Running;
    return target != Typeset::Running;
}

// What a style can say besides its measures. Each function returns false for a value that makes no sense.
const std::map<std::string_view, bool (*)(Look&, const std::string&)>& Attributes() {
    using Value = const std::string&;
    // Emplacing marks an optional as set, and Letters::TakeFrom then prefers it to what it already
    // has. The lambdas can't capture anything, or they wouldn't convert to plain function
    // pointers.
    static const std::map<std::string_view, bool (*)(Look&, Value)> attributes = {
        {"fill", [](Look& look, Value v) { return ReadGradient(Words(v), look.box.top, look.box.bottom); }},
        {"bar", [](Look& look, Value v) { return ReadGradient(Words(v), look.barTop, look.barBottom); }},
        {"edge", [](Look& look, Value v) { return Color::Parse(v, look.box.edge); }},
        {"shadow", [](Look& look, Value v) { return Color::Parse(v, look.shadow); }},
        {"color", [](Look& look, Value v) { return Color::Parse(v, look.color.emplace()); }},
        {"radius", [](Look& look, Value v) { return ReadNumber(v, look.box.radius); }},
        {"edge-width", [](Look& look, Value v) { return ReadNumber(v, look.box.edgeWidth); }},
        {"spread", [](Look& look, Value v) { return ReadNumber(v, look.spread); }},
        {"size", [](Look& look, Value v) { return ReadNumber(v, look.size.emplace()); }},
        {"appears", [](Look& look, Value v) { return ReadNumber(v, look.fadeInSeconds); }},
        {"character", [](Look& look, Value v) { return ReadNumber(v, look.characterSize); }},
        {"text-align", [](Look& look, Value v) { return ReadAlignment(v, look.textAlign.emplace()); }},
        {"text-cross", [](Look& look, Value v) { return ReadAlignment(v, look.textCross.emplace()); }},
        {"typeset", [](Look& look, Value v) { return ReadTypeset(v, look.typeset); }},
        {"bold", [](Look& look, Value v) { return ReadBool(v, look.bold.emplace()); }},
        {"outline", [](Look& look, Value v) { return ReadBool(v, look.outlined); }},
        {"window", [](Look& look, Value v) { return ReadBool(v, look.window); }},
        {"whole-lines", [](Look& look, Value v) { return ReadBool(v, look.wholeLines); }},
        {"figure", [](Look& look, Value v) { return ReadBool(v, look.figure); }},
        {"wide", [](Look& look, Value v) { return ReadBool(v, look.wide); }},
        {"airy", [](Look& look, Value v) { return ReadBool(v, look.airy); }},
        {"chosen", [](Look& look, Value v) { return ReadBool(v, look.chosen); }},
    };
    return attributes;
}

bool Read(Look& look, const std::string& name, const std::string& value) {
    if (auto known = Attributes().find(name); known != Attributes().end())
        return known->second(look, value);
    // These three take any value: a line that isn't "top" is at the bottom, and a mark other than
    // "switch" means no switch. Names unknown here are left to the measures, whose answer decides.
    if (name == "line")
        look.line = value == "top" ? AtTop : AtBottom;
    else if (name == "mark")
        look.hasSwitch = value == "switch";
    else if (name == "ground")
        look.ground = value;
    else
        return look.measures.Read(name, value);
    return true;
}

// Applies a style to a look. Returns false when there is no such style.
bool ApplyStyle(Look& look, const std::string& name) {
    auto style = AllStyles().find(name);
    if (style == AllStyles().end())
        return false;
    // A refused value is logged and the loop goes on; the style counts as found all the same.
    for (const auto& [attribute, value] : style->second)
        if (!Read(look, attribute, value))
            Log::Error("styles.xml: " + name + " can't have " + attribute + "=\"" + value + "\"");
    return true;
}

// Applies each name's own style, then those for its combinations with earlier names. Returns false when there is none.
bool ApplyStyles(Look& look, const std::vector<std::string>& names, const std::string& state) {
    bool any = false;
    // For "button", "big" and "red" the order is button, big, button.big, red, button.red,
    // big.red. A state goes at the end, as in "button.big:on".
    for (std::size_t i = 0; i < names.size(); i++) {
        bool known = ApplyStyle(look, names[i] + state);
        for (std::size_t j = 0; j < i; j++)
            known |= ApplyStyle(look, names[j] + "." + names[i] + state);
        // Styles for a state are optional, so only plain names are reported as missing.
        if (!known && state.empty())
            Log::Error("there is no style " + names[i]);
        any |= known;
    }
    return any;
}

// Starts from a copy of the plain look, so a state's styles need to say only what differs. Where
// there are none, the plain look itself is returned and the copy is dropped.
const Look* InState(const Look& look, const std::vector<std::string>& names, const std::string& state) {
    auto changed = std::make_unique<Look>(look);
    bool any = ApplyStyles(*changed, names, state);
    return any ? changed.release() : &look; // looks are kept for good
}

}

const Look& Styles::Get(std::string_view element, std::string_view styles) {
    // Lives as long as the program: objects may end after the statics of other files.
    static auto& looks = *new std::map<std::string, std::unique_ptr<Look>, std::less<>>;
    std::string all(element);
    all += ' ';
    all += styles;
    auto& look = looks[all];
    if (look)
        return *look;
    // The look needs its lasting place before InState runs, because that may return the look's own
    // address for on, pressed or disabled.
    look = std::make_unique<Look>();
    look->element = element;
    look->styles = styles;
    auto words = Words(all);
    std::vector<std::string> names(words.begin(), words.end());
    ApplyStyles(*look, names, "");
    look->on = InState(*look, names, ":on");
    look->pressed = InState(*look, names, ":pressed");
    look->disabled = InState(*look, names, ":disabled");
    return *look;
}
