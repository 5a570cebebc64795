/*
 * Turns an XML scene or template into objects in two passes. A Builder first walks the elements
 * depth first: an element becomes an object below its parent and gets its style, controls,
 * attributes and children, while include and repeat only build more children with other values for
 * the names in braces. Classes named by `component` are noted on the way and added in the second
 * pass, when the whole tree stands. A fault throws and leaves the objects built so far in place.
 */
#include "engine/SceneReader.h"
#include "engine/Controls.h"
#include "engine/Layouter.h"
#include "engine/Log.h"
#include "engine/Numbers.h"
#include "engine/Resources.h"
#include "engine/ShowHideOnClick.h"
#include "engine/Strings.h"
#include <algorithm>
#include <map>
#include <pugixml.hpp>
#include <set>

namespace {

// The 51st include nested in others fails; a file that includes itself would otherwise recurse
// without end.
constexpr int DeepestInclude = 50;

struct File {
    std::string name; // as errors show it: "scenes/Start.xml"
    std::string text;
    pugi::xml_document document;

    std::string Line(std::ptrdiff_t offset) const {
        auto end = text.begin() + std::clamp<std::ptrdiff_t>(offset, 0, std::ssize(text));
        return name + ":" + std::to_string(1 + std::count(text.begin(), end, '\n'));
    }
};

struct Place {
    const File& file;
    pugi::xml_node element;

    [[noreturn]] void Fail(const std::string& what) const { throw SceneReader::Error(Text() + ": " + what); }
    std::string Text() const { return file.Line(element.offset_debug()); }
};

// The files that have been parsed: a dialog or a row of a list is built from its template many times.
std::map<std::string, std::unique_ptr<File>> files;

// The entry is filled only once the file has parsed, so after a failure it stays null and the next
// call tries again. Files don't move when others are added, so the references in a Place hold
// while an include opens more.
const File& Open(const std::string& path) {
    auto& file = files[path];
    if (file)
        return *file;
    if (!Resources::Has(path))
        throw SceneReader::Error("resources/" + path + ".xml is missing");
    auto opened = std::make_unique<File>();
    opened->name = path + ".xml";
    opened->text = Resources::Read(path);
    auto result = opened->document.load_buffer(opened->text.data(), opened->text.size());
    if (!result)
        throw SceneReader::Error(opened->Line(result.offset) + ": " + result.description());
    file = std::move(opened);
    return *file;
}

// Holds the state of one build. Each scene or template gets a new one, so `values` and `depth`
// needn't be restored when Fail throws.
class Builder {
public:
    // Returns the object that was built, or null for an element that isn't an object itself.
    Object* Build(const File& file, pugi::xml_node element, Object& parent);
    // Adds the game's own components, which come last, when everything they look for is there. The classes in `first`
    // go before the others.
    void AddComponents(const std::vector<std::string_view>& first);

private:
    struct Wanted {
        Object* object;
        std::string className, place;
    };
    using Values = std::map<std::string, std::string, std::less<>>;

    void Include(const Place& place, Object& parent);
    void Repeat(const Place& place, Object& parent);
    void BuildChildren(const File& file, pugi::xml_node element, Object& parent);
    void AddControls(const Place& place, Object& object);
    void SetAttribute(const Place& place, Object& object, std::string_view name, const std::string& value);
    std::string Filled(std::string_view text) const;

