#pragma once
#include "engine/Styles.h"
#include <vector>

class Object;

// Gives every visible object its place. Only what changed since the last time is looked at.
class Layouter {
public:
    // The scene file's element ("button", "row") and the named styles, separated by blanks.
    static void Dress(Object& object, std::string_view element, std::string_view styles);
    static void SetStyles(Object& object, std::string_view styles);
    // One measure for this object alone, as a scene file writes it: ("width", "fill"). False when it is none.
    static bool Set(Object& object, std::string_view attribute, std::string_view value);
    static void Set(Object& object, Measure measure, float value);
    static void Scroll(Object& object, float scrolled);

    // Its size or its contents changed, or it was shown or hidden.
    static void Changed(Object& object);
    static void AllBelowChanged(Object& object);
    static void Arrange(Object& root, Size canvas);
    static Rect Place(const Object& object); // on the canvas
    static Letters LettersOf(const Object& object);
    static std::vector<Object*> Shown(Object& object); // the children that it places, nameless ones too

private:
    using Room = Layout::Room;
    static void Wear(Object& object, const Look& look);
    static Room Width(Object& object);
    static Room Height(Object& object, float width);
    static Room ContentWidth(Object& object);
    static Room ContentHeight(Object& object, float inside);
    // What a child gets of the room across, both when its height is asked and when it is placed.
    static float WidthInColumn(const Layout& column, Object& child, float room);
    static float WidthInStack(Object& child, float room);
    struct Cells {
        std::size_t columns;
        float width;
        std::vector<float> heights; // of the rows
    };
    static Cells CellsOf(const Layout& grid, const std::vector<Object*>& children, float room);
    static void PlaceAt(Object& object, Rect place);
    static void PlaceContents(Object& object);
    static void PlaceLine(Object& object, Rect inside, bool row);
    static void PlaceGrid(Object& object, Rect inside);
    static void PlaceStack(Object& object, Rect inside);
    static std::vector<float> RowWidths(const std::vector<Object*>& children, float width, float gap);
};
