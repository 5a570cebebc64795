#include "engine/Inspection.h"
#include "engine/Controls.h"
#include "engine/Draggable.h"
#include "engine/Fonts.h"
#include "engine/Input.h"
#include "engine/Layouter.h"
#include "engine/Numbers.h"
#include "engine/RichText.h"
#include "engine/Scene.h"
#include "engine/Screen.h"
#include "engine/Strings.h"
#include <algorithm>
#include <regex>

namespace inspection {
namespace {

constexpr float SmallestControl = 40; // units
constexpr float Slack = 1;            // for places that are rounded
constexpr int QuotedLetters = 40;

// An object that is seen, or would be after scrolling.
struct Thing {
    Object* object;
    Rect place;
    Object* holder;     // the next one up, with a name or without
    const Object* page; // the scroll view it lies in, or none
    Rect view;          // what is seen of that, or the screen

    // What a thing from outside its page must hide to cover it.
    Rect Footprint() const { return page && !place.Overlaps(view) ? view : place.CutTo(view); }
};

Rect Grown(Rect r, float by) {
    return {r.x - by, r.y - by, r.width + 2 * by, r.height + 2 * by};
}

bool Covers(const Thing& over, const Thing& under) {
    if (over.page == under.page)
        return Grown(over.place, Slack).Holds(under.place);
    return Grown(over.place.CutTo(over.view), Slack).Holds(under.Footprint());
}

// What lies wholly on a surface, as a dialog's buttons do, has nothing to do with what is under that.
bool LiesOn(const Thing& thing, const Thing& surface) {
    return Input::Solid(*surface.object) && Covers(surface, thing);
}

void Collect(Thing thing, std::vector<Thing>& things) {
    Object& object = *thing.object;
    if (object.Alpha() <= 0)
        return;
    if (Input::Solid(object))
        std::erase_if(things,
                      [&](const Thing& under) { return Covers(thing, under) && !object.Within(*under.object); });
    things.push_back(thing);
    if (object.Get<ScrollView>()) {
        thing.view = thing.Footprint();
        thing.page = &object;
    }
    for (Object* child : Layouter::Shown(object))
        Collect({child, child->Place(), &object, thing.page, thing.view}, things);
}

std::vector<Thing> InFront() {
    Screen::Arrange();
    std::vector<Thing> things;
    for (Object* root : Layouter::Shown(Scene::Top()))
        Collect({root, root->Place(), &Scene::Top(), nullptr, Scene::Top().Place()}, things);
    return things;
}

std::string Quoted(std::string_view text) {
    std::string_view rest = text;
    for (int i = 0; i < QuotedLetters && !rest.empty(); i++)
        NextLetter(rest);
    return '"' + Replace(text.substr(0, text.size() - rest.size()), "\n", "\\n") + (rest.empty() ? "\"" : "\"…");
}

std::string SizeOf(Rect place) {
    return numbers::Fixed(place.width, 0) + " × " + numbers::Fixed(place.height, 0);
}

class Inspector {
public:
    std::vector<Flaw> Inspect() {
        for (auto thing = things.begin(); thing != things.end(); ++thing) {
            auto* text = thing->object->Get<Text>();
            auto* control = thing->object->Get<Control>();
            if (text && !text->Get().empty()) {
                InspectPlace(*thing);
                InspectFit(*thing, *text);
                InspectLetters(*thing, text->Get());
            }
            if (control) {
                InspectPlace(*thing);
                InspectControl(*thing, *control);
                for (auto under = std::reverse_iterator(thing); under != things.rend() && !LiesOn(*thing, *under);
                     ++under)
                    InspectOverlap(*thing, *under);
            }
        }
        return flaws;
    }

private:
    void Note(const Thing& thing, std::string what, std::string detail = "") {
        flaws.push_back({thing.object->Path(), std::move(what), std::move(detail)});
    }

    const Thing* HolderOf(const Thing& thing) const {
        auto found = std::ranges::find(things, thing.holder, &Thing::object);
        return found == things.end() ? nullptr : &*found;
    }

