/*
 * Operates the game by lines of text. Execute looks up the command that a line names and prints
 * its answer, or the reason when it throws Refused. Most commands find an object by its path, act
 * through Input or on the control itself, and then play a frame so that the next command meets the
 * result. Tapping, dragging, typing and choosing pass through Reach first, which refuses what a
 * finger couldn't press. Play moves the game in steps of fixed length and waits for open requests,
 * so that a run doesn't depend on the speed of the machine.
 */
#include "engine/Driver.h"
#include "engine/Application.h"
#include "engine/Controls.h"
#include "engine/Http.h"
#include "engine/Input.h"
#include "engine/Inspection.h"
#include "engine/Layout.h"
#include "engine/Numbers.h"
#include "engine/Scene.h"
#include "engine/Screen.h"
#include "engine/Strings.h"
#include <cmath>
#include <ostream>

namespace {

constexpr double FrameLength = 1.0 / 60;
constexpr float SmallestTouch = 16; // units; a finger can't be asked to hit less
constexpr auto Root = "Canvas";

// Splits at the first ":=", so a value may contain that sign itself: "A/B := x := y" gives "A/B"
// and "x := y".
std::pair<std::string, std::string> Assignment(const std::string& rest) {
    auto sign = rest.find(":=");
    if (sign == std::string::npos)
        throw Driver::Refused("PATH := VALUE is expected");
    return {std::string(Trim(rest.substr(0, sign))), std::string(Trim(rest.substr(sign + 2)))};
}

// Describes the first kind of control that matches, so an object gets one state at most. A masked
// field shows a star for each byte of its text, which tells its length but not its contents.
std::string ControlState(const Object& object) {
    std::string state;
    if (auto* toggle = object.Get<Toggle>())
        state = toggle->IsOn() ? " [toggle on]" : " [toggle off]";
    else if (auto* dropdown = object.Get<Dropdown>())
        state = " [dropdown " + std::to_string(dropdown->Index()) + "]";
    else if (auto* slider = object.Get<Slider>())
        state = " [slider " + numbers::Text(slider->Value()) + "]";
    else if (auto* input = object.Get<InputField>())
        state = " [input " + (input->masked ? std::string(input->Get().size(), '*') : input->Get()) + "]";
    else if (object.Get<Button>())
        state = " [button]";
    if (auto* control = object.Get<Control>(); control && !control->IsInteractable())
        state += " [disabled]";
    return state;
}

// A text on one line, so that a tree has one line per object.
std::string OneLine(const std::string& text) {
    return Replace(text, "\n", "\\n");
}

void List(const Object& object, int depth, int deepest, std::string& lines) {
    // The last part of the path. Without a slash, rfind gives npos, and adding 1 wraps to 0, so
    // the whole path is the name.
    std::string path = object.Path(), name = path.substr(path.rfind('/') + 1);
    lines += std::string(2 * depth, ' ') + name + (object.IsShown() ? "" : " (hidden)") + ControlState(object);
    if (auto* text = object.Get<Text>(); text && !text->Get().empty())
        lines += " \"" + OneLine(text->Get()) + "\"";
    lines += "\n";
    // The object itself is at depth 0, so a `deepest` of 0 lists it alone and 1 adds its children.
    if (depth < deepest)
        for (const Object* child : object.Children())
            List(*child, depth + 1, deepest, lines);
}

std::string Check(const std::string&) {
    std::string lines;
    for (const auto& flaw : inspection::FindFlaws())
        lines += flaw.Line() + "\n";
    return lines.empty() ? "fine" : std::string(Trim(lines));
}

}

Driver::Driver() {
    Add("wait", "2.5 · lets that many seconds pass in the game", [](const std::string& rest) {
        // The fallback of -1 lets a text that is no number be refused together with negative
        // times.
        double seconds = numbers::Parse(rest, -1);
        if (seconds < 0)
            throw Refused("seconds are expected, not \"" + rest + "\"");
        Play(seconds);
        return "";
    });
    Add("tap", "PATH · a press in the middle of the object", [](const std::string& rest) {
        Tap(FindOrRefuse(rest));
        return "";
    });
    Add("drag", "PATH := X Y · drags the object there, in units of the canvas", [](const std::string& rest) {
        Drag(rest);
        return "";
    });
    Add("show", "PATH · shows the object as code would, bypassing every gate", [](const std::string& rest) {
        FindOrRefuse(rest).Show();
        Play(FrameLength);
        return "";
    });
    Add("type", "PATH := TEXT · fills an input field and ends the editing", [](const std::string& rest) {
        Type(rest);
        return "";
    });
    Add("choose", "PATH := VALUE · a toggle (on, off), a dropdown (index) or a slider", [](const std::string& rest) {
        Choose(rest);
        return "";
    });
    Add("key", "Escape · a key press", [](const std::string& rest) {
        Input::PressKey(rest);
        Play(FrameLength);
        return "";
    });
    Add("text", "PATH · the text with its tags", [](const std::string& rest) {
        Object& object = FindOrRefuse(rest);
        if (!object.GetBelow<Text>())
            throw Refused(rest + " has no text");
        return object.Text();
    });
    // Asks for visibility, so an object that is shown itself still gives "no" while one above it
    // is hidden.
    Add("shown", "PATH · yes or no",
        [](const std::string& rest) { return FindOrRefuse(rest).IsVisible() ? "yes" : "no"; });
    Add("tree", "PATH [DEPTH] · the objects below with their controls and texts", Tree);
    Add("check", "· what is wrong with the screen: texts cut, controls too small, off the screen or dead", Check);
    Add("shot", "FILE.png · a picture of the screen", [](const std::string& rest) {
        if (!Application::TakePicture(rest))
            throw Refused("the picture can't be written to " + rest);
        return "";
    });
}

