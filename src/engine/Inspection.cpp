#include "engine/Inspection.h"
#include "engine/Controls.h"
#include "engine/Draggable.h"
#include "engine/Input.h"
#include "engine/Layouter.h"
#include "engine/Numbers.h"
#include "engine/RichText.h"
#include "engine/Scene.h"
#include "engine/Screen.h"
#include "engine/Strings.h"
#include "engine/painting/Fonts.h"
#include <algorithm>
#include <regex>

namespace inspection {
namespace {

constexpr float SmallestControl = 40; // units
constexpr float Slack = 1;            // units, because places are rounded
constexpr int QuotedLetters = 40;
constexpr Size SmallestVoid{200, 120}; // smaller empty areas go unnoticed

// An object that is seen, or would be after scrolling.
struct Thing {
    Object* object;
    Rect place;
    Object* holder;                   // the next one up, with a name or without
    const Object* page;               // the scroll view it lies in, or none
    Rect view;                        // the visible part of that scroll view, or the screen
    const Object* sheet = nullptr;    // the sheet it lies on, or the object itself if it is one
    const Object* buriedBy = nullptr; // an object that covers all of it

    // The area that something outside the thing's page must hide to cover it.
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

// Whether a thing lies wholly on a surface, as a dialog's buttons do. Then it can't collide with anything below that
// surface.
bool LiesOn(const Thing& thing, const Thing& surface) {
    return Input::StopsTouches(*surface.object) && Covers(surface, thing);
}

// Whether a button is so large that it must be the one behind a window that closes the window when pressed.
bool IsBackdrop(const Thing& thing) {
    return thing.place.height > Scene::Top().Place().height / 2;
}

// Whether a thing is meant to lie over a page.
bool IsSheet(const Thing& thing) {
    const Layout& layout = thing.object->layout();
    return layout.look().window || !layout.look().ground.empty() ||
           (Contains(layout.Styles(), "sheet") && thing.object->ChildCount() > 0) ||
           (thing.object->Get<Control>() && IsBackdrop(thing));
}

void Collect(Thing thing, std::vector<Thing>& things) {
    Object& object = *thing.object;
    if (object.Alpha() <= 0)
        return;
    if (IsSheet(thing))
        thing.sheet = &object;
    if (Input::StopsTouches(object))
        for (Thing& under : things)
            if (!under.buriedBy && Covers(thing, under) && !object.IsWithin(*under.object))
                under.buriedBy = &object;
    things.push_back(thing);
    if (object.Get<ScrollView>()) {
        thing.view = thing.Footprint();
        thing.page = &object;
    }
    for (Object* child : Layouter::ShownChildren(object))
        Collect({child, child->Place(), &object, thing.page, thing.view, thing.sheet}, things);
}

std::vector<Thing> AllShown() {
    Screen::Arrange();
    std::vector<Thing> things;
    for (Object* root : Layouter::ShownChildren(Scene::Top()))
        Collect({root, root->Place(), &Scene::Top(), nullptr, Scene::Top().Place()}, things);
    return things;
}

std::vector<Thing> InFront(std::vector<Thing> things) {
    std::erase_if(things, [](const Thing& thing) { return thing.buriedBy != nullptr; });
    return things;
}

// Whether these parts of two things overlap: anywhere in a scroll view that holds both, else where they are visible.
bool Overlap(const Thing& one, Rect ofOne, const Thing& other, Rect ofOther) {
    bool samePage = one.page == other.page;
    Rect both = samePage ? ofOne.CutTo(ofOther) : ofOne.CutTo(one.view).CutTo(ofOther.CutTo(other.view));
    return both.width > Slack && both.height > Slack;
}

bool Overlap(const Thing& one, const Thing& other) {
    return Overlap(one, one.place, other, other.place);
}

// Where the letters of a thing are, line by line.
std::vector<Rect> InkOf(const Thing& thing) {
    auto* text = thing.object->Get<Text>();
    return text ? Painter::LinesOfInk(*text) : std::vector<Rect>();
}

bool InkMeets(const Thing& written, const Thing& other, Rect ofOther) {
    return std::ranges::any_of(InkOf(written), [&](Rect line) { return Overlap(written, line, other, ofOther); });
}

// Whether an object only passes over the page or can be moved away: a toast, a flying number, the floating button.
bool Floats(Object& object) {
    for (const Object* above = &object; above; above = above->Parent())
        if (above->Offset() != Point{} || above->Scale() != 1)
            return true;
    return object.GetAbove<Draggable>() || object.layout().look().airy;
}

bool SaysSomething(const Object& object) {
    auto* text = object.Get<Text>();
    auto* image = object.Get<Image>();
    return (text && !Trim(text->Get()).empty()) || object.Get<InputField>() ||
           (image && !image->Sprite().empty() && !image->Sprite().starts_with("Land/"));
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
            InspectWhatItHides(thing);
            InspectVoid(*thing);
        }
        InspectBuried();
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