    // Whether it sticks out of a box above it, up to its scroll view. What code has moved or enlarged is meant to.
    void InspectPlace(const Thing& thing) {
        if (thing.holder->layout().look().airy) // a toast, which finds its place a few frames after it has come
            return;
        std::string words = thing.object->Text().empty() ? "" : Quoted(thing.object->Text());
        if (!thing.page && !Grown(thing.view, Slack).Holds(thing.place))
            return Note(thing, "is off the screen", words);
        for (const Thing* inner = &thing; const Thing* box = HolderOf(*inner); inner = box) {
            if (inner->object->Offset() != Point{} || inner->object->Scale() != 1)
                return;
            Rect room = Grown(box->place, Slack);
            if (box->object == thing.page)
                room = {room.x, thing.place.y, room.width, thing.place.height + Slack};
            if (!room.Holds(thing.place))
                return Note(thing, "runs out of its box", words);
            if (box->object == thing.page)
                return;
        }
    }

    void InspectFit(const Thing& thing, const Text& text) {
        const Layout& layout = thing.object->layout();
        if (thing.object->Scale() != 1)
            return;
        float width = thing.place.width - layout[Measure::Left] - layout[Measure::Right];
        // A line is higher than its letters: a little of it may be missing.
        float spare = Layouter::LettersOf(*thing.object).size / 2;
        if (Painter::Cuts(text, width))
            Note(thing, "is cut", Quoted(text.Get()));
        else if (text.HeightFor(width) > thing.place.height + spare)
            Note(thing, "is higher than its box", Quoted(text.Get()));
    }

    void InspectLetters(const Thing& thing, const std::string& text) {
        static const std::regex tag(R"(</?(color|size|b|i)\b|\\n|\{\d\})");
        static const std::regex rawNumber(R"((^|[^a-z])(nan|inf|infinity)($|[^a-z])|\de\+\d)", std::regex::icase);
        std::string latin; // as printed; the patterns need no more
        RichText reader(text);
        for (char32_t letter = 0; reader.Next(letter);) {
            latin += letter < 0x80 ? static_cast<char>(letter) : ' ';
            if (letter > ' ' && !Fonts::Has(letter))
                return Note(thing, "has a character that no font has", Quoted(text));
        }
        if (std::regex_search(latin, tag))
            Note(thing, "shows a tag", Quoted(text));
        if (std::smatch number; std::regex_search(latin, number, rawNumber))
            Note(thing, "shows a raw number", number.str() + " in " + Quoted(text));
    }

    void InspectControl(const Thing& thing, const Control& control) {
        // What mustn't be hit by chance, and the fields of a board, which can be no larger than the board lets them.
        bool meant = thing.object->layout().Styles() == "fine-print" || thing.holder->layout().Styles() == "board";
        if (!meant && std::min(thing.place.width, thing.place.height) < SmallestControl - Slack / 2)
            Note(thing, "is too small", SizeOf(thing.place));
        auto* button = dynamic_cast<const Button*>(&control);
        if (button && button->Interactable() && button->onClick.Empty() && !thing.object->Get<Draggable>())
            Note(thing, "has no listener", Quoted(thing.object->Text()));
    }

    void InspectOverlap(const Thing& over, const Thing& under) {
        bool backdrop = under.place.height > Scene::Top().Place().height / 2; // closes a window from beside
        if (!under.object->Get<Control>() || backdrop || over.object->Get<Draggable>())
            return;
        bool samePage = over.page == under.page;
        Rect a = samePage ? over.place : over.place.CutTo(over.view);
        Rect b = samePage ? under.place : under.place.CutTo(under.view);
        if (Rect both = a.CutTo(b); both.width > Slack && both.height > Slack)
            Note(over, "overlaps", under.object->Path());
    }

    std::vector<Thing> things = InFront();
    std::vector<Flaw> flaws;
};

}

std::vector<Flaw> Flaws() {
    return Inspector().Inspect();
}

std::vector<Object*> Objects() {
    std::vector<Object*> objects;
    for (const Thing& thing : InFront())
        objects.push_back(thing.object);
    return objects;
}

}
