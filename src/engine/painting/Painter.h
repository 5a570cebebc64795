#pragma once
#include "engine/Canvas.h"
#include <memory>
#include <string>
#include <vector>

class Dropdown;
class Image;
class InputField;
class Object;
class Slider;
class Text;
class TextShape;
class Toggle;
struct Layout;
struct Look;
struct SDL_Renderer;

// Lays out and draws the scene. A window gives it a renderer on the graphics card, pictures and tests a software one.
class Painter {
public:
    explicit Painter(SDL_Renderer* renderer);
    ~Painter();
    Painter(const Painter&) = delete;
    Painter& operator=(const Painter&) = delete;

    // Something that is seen changed. Controls, objects and the layout report it themselves.
    static void Changed() { changed = true; }

    // Draws the object and all below it, the last ones on top. False when the picture would be the same as before;
    // then nothing was drawn, and there is nothing to present.
    bool Paint(Object& root);
    // The next Paint may differ though nobody changes anything.
    bool Moving() const;
    // What was drawn is lost, as when a window was covered: the next picture is drawn whole.
    void Forget();
    // For a picture that is kept: what is on its way is shown where it will come to rest.
    void PaintAtRest(Object& root);
    // Gives every object its place without drawing, for a touch that comes before the next picture.
    void Arrange(Object& root);
    const Canvas& GetCanvas() const { return canvas; }
    // Whether the text ends in a sign instead of its last words, when it is drawn so many units wide.
    static bool Cuts(const Text& text, float width);
    // Where its letters are on the canvas, line by line.
    static std::vector<Rect> Inked(const Text& text);

private:
    struct Around; // what an object takes over from those above it
    struct Tools;

    void Draw(Object& object, const Around& above);
    const Look* InItsState(const Object& object, const Look& look, Around& here, float& scale);
    void DrawBackground(const Object& object, const Look& look, const Around& here, Rect place);
    void DrawGround(std::string_view usual, std::string_view own, Rect place);
    void DrawLand(std::string_view land, const Look& look, const Around& here, Rect place);
    float Appeared(Layout& layout, float seconds);
    void DrawChildren(Object& object, Around& here, Rect place);
    void DrawControls(Object& object, const Look& look, const Around& here, Rect place);
    void DrawText(const Text& text, const Look& look, const Around& here, Rect place);
    static TextShape Label(std::string_view label, const Around& here, float width, bool plain);
    void DrawLabel(std::string_view label, const Around& here, Rect place, Color color, bool plain = false);
    void DrawImage(Image& image, const Look& look, const Around& here, Rect place);
    void DrawBar(Image& image, const Look& look, const Around& here, Rect place);
    void DrawSwitch(const Toggle& toggle, const Look& look, const Around& here, Rect place);
    void DrawDropdown(const Dropdown& dropdown, const Around& here, Rect place);
    void DrawInput(const InputField& input, const Around& here, Rect place);
    void DrawSlider(const Slider& slider, const Look& look, const Around& here, Rect place);
    void DrawScrollbar(const Layout& layout, const Around& here, Rect place);

    static inline bool changed = true;
    Canvas canvas;
    std::unique_ptr<Tools> tools;
};