    // Notes a thing that sticks out of a box around it, up to its scroll view. What code has moved or enlarged is meant
    // to stick out.
    void InspectPlace(const Thing& thing) {
        if (thing.holder->layout().look().airy) // a toast, which is placed anew only every few frames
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
        if (Painter::WouldCut(text, width))
            Note(thing, "is cut", Quoted(text.Get()));
        else if (text.HeightFor(width) > thing.place.height + spare)
            Note(thing, "is higher than its box", Quoted(text.Get()));
    }

    void InspectLetters(const Thing& thing, const std::string& text) {
        static const std::regex tag(R"(</?(color|size|b|i)\b|\\n|\{\d\})");
        static const std::regex rawNumber(R"((^|[^a-z])(nan|inf|infinity)($|[^a-z])|\de\+\d)", std::regex::icase);
        std::string latin; // the text as printed, with spaces for all that isn't ASCII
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
        // Small on purpose: what mustn't be hit by accident, and the fields of a board, which has no room for larger
        // ones.
        bool meant = thing.object->layout().Styles() == "fine-print" || thing.holder->layout().Styles() == "board";
        if (!meant && std::min(thing.place.width, thing.place.height) < SmallestControl - Slack / 2)
            Note(thing, "is too small", SizeOf(thing.place));
        auto* button = dynamic_cast<const Button*>(&control);
        if (button && button->IsInteractable() && button->onClick.Empty() && !thing.object->Get<Draggable>())
            Note(thing, "has no listener", Quoted(thing.object->Text()));
    }

    void InspectOverlap(const Thing& over, const Thing& under) {
        if (under.object->Get<Control>() && !IsBackdrop(under) && !over.object->Get<Draggable>() &&
            Overlap(over, under))
            Note(over, "overlaps", under.object->Path());
    }

    // Looks at things on the same sheet only: a window is meant to hide a part of the page.
    void InspectWhatItHides(std::vector<Thing>::iterator over) {
        bool solid = Input::StopsTouches(*over->object);
        if ((!solid && !over->object->Get<Text>()) || Floats(*over->object))
            return;
        for (auto under = std::reverse_iterator(over); under != things.rend(); ++under) {
            if (under->sheet != over->sheet || !Overlap(*over, *under) || Floats(*under->object))
                continue;
            InspectPair(*over, *under);
            if (LiesOn(*over, *under))
                return;
        }
    }

    void InspectPair(const Thing& over, const Thing& under) {
        if (std::ranges::any_of(InkOf(under), [&](Rect line) { return InkMeets(over, under, line); }))
            return Note(over, "is written over a text", under.object->Path());
        bool solid = Input::StopsTouches(*over.object);
        if (solid && InkMeets(under, over, over.place))
            return Note(under, "is covered", "by " + over.object->Path());
        if (!under.object->Get<Control>() || over.object->IsWithin(*under.object) || IsBackdrop(under))
            return;
        if (!solid && InkMeets(over, under, under.place))
            Note(over, "is written over a control", under.object->Path());
        else if (solid && !over.object->Get<Control>())
            Note(under, "is covered", "by " + over.object->Path());
    }

    void InspectBuried() {
        for (const Thing& thing : all) {
            if (!thing.buriedBy || !thing.object->Get<Control>() || IsBackdrop(thing))
                continue;
            auto cover = std::ranges::find(things, thing.buriedBy, &Thing::object);
            if (cover != things.end() && cover->sheet == thing.sheet && !Floats(*cover->object))
                Note(thing, "is covered", "by " + cover->object->Path());
        }
    }

    // Notes a large place that is made to hold things (a list, a card, a page) but shows none.
    void InspectVoid(const Thing& box) {
        Object& object = *box.object;
        if (box.place.width < SmallestVoid.width || box.place.height < SmallestVoid.height)
            return;
        bool list = object.Get<ScrollView>() || object.layout()[Measure::Flow] == static_cast<float>(Flow::Grid);
        bool card = object.layout().look().box.edge.alpha > 0 && !object.Get<Image>();
        if (!list && !card && (object.ChildCount() == 0 || object.layout()[Measure::Grow] <= 0))
            return;
        auto fills = [&](const Thing& thing) {
            return thing.sheet == box.sheet && Overlap(box, thing) && SaysSomething(*thing.object);
        };
        if (std::ranges::none_of(all, fills))
            Note(box, "is empty and doesn't say why", SizeOf(box.place));
    }

    std::vector<Thing> all = AllShown(), things = InFront(all);
    std::vector<Flaw> flaws;
};

}

std::vector<Flaw> FindFlaws() {
    return Inspector().Inspect();
}

std::vector<Object*> UncoveredObjects() {
    std::vector<Object*> objects;
    for (const Thing& thing : InFront(AllShown()))
        objects.push_back(thing.object);
    return objects;
}

}
