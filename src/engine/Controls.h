#pragma once
#include "engine/Component.h"
#include "engine/Listeners.h"
#include <memory>
#include <optional>
#include <string>
#include <vector>

// The controls a scene is made of. Setting one from code calls its `onChange` only when the value differs; SetQuietly
// never calls it, and returns whether the value differed. `onEndEdit` hears only of what the player does.

class Text : public Component {
public:
    Text();
    ~Text() override;
    void Set(std::string richText);
    const std::string& Get() const { return text; } // with its tags
    // Adds text at the end. However long the text is, only the new lines cost time.
    void Append(std::string_view richText);
    // Sets the colour of everything that no tag colours. Until then, the text has the colour of its style.
    void SetColor(Color newColor);
    void CopyFrom(const Component& original) override;

    // The sizes that the layout asks for: the width of the longest line, the least width that will do, the height at a
    // width.
    float WantedWidth() const;
    float LeastWidth() const;
    float HeightFor(float width) const;

private:
    friend class Painter;
    class Shape;
    void FormGlyphs() const; // for the current text, size and weight
    // Returns the glyphs in lines that are broken for that width, in pixels.
    const Shape& ShapeFor(float width) const;
    int MostLines() const;

    std::string text;
    std::optional<Color> color;
    mutable std::unique_ptr<Shape> shape; // null until the text is first laid out; most never are
};

class Image : public Component {
public:
    void SetSprite(std::string_view path); // such as "icon/Boy/100"; a missing one is reported once
    const std::string& Sprite() const { return sprite; }
    void SetColor(Color newColor);
    Color GetColor() const { return color; }
    void SetFill(float part); // 0 to 1: how much of a bar, a figure or a mark there is
    float Fill() const { return fill; }
    void CopyFrom(const Component& original) override;

private:
    friend class Painter;
    std::string sprite;
    Color color;
    float fill = 1;
    float seenFill = 1;    // the fill that a bar shows while it moves to its value
    double lastDrawn = -1; // when the bar was last drawn, in real time
};

// What a player can press, drag or type in, while it is interactable.
class Control : public Component {
public:
    bool IsInteractable() const { return interactable; }
    void SetInteractable(bool can);
    void CopyFrom(const Component& original) override;

private:
    bool interactable = true;
};

class Button : public Control {
public:
    Listeners<> onClick;
    // Does what a tap does, if the button is interactable.
    void Press();
};

class Toggle : public Control {
public:
    Listeners<bool> onChange;
    bool IsOn() const { return on; }
    void Set(bool value);
    bool SetQuietly(bool value);
    void CopyFrom(const Component& original) override;

private:
    bool on = false;
};

class Dropdown : public Control {
public:
    Listeners<int> onChange;
    const std::vector<std::string>& Options() const { return options; }
    void SetOptions(std::vector<std::string> texts); // keeps the chosen index if it can
    void Open();                                     // lets the player choose
    int Index() const { return index; }
    void Set(int value);
    bool SetQuietly(int value);
    void CopyFrom(const Component& original) override;
    void Hidden() override;

private:
    void Close();

    Object* choice = nullptr; // the open list of options, or null
    std::vector<std::string> options;
    int index = 0;
};

class InputField : public Control {
public:
    Listeners<const std::string&> onEndEdit;
    bool masked = false;
    bool selectsOnPress = false; // what is typed then replaces the text
    int maxCharacters = 0;       // characters; 0 for no limit
    std::string placeholder;
    const std::string& Get() const { return text; }
    void Set(std::string value);
    void CopyFrom(const Component& original) override;

private:
    std::string text;
};

class Slider : public Control {
public:
    Listeners<float> onChange;
    float lowest = 0, highest = 1;
    float Value() const { return value; }
    void Set(float newValue);
    bool SetQuietly(float newValue);
    void CopyFrom(const Component& original) override;

private:
    float value = 0;
};

class ScrollView : public Component {
public:
    float Position() const; // 0 at the top, 1 at the end
    void ScrollTo(float position);
};