    std::vector<Wanted> wanted;
    Values values; // for the names in braces
    int depth = 0;
};

// Elements that get no control from their name. Build refuses a name that is neither here nor in
// `controls`.
const std::set<std::string_view> groups = {"column", "row", "grid", "stack", "space"};

using Adder = void (*)(Object&);
template <class C>
constexpr Adder Adds = [](Object& object) { object.Add<C>(); };

const std::map<std::string_view, Adder> controls = {
    {"text", Adds<Text>},     {"image", Adds<Image>},       {"button", Adds<Button>},     {"toggle", Adds<Toggle>},
    {"bar", Adds<Image>},     {"tile", Adds<Image>},        {"dropdown", Adds<Dropdown>}, {"input", Adds<InputField>},
    {"slider", Adds<Slider>}, {"scroll", Adds<ScrollView>},
};

// Elements that show a text of their own, unless they have children and no attribute `text`.
const std::set<std::string_view> labelled = {"button", "toggle", "bar", "tile"};

Object* Builder::Build(const File& file, pugi::xml_node element, Object& parent) {
    Place place{file, element};
    std::string_view kind = element.name();
    if (kind == "include" || kind == "repeat") {
        kind == "include" ? Include(place, parent) : Repeat(place, parent);
        return nullptr;
    }
    if (!groups.contains(kind) && !controls.contains(kind))
        place.Fail("there is no element <" + std::string(kind) + ">");

    Object& object = parent.Create(Filled(element.attribute("name").value()));
    Layouter::SetElementAndStyles(object, kind, Filled(element.attribute("style").value()));
    bool inStack = parent.layout()[Measure::Flow] == static_cast<float>(Flow::Stack);
    // A template's root is exempt, also when an include brings it in, because its file can't tell
    // what parent it will get.
    bool placedByCode = element == file.document.document_element() && file.name.starts_with("scenes/templates/");
    if (object.layout().look().window && !inStack && !placedByCode)
        place.Fail("a window must lie in a <stack>: here it would get a line of its own, off the screen");
    // Controls go first, because SetAttribute looks them up and fails when the one it needs isn't
    // there.
    AddControls(place, object);
    // The value comes last: a slider's limits and a dropdown's options bound it.
    auto value = element.attribute("value");
    for (auto attribute : element.attributes())
        if (attribute != value)
            SetAttribute(place, object, attribute.name(), Filled(attribute.value()));
    if (value)
        SetAttribute(place, object, "value", Filled(value.value()));
    BuildChildren(file, element, object);
    return &object;
}

void Builder::BuildChildren(const File& file, pugi::xml_node element, Object& parent) {
    for (auto child : element.children())
        if (child.type() == pugi::node_element)
            Build(file, child, parent);
}

void Builder::Include(const Place& place, Object& parent) {
    std::string name = Filled(place.element.attribute("file").value());
    // Without ".xml", rfind gives npos and substr takes the whole name, so "Row.xml" and "Row"
    // both become "scenes/Row".
    std::string path = "scenes/" + name.substr(0, name.rfind(".xml"));
    if (!Resources::Has(path))
        place.Fail("the included file " + path + ".xml is missing");
    if (++depth > DeepestInclude)
        place.Fail(name + " includes itself");
    // The included file sees the values around it, overlaid with the include's attributes. These
    // are filled in order, so a later one can use an earlier one: a="1" b="{a}" sets b to 1.
    // Putting the copy back hides them from the elements that follow.
    Values before = values;
    for (auto attribute : place.element.attributes())
        if (attribute.name() != std::string_view("file"))
            values[attribute.name()] = Filled(attribute.value());
    const File& included = Open(path);
    BuildChildren(included, included.document, parent);
    values = before;
    depth--;
}

// Builds the children into the parent, with no object of its own. A count of 3 gives i = 0, 1, 2
// and n = 1, 2, 3; 0 builds nothing. Restoring the values gives an outer repeat its own i and n
// back after an inner one.
void Builder::Repeat(const Place& place, Object& parent) {
    int count = numbers::ParseInt(Filled(place.element.attribute("count").value()), -1);
    if (count < 0)
        place.Fail("<repeat> needs a count");
    Values before = values;
    for (int i = 0; i < count; i++) {
        values["i"] = std::to_string(i);
        values["n"] = std::to_string(i + 1);
        BuildChildren(place.file, place.element, parent);
    }
    values = before;
}

// Replaces names in braces. With i = 2, "Row{i}" has open = 3 and close = 5, so "Row" and then "2"
// are appended. An unknown name stays, braces and all, unless it ends in '?', which drops it.
// Values put in aren't searched for braces again.
std::string Builder::Filled(std::string_view text) const {
    std::string filled;
    for (auto close = text.find('}'); close != text.npos; close = text.find('}')) {
        // Without a '{' before it, rfind gives npos and open becomes close. The name is then
        // empty, and the text is copied up to and including the '}'.
        auto open = std::min(text.rfind('{', close), close);
        std::string_view name = text.substr(open, close - open).substr(open < close);
        bool optional = name.ends_with('?');
        auto value = values.find(name.substr(0, name.size() - optional));
        bool known = value != values.end();
        filled += text.substr(0, known || optional ? open : close + 1);
        if (known)
            filled += value->second;
        text.remove_prefix(close + 1);
    }
    return filled.append(text);
}

void Builder::AddControls(const Place& place, Object& object) {
    std::string_view kind = place.element.name();
    if (auto control = controls.find(kind); control != controls.end())
        control->second(object);
    bool alone = !place.element.first_child();
    if (labelled.contains(kind) && (alone || place.element.attribute("text")))
        object.Add<Text>();
    // Lets an element such as a column show a picture too, without a second Image where there is
    // one already.
    if (place.element.attribute("sprite") && !object.Get<Image>())
        object.Add<Image>();
}

// Sets the value of a control. Returns false when the object has no control that holds one.
bool SetValue(Object& object, const std::string& value) {
    // The first control found takes the value. For a toggle, anything but "on" means off.
    if (auto* toggle = object.Get<Toggle>())
        toggle->SetQuietly(value == "on");
    else if (auto* dropdown = object.Get<Dropdown>())
        dropdown->SetQuietly(numbers::ParseInt(value));
    else if (auto* slider = object.Get<Slider>())
        slider->SetQuietly(numbers::ToFloat(numbers::Parse(value)));
    else if (auto* input = object.Get<InputField>())
        input->Set(value);
    else
        return false;
    return true;
}

void Builder::SetAttribute(const Place& place, Object& object, std::string_view name, const std::string& value) {
    // Turns the null that Get gives for a lacking control into an error with the element's line,
    // so the branches below can use the result directly.
    auto control = [&]<class C>(C* found) -> C& {
        if (!found)
            place.Fail("<" + std::string(place.element.name()) + "> has no " + std::string(name));
        return *found;
    };
    auto isTrue = [&] {
        if (value != "true" && value != "false")
            place.Fail(std::string(name) + " is true or false, not " + value);
        return value == "true";
    };

    if (name == "name" || name == "style")
        return;
    // Only noted here, since the object's children and later siblings don't exist yet.
    if (name == "component") {
        for (std::string_view className : Words(value))
            wanted.push_back({&object, std::string(className), place.Text()});
    } else if (name == "hidden")
        object.Show(!isTrue());
    else if (name == "disabled")
        control(object.Get<Control>()).SetInteractable(!isTrue());
    else if (name == "text")
        control(object.Get<Text>()).Set(value);
    else if (name == "shows" || name == "hides") {
        // Called just for its check, so an element without a Button fails even when the value is
        // empty.
        control(object.Get<Button>());
        if (!value.empty())
            object.Add<ShowHideOnClick>().Set(value, name == "shows");
    } else if (name == "page")
        object.Add<PageName>().page = value;
    else if (name == "sprite")
        control(object.Get<Image>()).SetSprite(value);
    else if (name == "placeholder")
        control(object.Get<InputField>()).placeholder = value;
    else if (name == "masked")
        control(object.Get<InputField>()).masked = isTrue();
    else if (name == "selectsOnPress")
        control(object.Get<InputField>()).selectsOnPress = isTrue();
    else if (name == "longest")
        control(object.Get<InputField>()).maxCharacters = numbers::ParseInt(value);
    else if (name == "options") {
        auto options = Split(value, "|");
        control(object.Get<Dropdown>()).SetOptions({options.begin(), options.end()});
    } else if (name == "lowest")
        control(object.Get<Slider>()).lowest = numbers::ToFloat(numbers::Parse(value));
    else if (name == "highest")
        control(object.Get<Slider>()).highest = numbers::ToFloat(numbers::Parse(value));
    else if (name == "value") {
        // Without a control that holds a value, it is the fill of the object's Image, as for a
        // bar.
        if (!SetValue(object, value))
            control(object.Get<Image>()).SetFill(numbers::ToFloat(numbers::Parse(value)));
    } else if (!Layouter::Set(object, name, value))
        place.Fail("can't set " + std::string(name) + "=\"" + value + "\" on <" + place.element.name() + ">");
}

void Builder::AddComponents(const std::vector<std::string_view>& first) {
    // A class that isn't in `first` ranks one past its last. With B and C in `first`, the classes
    // A, C, B rank 2, 1, 0 and are added as B, C, A. The stable sort keeps the order of the file
    // among equals.
    auto rank = [&](const Wanted& w) { return std::ranges::find(first, w.className) - first.begin(); };
    std::ranges::stable_sort(wanted, {}, rank);
    for (const auto& [object, className, place] : wanted)
        if (ComponentClasses::Find(className))
            object->Add(className);
        else
            Log::Error(place + ": there is no component " + className);
}

}

void SceneReader::ReadScene(const std::string& name, Object& top) {
    const File& file = Open("scenes/" + name);
    auto scene = file.document.child("scene");
    if (!scene)
        throw Error(file.name + ":1: a scene file holds one <scene>");
    Builder builder;
    for (auto element : scene.children())
        builder.Build(file, element, top);
    // This has to come before the files are cleared, since `scene` points into one of them.
    builder.AddComponents(Words(scene.attribute("first").value()));
    // The parser keeps 32 kB for the smallest file. For all files of a scene, that is more than its objects take.
    files.clear();
}

// Leaves the parsed files in place for the next call; they go when a scene has been read.
Object& SceneReader::ReadTemplate(std::string_view path, Object& parent) {
    const File& file = Open("scenes/templates/" + std::string(path));
    Builder builder;
    Object* built = builder.Build(file, file.document.document_element(), parent);
    // Null means that the root is an include or a repeat, which leaves no single object to return.
    if (!built)
        throw Error(file.name + ":1: a template holds one object");
    builder.AddComponents({});
    return *built;
}
