/*
 * Turns touches, the wheel and keys into actions on controls. Press finds what lies under the
 * finger and notes its control and page in `touch`; Move decides whether that becomes a drag, and
 * Release acts on the control or drops what was dragged. Advance measures the finger's speed on a
 * page and lets the page run on after the release. Keys go to the field being edited or, without
 * one, into a set that lasts until the next Advance. The state is kept in plain pointers, so
 * Forget must hear of a component before it ends.
 */
#include "engine/Input.h"
#include "engine/Clock.h"
#include "engine/Controls.h"
#include "engine/Draggable.h"
#include "engine/Layouter.h"
#include "engine/Scene.h"
#include "engine/Strings.h"
#include "engine/Styles.h"
#include "engine/painting/Painter.h"
#include <algorithm>
#include <cmath>
#include <ranges>
#include <set>

namespace {

constexpr float DragThreshold = 10;    // units; a finger is never quite still
constexpr float LongestSlip = 20;      // units; whoever moves further up or down in a list means to scroll it
constexpr float WheelStep = 60;        // units per notch
constexpr float SlowestScrolling = 20; // units a second, below which a page stops
constexpr float SlowestCaught = 100;   // units a second, above which a press only stops it
constexpr double SpeedKept = 0.05;     // what is left of a page's speed after a second
constexpr double Smoothing = 0.4;      // weight of the newest 1/60 second in a finger's speed

std::set<std::string, std::less<>> pressedKeys;

// The current touch. Forget clears what leaves the screen under the finger.
struct Touch {
    Control* control = nullptr;
    ScrollView* page = nullptr;
    Point start, last;
    bool dragging = false;
};
Touch touch;
Control* lastPressed = nullptr; // null once it has left the screen
// So far back that before the first release the last one counts as long ago.
double lastRelease = -1e9;      // real time

// A page that a finger scrolls, or that scrolls on after being let go.
struct Scrolling {
    ScrollView* page = nullptr;
    float moved = 0; // units scrolled in this frame
    float speed = 0; // units a second
};
Scrolling scrolling;

InputField* editing = nullptr;
// Counts bytes of UTF-8, not characters, and must stand at the start of a character or at the end.
std::size_t caret = 0;
bool allSelected = false;
std::string composed;

bool IsContinuation(char byte) {
    // Bytes after the first in a UTF-8 character have the form 10xxxxxx: 0xA9 & 0xC0 is 0x80.
    return (static_cast<unsigned char>(byte) & 0xC0) == 0x80;
}

std::size_t PreviousCharacter(std::string_view text, std::size_t at) {
    if (at > 0)
        at--;
    // In "é", the bytes C3 A9, a step back from 2 passes over A9 at 1 and ends at 0.
    while (at > 0 && IsContinuation(text[at]))
        at--;
    return at;
}

std::size_t NextCharacter(std::string_view text, std::size_t at) {
    if (at < text.size())
        at++;
    while (at < text.size() && IsContinuation(text[at]))
        at++;
    return at;
}

bool DeleteSelected() {
    if (!Input::IsAllSelected())
        return false;
    editing->Set("");
    caret = 0;
    allSelected = false;
    return true;
}

Draggable* DraggableOf(const Control* control) {
    return control && control->IsInteractable() ? control->node.Get<Draggable>() : nullptr;
}

// Whether the current touch, now at `to`, may scroll or move something. Otherwise it's a press while it stays on its
// control.
bool MayDrag(Point to) {
    // Only a move up or down starts scrolling, but a touch that already drags may go on in any
    // direction.
    bool upOrDown = touch.dragging || std::abs(to.y - touch.start.y) >= DragThreshold;
    bool scrolls = upOrDown && touch.page && touch.page->node.layout().ScrollRange() > 0;
    return !touch.control || scrolls || DraggableOf(touch.control) || dynamic_cast<Slider*>(touch.control);
}

void ScrollBy(ScrollView& page, float distance) {
    Layouter::Scroll(page.node, page.node.layout().Scrolled() + distance);
}

}

// Where a touch lands

bool Input::StopsTouches(const Object& object) {
    const Look& look = object.layoutData->look();
    // Goes before everything else: an airy object lets touches through even if it has a control.
    if (look.airy)
        return false;
    return !look.ground.empty() || look.box.top.alpha > 0 || look.box.bottom.alpha > 0 || object.Get<Control>() ||
           object.Get<Image>() || object.Get<ScrollView>();
}

