#pragma once
#include "engine/Styles.h"
#include <vector>

class Object;

// Gives every visible object its place. Only what changed since the last time is looked at.
class Layouter {
public:
    // Gives an object the look of its element in the scene file ("button", "row") and of the named styles, separated by
    // blanks.
    static void SetElementAndStyles(Object& object, std::string_view element, std::string_view styles);
    static void SetStyles(Object& object, std::string_view styles);
    // Sets a measure for this object alone, as a scene file writes it: ("width", "fill"). Returns false when it makes
    // no sense.
    static bool Set(Object& object, std::string_view attribute, std::string_view value);
    static void Set(Object& object, Measure measure, float value);
    static void Scroll(Object& object, float scrolled);

    // Must be called when an object's size or contents changed, or when it was shown or hidden.
    static void Changed(Object& object);
    static void AllBelowChanged(Object& object);
    static void Arrange(Object& root, Size canvas);
    static Rect Place(const Object& object); // where the object is on the canvas
    static Letters LettersOf(const Object& object);
    static std::vector<Object*> ShownChildren(Object& object); // the children that are shown, nameless ones too

private:
    using Room = Layout::Room;
    static void ApplyLook(Object& object, const Look& look);
    static Room Width(Object& object);
    static Room Height(Object& object, float width);
    static Room ContentWidth(Object& object);
    static Room ContentHeight(Object& object, float inside);
    // How much of the width a child gets, both when its height is asked for and when it is placed.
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
