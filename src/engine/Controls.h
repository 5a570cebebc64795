#pragma once
#include "engine/Component.h"
#include "engine/Listeners.h"
#include <string>
#include <vector>

// The controls a scene is made of. Setting one from code calls its listeners only when the value differs; the quiet
// way never does.

class Text : public Component {
public:
    void Set(std::string richText);
    const std::string& Get() const { return text; } // with its tags
    // Adds to the end. A long log pays for the new lines only.
    void Append(std::string_view richText);
    int Lines() const; // as laid out
    void SetColor(Color color);
    Color GetColor() const { return color; }
    void SetOutline(bool on);
    void AlignToTop(bool on);

    // What the layout asks: the width of its longest line, the least it can do with, the height at a width.
    float WantedWidth() const;
    float LeastWidth() const;
    float HeightFor(float width) const;

private:
    friend class Painter;
    friend class Layouter;
    friend class SceneReader;
    std::string text;
    Color color;
    struct Shape;
    std::shared_ptr<Shape> shape; // the glyphs in their lines
};

class Image : public Component {
public:
    void SetSprite(std::string_view path); // such as "icon/Boy/100"; a missing one is reported once
    const std::string& Sprite() const { return sprite; }
    void SetColor(Color color);
    Color GetColor() const { return color; }
    void SetFill(float part); // 0 to 1, for bars
    float Fill() const { return fill; }

private:
    friend class Painter;
    friend class SceneReader;
    std::string sprite;
    Color color;
    float fill = 1;
};

class Button : public Component {
public:
    Listeners<> onClick;
    bool interactable = true;
    void Press(); // as a tap does, when it can be pressed
    static Object* LastPressed();
};

class Toggle : public Component {
public:
    Listeners<bool> onChange;
    bool interactable = true;
    bool On() const { return on; }
    void Set(bool value);
    void SetQuietly(bool value);

private:
    bool on = false;
};

class Dropdown : public Component {
public:
    Listeners<int> onChange;
    bool interactable = true;
    std::vector<std::string> options;
    int Index() const { return index; }
    void Set(int value);
    void SetQuietly(int value);

private:
    int index = 0;
};

class InputField : public Component {
public:
    Listeners<const std::string&> onEndEdit;
    bool interactable = true;
    bool masked = false;
    int longest = 0; // characters; 0 for no limit
    std::string placeholder;
    const std::string& Get() const { return text; }
    void Set(std::string value);

private:
    friend class Painter;
    friend class Input;
    std::string text;
};

class Slider : public Component {
public:
    Listeners<float> onChange;
    bool interactable = true;
    float lowest = 0, highest = 1;
    float Value() const { return value; }
    void Set(float newValue);
    void SetQuietly(float newValue);

private:
    float value = 0;
};

class ScrollView : public Component {
public:
    float Position() const { return position; } // 0 at the top, 1 at the end
    void ScrollTo(float newPosition);

private:
    friend class Painter;
    friend class Layouter;
    friend class Input;
    float position = 0;
};