Object* Input::ObjectTouchedAt(Object& object, Point at) {
    if (!object.shown)
        return nullptr;
    bool inside = object.Place().Contains(at);
    // A scroll view cuts off its children, so nothing outside it can be touched. Children of other
    // objects may stick out and are still asked.
    if (!inside && object.Get<ScrollView>())
        return nullptr;
    // From last to first, because later children lie over earlier ones; and before the object
    // itself, because it lies under them.
    for (const auto& child : std::views::reverse(object.children))
        if (Object* touched = ObjectTouchedAt(*child, at))
            return touched;
    return inside && StopsTouches(object) ? &object : nullptr;
}

Object* Input::ObjectTouchedAt(Point at) {
    return ObjectTouchedAt(Scene::Top(), at);
}

void Input::ListUncovered(Object& object, Rect view, std::vector<Seen>& seen) {
    if (!object.shown || object.layout().look().airy)
        return;
    Rect place = object.Place().CutTo(view);
    bool inView = place.width > 0 && place.height > 0;
    // Objects come from bottom to top, so each one that stops touches removes those it covers
    // wholly. One that is covered in part stays, and the object itself is added only afterwards.
    if (inView && StopsTouches(object))
        std::erase_if(seen, [&](const Seen& below) { return place.Holds(below.place); });
    const Text* text = object.Get<Text>();
    if (inView && (object.Get<Control>() || (text && !text->Get().empty())))
        seen.push_back({&object, place});
    // Children of a scroll view count only within its visible part, while others may reach beyond
    // their parent.
    for (const auto& child : object.children)
        ListUncovered(*child, object.Get<ScrollView>() ? place : view, seen);
}

std::vector<Input::Seen> Input::Uncovered() {
    std::vector<Seen> seen;
    ListUncovered(Scene::Top(), Scene::Top().Place(), seen);
    return seen;
}

void Input::BringIntoView(Object& object) {
    scrolling = {}; // a press on a moving page would only stop it
    for (Object* above = object.parent; above; above = above->parent) {
        auto* page = above->Get<ScrollView>();
        if (!page)
            continue;
        // Read anew for each page on the way up, since scrolling an inner one moves the object.
        Rect window = above->Place(), place = object.Place();
        // With a window from 100 to 500 and an object from 480 to 530, `under` is 30 and the page
        // scrolls by 30. If the object sticks out at both ends, its top goes first.
        float under = place.y + place.height - (window.y + window.height), over = window.y - place.y;
        if (over > 0 || under > 0)
            ScrollBy(*page, over > 0 ? -over : under);
    }
}

Object* Input::HeldControl() {
    return touch.control && !touch.dragging ? &touch.control->node : nullptr;
}

void Input::Press(Point at, bool isDoubleClick) {
    Object* touched = ObjectTouchedAt(at);
    Control* control = touched ? touched->GetAbove<Control>() : nullptr;
    // Kept to compare with below: the second click of a double click counts only on the control
    // that got the first, not on one that has appeared there since.
    Control* before = std::exchange(lastPressed, control);
    touch = {};
    touch.start = touch.last = at;
    touch.page = touched ? touched->GetAbove<ScrollView>() : nullptr;
    // Whoever stops a page doesn't mean the button that passes under the finger.
    bool stopsPage = touch.page && touch.page == scrolling.page && std::abs(scrolling.speed) > SlowestCaught;
    scrolling = {};
    touch.control = stopsPage || (isDoubleClick && control != before) ? nullptr : control;
    if (editing && control != editing)
        EndEditing();
    // A slider follows the press at once, without waiting for the drag threshold.
    if (auto* slider = dynamic_cast<Slider*>(touch.control); slider && slider->IsInteractable())
        DragTo(at);
    Painter::Changed();
}

