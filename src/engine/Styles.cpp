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
                Style& attributes = all[std::string(name)];
                for (auto attribute : style.attributes())
                    if (std::string_view(attribute.name()) != "name")
                        attributes.emplace_back(attribute.name(), attribute.value());
            }
        return all;
    }();
    return styles;
}

bool ReadGradient(const std::vector<std::string_view>& words, Color& top, Color& bottom) {
    return !words.empty() && Color::Parse(words.front(), top) && Color::Parse(words.back(), bottom);
}

bool Read(Look& look, const std::string& name, const std::string& value) {
    auto number = [&](float& target) {
        target = numbers::ToFloat(numbers::Parse(value, -1));
        return target >= 0;
    };
    auto isTrue = [&](bool& target) {
        target = value == "true";
        return true;
    };
    auto along = [&](std::optional<Along>& target) {
        Measures measures;
        bool known = measures.Read("align", value);
        target = static_cast<Along>(measures[Measure::Align]);
        return known;
    };
    if (name == "fill")
        return ReadGradient(Words(value), look.box.top, look.box.bottom);
    if (name == "bar")
        return ReadGradient(Words(value), look.barTop, look.barBottom);
    if (name == "edge")
        return Color::Parse(value, look.box.edge);
    if (name == "radius")
        return number(look.box.radius);
    if (name == "edge-width")
        return number(look.box.edgeWidth);
    if (name == "shadow")
        return Color::Parse(value, look.shadow);
    if (name == "spread")
        return number(look.spread);
    if (name == "color")
        return Color::Parse(value, look.color.emplace());
    if (name == "size")
        return number(look.size.emplace());
    if (name == "bold")
        return isTrue(look.bold.emplace());
    if (name == "text-align")
        return along(look.textAlign);
    if (name == "text-cross")
        return along(look.textCross);
    if (name == "line") {
        look.line = value == "top" ? AtTop : AtBottom;
        return true;
    }
    if (name == "outline")
        return isTrue(look.outlined);
    if (name == "window")
        return isTrue(look.window);
    if (name == "whole-lines")
        return isTrue(look.wholeLines);
    if (name == "figure")
        return isTrue(look.figure);
    if (name == "ground") {
        look.ground = value;
        return true;
    }
    if (name == "wide")
        return isTrue(look.wide);
    if (name == "airy")
        return isTrue(look.airy);
    if (name == "chosen")
        return isTrue(look.chosen);
    if (name == "appears")
        return number(look.appears);
    if (name == "character")
        return number(look.character);
    if (name == "mark") {
        look.hasSwitch = value == "switch";
        return true;
    }
    return look.measures.Read(name, value);
}

// Says whether there is such a style.
bool Wear(Look& look, const std::string& name) {
    auto style = AllStyles().find(name);
    if (style == AllStyles().end())
        return false;
    for (const auto& [attribute, value] : style->second)
        if (!Read(look, attribute, value))
            Log::Error("styles.xml: " + name + " can't have " + attribute + "=\"" + value + "\"");
    return true;
}

// Each name's own style, then those for wearing it together with an earlier one.
bool WearAll(Look& look, const std::vector<std::string>& names, const std::string& state) {
    bool any = false;
    for (std::size_t i = 0; i < names.size(); i++) {
        bool known = Wear(look, names[i] + state);
        for (std::size_t j = 0; j < i; j++)
            known |= Wear(look, names[j] + "." + names[i] + state);
        if (!known && state.empty())
            Log::Error("there is no style " + names[i]);
        any |= known;
    }
    return any;
}

const Look* InState(const Look& look, const std::vector<std::string>& names, const std::string& state) {
    auto changed = std::make_unique<Look>(look);
    bool any = WearAll(*changed, names, state);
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
    look = std::make_unique<Look>();
    auto words = Words(all);
    std::vector<std::string> names(words.begin(), words.end());
    WearAll(*look, names, "");
    look->on = InState(*look, names, ":on");
    look->pressed = InState(*look, names, ":pressed");
    look->disabled = InState(*look, names, ":disabled");
    return *look;
}
