#include "Coverage.h"
#include "Tester.h"
#include "engine/Controls.h"
#include "engine/Resources.h"
#include "engine/Scene.h"
#include "engine/Strings.h"
#include <algorithm>
#include <iostream>
#include <regex>

namespace {

constexpr char Pressed = '+', Missed = '-'; // before a path in a ledger

constexpr std::string_view OutOfReach[] = {
    // Only on a server that has several areas or names a players' group, and when a server doesn't answer.
    "LimitLV", "DragPanel/Addgroup", "Notice/AddGroup", "Other/About/AddGroup", "Other/About/ContackGM",
    "Role/Blessing/QQ", "Role/Gang/Sign",
    // Only with a page for updates or one of the makers' other game.
    "Other/About/UpdateFile", "Other/About/Update", "Role/State/BGClick/AttHelp",
    // Not open yet.
    "Other/Farm", "Fight/CityPanel/FengYun", "Fight/OutField/ShopPanel",
    // Parts of a shared scene file that this use of it never shows; two lists are too short for a second page.
    "Fight/NormalLevel/OneKey", "Fight/CityPanel/DuanZao/EquipmentPanel/GemItem#/Button",
    "Fight/CityPanel/FireInfinite/Strong", "Other/Pet/PetZhuZhan/Strong", "VipPan/Gold (0)/View",
    "VipPan/Gold (6)/View", "VipPan/Gold (7)/View", "VipPan/Gold (8)/View", "VipPan/Gold (9)/View",
    "Fight/CityPanel/Degenerate/Members", "Role/Gang/Boss/Rank/Image"};

// The names, without their number, of objects that scene files repeat.
std::set<std::string> RepeatedNames() {
    const std::regex repeated(R"(name="([^"]*)\{[in]\}([^"]*))");
    std::set<std::string> names{"Entry", "One ()", "CopyItem"}; // rows that are numbered in another way
    auto folder = std::filesystem::path(Resources::File("scenes/Start")).parent_path();
    for (const auto& entry : std::filesystem::recursive_directory_iterator(folder)) {
        std::string scene = entry.is_regular_file() ? Files::Read(entry).value_or("") : "";
        for (std::sregex_iterator name(scene.begin(), scene.end(), repeated), end; name != end; ++name)
            names.insert(WithoutDigits(name->str(1) + name->str(2)));
    }
    return names;
}

// The control's path with "#" for the number of its row, so that it is the same in every row of a list.
std::string InAnyRow(const std::string& path) {
    static const std::set<std::string> rows = RepeatedNames();
    return Joined(Split(path, "/"), "/", [](std::string_view part) {
        std::string name(part.substr(0, part.find('['))), kind = WithoutDigits(name);
        return kind != name && rows.contains(kind) ? kind + "#" : name;
    });
}

// Takes "A/B/C" apart into "A", "A/B" and "A/B/C".
std::vector<std::string> WayTo(const std::string& path) {
    std::vector<std::string> way;
    for (std::string_view name : Split(path, "/"))
        way.push_back((way.empty() ? "" : way.back() + "/") + std::string(name));
    return way;
}

}

void Coverage::NoteScene() {
    NoteControls(Scene::Top());
}

void Coverage::NoteControls(const Object& object) {
    if (object.Get<Control>())
        NoteControl(object);
    for (const Object* child : object.Children())
        NoteControls(*child);
}

void Coverage::NoteControl(const Object& control) {
    inScene.AddIfNew(control.Path());
}

void Coverage::NotePress(const Object& control) {
    NoteControl(control);
    pressed.AddIfNew(control.Path());
}

void Coverage::Write(const std::string& ledger) {
    std::string lines;
    for (const std::string& path : inScene.Lines())
        lines += (pressed.Count(path) > 0 ? Pressed : Missed) + path + "\n";
    Files::Replace(ledger, lines);
}

void Coverage::Add(const std::string& ledger) {
    auto lines = Files::Read(ledger);
    if (!lines || lines->empty())
        throw std::runtime_error("there is no ledger " + ledger);
    for (std::string_view line : Split(Trim(*lines), "\n")) {
        std::string path(line.substr(1));
        inScene.AddIfNew(path);
        if (line.starts_with(Pressed))
            pressed.AddIfNew(path);
    }
}

bool Coverage::TellNeverPressed() {
    auto missed = NeverPressed();
    for (const std::string& path : missed)
        std::cout << "never pressed " << path << "\n";
    return !missed.empty();
}

std::set<std::string> Coverage::NeverPressed() {
    std::set<std::string> used, missed;
    for (const std::string& path : pressed.Lines())
        std::ranges::copy(WayTo(InAnyRow(path)), std::inserter(used, used.end()));
    for (const std::string& path : inScene.Lines())
        for (const std::string& step : WayTo(InAnyRow(path)))
            if (!used.contains(step)) {
                missed.insert(step);
                break;
            }
    for (std::string_view path : OutOfReach)
        missed.erase("Canvas/" + std::string(path));
    return missed;
}