void Input::Move(Point to) {
    if (!touch.control && !touch.page)
        return;
    // The straight distance from the start: 6 across and 8 down make 10, which is just enough for
    // a drag.
    float moved = std::hypot(to.x - touch.start.x, to.y - touch.start.y);
    if (!touch.dragging && moved < DragThreshold)
        return;
    if (!MayDrag(to)) {
        Object* touched = ObjectTouchedAt(to);
        bool flicks = touch.page && std::abs(to.y - touch.start.y) > LongestSlip; // though there is nothing to scroll
        // Here `dragging` only means that Release must not act. It is worked out anew at each
        // move.
        touch.dragging = flicks || !touched || !touched->IsWithin(touch.control->node); // back, it's a press again
        return Painter::Changed();
    }
    touch.dragging = true;
    DragTo(to);
    // Only after DragTo, which takes its step from the difference to the last point.
    touch.last = to;
    Painter::Changed();
}

void Input::DragTo(Point at) {
    // The first that fits takes the drag: a slider, then a draggable, then the page. So a page
    // stays still while something on it is moved.
    if (auto* slider = dynamic_cast<Slider*>(touch.control)) {
        Rect place = slider->node.Place();
        // The lower limit of 1 avoids dividing by zero. On a slider from x = 100 with a width of
        // 200, a touch at 150 gives 0.25, which is 2.5 between 0 and 10.
        float part = std::clamp((at.x - place.x) / std::max(place.width, 1.f), 0.f, 1.f);
        if (slider->IsInteractable())
            slider->Set(slider->lowest + part * (slider->highest - slider->lowest));
    } else if (Draggable* dragged = DraggableOf(touch.control)) {
        dragged->onDrag.Call({at.x - touch.last.x, at.y - touch.last.y});
    } else if (touch.page) {
        // A finger moving up from 300 to 290 scrolls the page on by 10. The steps add up in
        // `moved`, from which Advance gets the speed.
        float step = touch.last.y - at.y;
        ScrollBy(*touch.page, step);
        scrolling.page = touch.page;
        scrolling.moved += step;
    }
}

void Input::Release() {
    // The touch is over before any action runs, so code called from here finds no held control.
    Touch ended = std::exchange(touch, {});
    lastRelease = Clock::Real();
    Painter::Changed();
    if (ended.control && !ended.dragging)
        Act(*ended.control);
    else if (Draggable* dragged = DraggableOf(ended.control))
        dragged->onDrop.Call();
    // A page that refills itself hides its buttons for a moment, so Forget has cleared lastPressed.
    if (ended.control && ended.control->node.IsVisible())
        lastPressed = ended.control;
}

double Input::SecondsSinceRelease() {
    return Clock::Real() - lastRelease;
}

void Input::Act(Control& control) {
    // Asked at the release, so a control that was disabled under the finger does nothing. Sliders
    // have no case below, since they were set during the touch.
    if (!control.IsInteractable())
        return;
    if (auto* button = dynamic_cast<Button*>(&control))
        button->Press();
    else if (auto* toggle = dynamic_cast<Toggle*>(&control))
        toggle->Set(!toggle->IsOn());
    else if (auto* dropdown = dynamic_cast<Dropdown*>(&control))
        dropdown->Open();
    else if (auto* field = dynamic_cast<InputField*>(&control))
        Edit(*field);
}

void Input::Wheel(Point at, float steps) {
    Object* touched = ObjectTouchedAt(at);
    if (auto* page = touched ? touched->GetAbove<ScrollView>() : nullptr)
        ScrollBy(*page, -steps * WheelStep);
}

// Keys and texts

bool Input::WasPressed(std::string_view key) {
    return pressedKeys.contains(key);
}

void Input::PressKey(std::string_view key) {
    if (!editing) {
        pressedKeys.emplace(key);
        return;
    }
    // While a field is edited, keys don't reach WasPressed, so typing sets off nothing in the
    // game.
    std::string text = editing->Get();
    caret = Caret(); // code may have changed the text meanwhile
    if (key == "Return" || key == "Keypad Enter" || key == "Escape")
        EndEditing();
    else if (key == "Left")
        caret = allSelected ? 0 : PreviousCharacter(text, caret);
    else if (key == "Right")
        caret = NextCharacter(text, caret);
    else if (key == "Home")
        caret = 0;
    else if (key == "End")
        caret = text.size();
    else if (key != "Backspace" && key != "Delete")
        return; // a letter comes as typed text, too
    else if (!DeleteSelected()) {
        std::size_t from = key == "Delete" ? caret : PreviousCharacter(text, caret);
        text.erase(from, NextCharacter(text, from) - from);
        editing->Set(text);
        caret = from;
    }
    // A key not handled above has returned already and leaves the selection as it is.
    allSelected = false;
    Painter::Changed();
}

