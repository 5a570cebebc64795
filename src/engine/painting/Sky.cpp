/*
 * Reads all kinds of land from the XML resource on the first call of Find and answers later calls
 * from the same map. Read turns one element into a Sky, using two tables that tie words and
 * attribute names to members. Mistakes in the data are logged, and reading goes on.
 */
#include "engine/painting/Sky.h"
#include "engine/Log.h"
#include "engine/Resources.h"
#include "engine/Strings.h"
#include <map>
#include <pugixml.hpp>
#include <string>

namespace {

// A new flag needs only its member and an entry here; Read sets whichever flags are listed under
// "with".
const std::map<std::string_view, bool Sky::*> Things = {
    {"roof", &Sky::roof}, {"water", &Sky::water},   {"pines", &Sky::pines},        {"bamboo", &Sky::bamboo},
    {"huts", &Sky::huts}, {"pagoda", &Sky::pagoda}, {"lightning", &Sky::lightning}};

// Read only walks through this map. Its keys are ordered as pointers, not as text, so looking up a
// name in it wouldn't work.
const std::map<const char*, float Sky::*> Figures = {
    {"wander", &Sky::wander}, {"disc-size", &Sky::discSize}, {"stars", &Sky::stars}, {"birds", &Sky::birds},
    {"tall", &Sky::tall},     {"broad", &Sky::broad},        {"rough", &Sky::rough}, {"pale", &Sky::pale}};

Sky Read(pugi::xml_node element) {
    auto report = [&](std::string_view what) {
        Log::Error("skies.xml: " + std::string(element.attribute("name").value()) + " can't have \"" +
                   std::string(what) + "\"");
    };
    auto tone = [&](const char* name) {
        Color color;
        if (!Color::Parse(element.attribute(name).value(), color))
            report(std::string(name) + "=" + element.attribute(name).value());
        return Tone::Of(color);
    };
    Sky sky;
    sky.top = tone("top");
    sky.middle = tone("middle");
    sky.ground = tone("ground");
    sky.light = tone("light");
    // An absent attribute leaves the optional empty, which is how a sky without a disc differs
    // from one with a black disc.
    if (element.attribute("disc"))
        sky.disc = tone("disc");
    if (element.attribute("motes"))
        sky.motes = tone("motes");
    // Each number falls back on the value the new Sky already has, so the defaults live in the
    // struct alone.
    sky.discAt = {element.attribute("disc-x").as_float(sky.discAt.x),
                  element.attribute("disc-y").as_float(sky.discAt.y)};
    for (auto [name, figure] : Figures)
        sky.*figure = element.attribute(name).as_float(sky.*figure);
    for (std::string_view word : Words(element.attribute("with").value()))
        if (auto thing = Things.find(word); thing != Things.end())
            sky.*thing->second = true;
        else
            report(word);
    return sky;
}

}

const Sky* Sky::Find(std::string_view name) {
    // Built once and never changed afterwards, so the pointers that Find returns stay valid. The
    // transparent std::less lets a string_view be looked up without making a string.
    static const auto skies = [] {
        std::map<std::string, Sky, std::less<>> all;
        pugi::xml_document document;
        if (auto result = document.load_string(Resources::Text("skies").c_str()); !result)
            Log::Error("skies.xml can't be read: " + std::string(result.description()));
        // If two elements share a name, the later one replaces the earlier.
        for (auto sky : document.document_element().children("sky"))
            all[sky.attribute("name").value()] = Read(sky);
        return all;
    }();
    auto found = skies.find(name);
    return found == skies.end() ? nullptr : &found->second;
}