void Driver::Add(const std::string& name, const std::string& use, Command command) {
    // A second command of the same name replaces the first.
    commands[name] = {use, std::move(command)};
}

std::string Driver::Help() const {
    std::string help;
    for (const auto& [name, entry] : commands)
        help += "  " + name + " " + entry.use + "\n";
    return help;
}

// Returns false only for a refusal that isn't forgiven. A leading "-" forgives it: the reason is
// still printed, but the result is true. Only Refused is caught here; other exceptions reach the
// caller.
bool Driver::Execute(std::string line, std::ostream& out) {
    line = Trim(line);
    bool forgiven = line.starts_with('-');
    line = Trim(line.substr(forgiven ? 1 : 0));
    if (line.empty() || line.starts_with('#'))
        return true;
    // Without a blank the whole line is the name, and the command gets an empty rest.
    std::string name = line.substr(0, line.find(' '));
    try {
        auto found = commands.find(name);
        if (found == commands.end())
            throw Refused("there is no command " + name);
        std::string answer = found->second.command(std::string(Trim(line.substr(name.size()))));
        if (!answer.empty())
            out << answer << std::endl;
        return true;
    } catch (const Refused& refused) {
        out << "refused: " << refused.what() << std::endl;
        return forgiven;
    }
}

// Plays the time in whole frames, rounded to the nearest: 2.5 seconds are 150 frames, and less
// than half a frame is none.
void Driver::Play(double seconds) {
    long frames = std::lround(seconds / FrameLength);
    while (!Application::IsQuitting()) {
        // Requests are checked before each frame and once more after the last, so Play doesn't
        // return with one still open unless the game is quitting. Waiting uses up no frames, and
        // the advance by 0 lets the game react to the answers without moving its time.
        if (Http::IsBusy()) {
            Http::AwaitAll();
            Scene::Advance(0);
        } else if (frames-- > 0) {
            Scene::Advance(FrameLength);
        } else {
            break;
        }
    }
}

Object& Driver::FindOrRefuse(const std::string& path) {
    // Looks below the canvas first and then in the whole scene, so both "Menu/Play" and
    // "Canvas/Menu/Play" are understood.
    Object* canvas = Scene::Find(Root);
    Object* found = canvas ? canvas->Find(path) : nullptr;
    if (!found)
        found = Scene::Find(path);
    if (!found)
        throw Refused("there is no " + path);
    return *found;
}

// Returns the point where a finger would press the object, in units of the canvas, or throws
// Refused with the first obstacle it finds. It may scroll the page on the way, even if it refuses
// afterwards.
Point Driver::Reach(Object& object) {
    std::string path = object.Path();
    if (!object.IsVisible()) {
        const Object* above = &object;
        // Climbs to the nearest object that is itself not shown, so that the message names the one
        // to blame.
        while (above->IsShown() && above->Parent())
            above = above->Parent();
        throw Refused(path + " is hidden" + (above == &object ? "" : ": " + above->Path() + " isn't shown"));
    }
    // Both steps can move the object, so its place is read only after them.
    Screen::Arrange();
    Input::BringIntoView(object);
    Rect place = object.Place();
    Point middle{place.x + place.width / 2, place.y + place.height / 2};
    Size canvas = Screen::Current()->GetCanvas().size;
    // On a canvas 960 units high, this concerns objects higher than 240. They are pressed one unit
    // inside their corner.
    if (object.layout().Styles().starts_with("bare") &&
        place.height > canvas.height / 4) // a backdrop, whose middle is behind its window
        middle = {place.x + 1, place.y + 1};
    if (!Rect{0, 0, canvas.width, canvas.height}.Contains(middle))
        throw Refused(path + " is off the screen");
    if (place.width < SmallestTouch || place.height < SmallestTouch)
        throw Refused(path + " is too small to hit: " + numbers::Fixed(place.width, 0) + " × " +
                      numbers::Fixed(place.height, 0));

    // Controls are compared rather than objects, so a touch that lands on a label or picture
    // inside a button still counts as reaching the button.
    auto* wanted = object.GetAbove<Control>();
    Object* touched = Input::ObjectTouchedAt(middle);
    auto* reached = touched ? touched->GetAbove<Control>() : nullptr;
    // Must come before the comparison, which would take two nulls for a match.
    if (!wanted)
        throw Refused(path + " can't be pressed");
    if (reached != wanted)
        throw Refused(path + " is covered by " + (touched ? touched->Path() : "nothing that can be touched"));
    if (!wanted->IsInteractable())
        throw Refused(path + " can't be used now");
    return middle;
}

