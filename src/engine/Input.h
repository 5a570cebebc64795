#pragma once
#include "engine/Geometry.h"
#include <string>
#include <string_view>
#include <vector>

class Component;
class Control;
class InputField;
class Object;

// What the player does with finger, mouse and keyboard. A driven game comes in by the same way. Points are on the
// canvas.
class Input {
public:
    // Whether the key went down in this frame: "Escape".
    static bool Pressed(std::string_view key);

    // One finger, or the mouse's left button. A short press acts on what lies there; a drag scrolls or moves.
    // A press that follows the last one at once acts only on what that one lay on, never on what it has brought there.
    static void Press(Point at, bool atOnce = false);
    static void Move(Point to);
    static void Release();
    static void Wheel(Point at, float steps); // up is positive
    static void PressKey(std::string_view key);
    // Text from the keyboard or an input method; composed text is shown at the caret until it is typed or given up.
    static void Type(std::string_view text);
    static void Compose(std::string_view text);

    // The field that takes what is typed, or none; where its caret stands (in bytes), and what is being composed.
    static InputField* Editing();
    static std::size_t Caret();
    static const std::string& Composed();
    // Whether its whole text is marked: what is typed then takes its place.
    static bool Marked();
    static void MarkAll();
    static void Edit(InputField& field);
    static void EndEditing();

    // Layout, texts and empty boxes let a finger through; what is drawn as a surface or can be used doesn't.
    static bool Solid(const Object& object);
    // The topmost object that a finger would touch there, or none.
    static Object* Touched(Point at);
    // The controls and texts that no window lies over, with as much of their place as is scrolled into view.
    struct Seen {
        const Object* object;
        Rect place;
    };
    static std::vector<Seen> Uncovered();
    // Scrolls the pages around it so far that it can be touched.
    static void BringIntoView(Object& object);
    // The control that is held down at this moment, or none.
    static Object* HeldDown();

    // Lets scrolled pages run on and forgets the keys of the last frame. Once per frame, after everything else.
    static void Advance(double realSeconds);
    // It isn't on the screen any more.
    static void Forget(const Component& component);

private:
    static Object* Touched(Object& object, Point at);
    static void ListUncovered(Object& object, Rect view, std::vector<Seen>& seen);
    static void Act(Control& control);
    static void DragTo(Point at);
};