void Input::Type(std::string_view pasted) {
    composed.clear();
    if (!editing || pasted.empty())
        return;
    // Goes before the counting, so that the text it removes makes room for the new one.
    DeleteSelected();
    std::string typed = OnOneLine(pasted);
    std::string text = editing->Get();
    // With a limit of 10 and 8 characters present, "abc" is cut to "ab". Without a limit, the
    // number of bytes serves, which is never less than the number of characters.
    long room = editing->maxCharacters > 0 ? editing->maxCharacters - CountCharacters(text) : std::ssize(typed);
    std::size_t end = 0;
    while (end < typed.size() && room-- > 0)
        end = NextCharacter(typed, end);
    caret = Caret() + end;
    // The caret already stands behind the new text, so `caret - end` is where it was: from 3, two
    // bytes move it to 5 and go in at 3.
    text.insert(caret - end, typed, 0, end);
    editing->Set(text);
}

void Input::Compose(std::string_view text) {
    // An empty text only ends a composition and must not cost the selection. The composed text
    // stays out of the field until Type brings the final one.
    if (!text.empty())
        DeleteSelected();
    composed = text;
    Painter::Changed();
}

InputField* Input::EditedField() {
    return editing;
}

std::size_t Input::Caret() {
    if (!editing)
        return 0;
    std::size_t end = editing->Get().size();
    return allSelected ? end : std::min(caret, end);
}

const std::string& Input::ComposedText() {
    return composed;
}

bool Input::IsAllSelected() {
    return editing && allSelected;
}

void Input::SelectAll() {
    allSelected = true;
    Painter::Changed();
}

void Input::Edit(InputField& field) {
    if (editing != &field) {
        // Must come before the new field is set, because it clears `editing` and reports to the
        // old field. Pressing the same field again keeps the caret.
        EndEditing();
        editing = &field;
        caret = field.Get().size();
    }
    allSelected = field.selectsOnPress;
    Painter::Changed();
}

void Input::EndEditing() {
    composed.clear();
    Painter::Changed();
    // Cleared before the call, so that its code can begin to edit another field, and ending again
    // from there does nothing.
    if (InputField* field = std::exchange(editing, nullptr))
        field->onEndEdit.Call(field->Get());
}

void Input::Advance(double realSeconds) {
    pressedKeys.clear();
    if (!scrolling.page || realSeconds <= 0)
        return;
    auto seconds = static_cast<float>(realSeconds);
    if (touch.page) {
        // Frames differ: a resting game has long ones, and a short one after each event that wakes it.
        auto weight = static_cast<float>(1 - std::pow(1 - Smoothing, realSeconds * 60));
        // A frame of 1/60 second weighs 0.4 and one of 1/30 weighs 1 - 0.6 * 0.6 = 0.64, as much
        // as two short ones. A finger that rests adds frames without movement, so the speed fades
        // before the release.
        scrolling.speed += weight * (scrolling.moved / seconds - scrolling.speed);
        scrolling.moved = 0;
        return;
    }
    float before = scrolling.page->node.layout().Scrolled();
    ScrollBy(*scrolling.page, scrolling.speed * seconds);
    // The power makes the slowing independent of the frame rate: 1000 units a second become 50
    // after one second, however many frames it had.
    scrolling.speed *= static_cast<float>(std::pow(SpeedKept, realSeconds));
    // A page that no longer changes its position is let go as well, whatever its speed.
    if (std::abs(scrolling.speed) < SlowestScrolling || scrolling.page->node.layout().Scrolled() == before)
        scrolling = {};
}

// Compares addresses and clears each pointer on its own, so when a button vanishes under the
// finger, its page can still be scrolled.
void Input::Forget(const Component& component) {
    if (touch.control == &component)
        touch.control = nullptr;
    if (lastPressed == &component)
        lastPressed = nullptr;
    if (touch.page == &component)
        touch.page = nullptr;
    if (scrolling.page == &component)
        scrolling = {};
    if (editing == &component) {
        // Not through EndEditing, which would call onEndEdit on a field that is leaving.
        editing = nullptr;
        composed.clear();
    }
}
