#pragma once
#include "engine/Geometry.h"
#include <string>
#include <string_view>
#include <vector>

class Component;
class Control;
class InputField;
class Object;

// What the player does with finger, mouse and keyboard. A driven game uses it, too. Points are on the canvas.
class Input {
public:
    // Whether a key, such as "Escape", went down in this frame while no text was edited.
    static bool WasPressed(std::string_view key);

    // What one finger, or the mouse's left button, does. A press that isn't a drag acts on what lies there; a drag
    // scrolls or moves. A double click's second press acts only on the control that the first one hit, never on what
    // has appeared there since.
    static void Press(Point at, bool isDoubleClick = false);
    static void Move(Point to);
    static void Release();
    // Real seconds since the player last let go of the screen.
    static double SecondsSinceRelease();
    static void Wheel(Point at, float steps); // up is positive
    static void PressKey(std::string_view key);
    // Text from the keyboard or an input method; composed text is shown at the caret until it is accepted or cancelled.
    static void Type(std::string_view text);
    static void Compose(std::string_view text);

    // The field that takes what is typed, or null; where its caret is (in bytes), and the text that is being composed.
    static InputField* EditedField();
    static std::size_t Caret();
    static const std::string& ComposedText();
    // Whether the whole text of that field is selected, so that what is typed replaces it.
    static bool IsAllSelected();
    static void SelectAll();
    static void Edit(InputField& field);
    static void EndEditing();

    // Whether the object stops a finger. What is drawn as a surface or can be used does; layout, texts and empty boxes
    // let it through.
    static bool StopsTouches(const Object& object);
    // The topmost object that a finger would touch at that point, or null.
    static Object* ObjectTouchedAt(Point at);
    // The controls and texts that no window covers, each with the part of its place that is scrolled into view.
    struct Seen {
        const Object* object;
        Rect place;
    };
    static std::vector<Seen> Uncovered();
    // Scrolls the pages around an object until it can be touched.
    static void BringIntoView(Object& object);
    // The control that is held down without being dragged, or null.
    static Object* HeldControl();

    // Lets pages scroll on after a flick, and forgets this frame's keys. Called once per frame, after everything else.
    static void Advance(double realSeconds);
    // Ends what the player is doing with a component that leaves the screen.
    static void Forget(const Component& component);

private:
    static Object* ObjectTouchedAt(Object& object, Point at);
    static void ListUncovered(Object& object, Rect view, std::vector<Seen>& seen);
    static void Act(Control& control);
    static void DragTo(Point at);
};