void Driver::Tap(Object& object) {
    Input::Press(Reach(object));
    // A frame passes while the finger is down and another after it is lifted, so the game sees
    // both states.
    Play(FrameLength);
    Input::Release();
    Play(FrameLength);
}

void Driver::Drag(const std::string& rest) {
    constexpr int Steps = 8;
    auto [path, place] = Assignment(rest);
    auto words = Words(place);
    // Gives NAN for any count of words but two, so a missing number and an unreadable one are
    // refused alike.
    auto number = [&](std::size_t i) { return words.size() == 2 ? numbers::Parse(words[i], NAN) : NAN; };
    if (std::isnan(number(0)) || std::isnan(number(1)))
        throw Refused("X and Y are expected, not \"" + place + "\"");
    // Everything that can be refused is settled before the press, so a refusal never leaves the
    // finger down.
    Point from = Reach(FindOrRefuse(path)), to{numbers::ToFloat(number(0)), numbers::ToFloat(number(1))};
    Input::Press(from);
    for (int step = 1; step <= Steps; step++) {
        // From x = 100 to 180 the finger moves by 10 a step: 110, 120 and so on. The last part is
        // exactly 1, so it ends on the target.
        float part = static_cast<float>(step) / Steps;
        Play(FrameLength);
        Input::Move({std::lerp(from.x, to.x, part), std::lerp(from.y, to.y, part)});
    }
    Input::Release();
    Play(FrameLength);
}

void Driver::Type(const std::string& rest) {
    auto [path, text] = Assignment(rest);
    auto* field = FindOrRefuse(path).GetBelow<InputField>();
    if (!field)
        throw Refused(path + " isn't an input field");
    // The tap comes first, as a player would begin, and it refuses a field that can't be reached.
    // The old text is cleared after it, so the typed text replaces it instead of being added.
    Tap(field->node);
    field->Set("");
    Input::Type(text);
    Input::EndEditing();
    Play(FrameLength);
}

void Driver::Choose(const std::string& rest) {
    auto [path, value] = Assignment(rest);
    auto* control = FindOrRefuse(path).GetBelow<Control>();
    // Only the check matters here, and the point is dropped: the value is set directly, but only
    // where a player could have touched the control.
    if (control)
        Reach(control->node);
    // A text that is no number becomes NAN, which fails every comparison and so the range check of
    // a dropdown, too.
    double number = numbers::Parse(value, NAN);
    // Set is used rather than SetQuietly, so listeners hear of the choice. A dropdown index
    // outside the options is refused, while a slider clamps its number. Without a control, all
    // three casts give null and the last branch refuses.
    if (auto* toggle = dynamic_cast<Toggle*>(control); toggle && (value == "on" || value == "off"))
        toggle->Set(value == "on");
    else if (auto* dropdown = dynamic_cast<Dropdown*>(control);
             dropdown && number >= 0 && number < static_cast<double>(dropdown->Options().size()))
        dropdown->Set(numbers::ToInt(number));
    else if (auto* slider = dynamic_cast<Slider*>(control); slider && !std::isnan(number))
        slider->Set(numbers::ToFloat(number));
    else
        throw Refused(path + " can't be set to \"" + value + "\"");
    Play(FrameLength);
}

std::string Driver::Tree(const std::string& rest) {
    // The last word is a depth, unless it belongs to the path: names may contain spaces and numbers, too.
    std::string path = rest;
    int depth = 1000;
    // If "Menu 2" is the path of an object, that object is listed in full; otherwise it means
    // "Menu" down to depth 2.
    if (auto blank = rest.rfind(' ');
        blank != std::string::npos && !Scene::Find(rest) && !Scene::Find(Root + ("/" + rest)))
        if (int number = numbers::ParseInt(rest.substr(blank), -1); number >= 0) {
            path = Trim(rest.substr(0, blank));
            depth = number;
        }
    std::string lines;
    List(FindOrRefuse(path), 0, depth, lines);
    // Drops the last line break. There is one, since List writes at least the line of the object
    // itself.
    lines.pop_back();
    return lines;
}
