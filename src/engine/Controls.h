#pragma once
#include "engine/Component.h"
#include "engine/Listeners.h"
#include <memory>
#include <optional>
#include <string>
#include <vector>

// The controls a scene is made of. Setting one from code calls its listeners only when the value differs; the quiet
// way never does, and says whether the value differed.

class Text : public Component {
public:
    Text();
    ~Text() override;
    void Set(std::string richText);
    const std::string& Get() const { return text; } // with its tags
    // Adds to the end. A long log pays for the new lines only.
    void Append(std::string_view richText);
    // Of what no tag colours. Without a colour of its own it takes that of its style.
    void SetColor(Color newColor);
    void CopyFrom(const Component& original) override;

    // What the layout asks: the width of its longest line, the least it can do with, the height at a width.
    float WantedWidth() const;
    float LeastWidth() const;
    float HeightFor(float width) const;

private:
    friend class Painter;
    class Shape;
    void FormGlyphs() const; // as the text and its letters are now
    // In their lines, broken for that width.
    const Shape& Shaped(float width) const;
    int MostLines() const;

    std::string text;
    std::optional<Color> color;
    mutable std::unique_ptr<Shape> shape; // none until it is first laid out, which most texts never are
};

class Image : public Component {
public:
    void SetSprite(std::string_view path); // such as "icon/Boy/100"; a missing one is reported once
    const std::string& Sprite() const { return sprite; }
    void SetColor(Color newColor);
    Color GetColor() const { return color; }
    void SetFill(float part); // 0 to 1, for bars
    float Fill() const { return fill; }
    void CopyFrom(const Component& original) override;

private:
    friend class Painter;
    std::string sprite;
    Color color;
    float fill = 1;
    float seenFill = 1; // a bar moves to its value
    double seen = -1;
};

// What a player can press, drag or type in, while it is interactable.
class Control : public Component {
public:
    bool Interactable() const { return interactable; }
    void SetInteractable(bool can);
    void CopyFrom(const Component& original) override;

private:
    bool interactable = true;
};

class Button : public Control {
public:
    Listeners<> onClick;
    // As a tap does, when it can be pressed.
    void Press();
};

class Toggle : public Control {
public:
    Listeners<bool> onChange;
    bool On() const { return on; }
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
    void SetOptions(std::vector<std::string> texts); // the index stays where it can
    void Open();                                     // lets the player choose
    int Index() const { return index; }
    void Set(int value);
    bool SetQuietly(int value);
    void CopyFrom(const Component& original) override;
    void Hidden() override;

private:
    void Close();

    Object* choice = nullptr; // while the player chooses
    std::vector<std::string> options;
    int index = 0;
};

class InputField : public Control {
public:
    Listeners<const std::string&> onEndEdit;
    bool masked = false;
    bool amount = false; // a press marks it
    int longest = 0;     // characters; 0 for no limit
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
