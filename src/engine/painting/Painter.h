#pragma once
#include "engine/Canvas.h"
#include <memory>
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

// Lays out and draws the scene. A window gives it a renderer on the graphics card if there is one, pictures and tests a
// software one.
class Painter {
public:
    explicit Painter(SDL_Renderer* renderer);
    ~Painter();
    Painter(const Painter&) = delete;
    Painter& operator=(const Painter&) = delete;

    // Must be called when something visible has changed. Controls, objects and the layout do so themselves.
    static void Changed() { changed = true; }

    // Draws the object and all below it, the last ones on top. Returns false when the picture would be the same as
    // before; then nothing was drawn, and there is nothing to present.
    bool Paint(Object& root);
    // Whether the next picture may differ from the last one.
    bool MayDiffer() const;
    // Has the next picture drawn whole, because what was drawn is lost, as when a window was covered.
    void Forget();
    // Draws a picture that is to be kept: what is moving is shown where it will come to rest.
    void PaintAtRest(Object& root);
    // Gives every object its place without drawing, for a touch that comes before the next picture.
    void Arrange(Object& root);
    const Canvas& GetCanvas() const { return canvas; }
    // Whether the text would be cut off with "…" at that width, in units.
    static bool WouldCut(const Text& text, float width);
    // Where the letters of a text are on the canvas, line by line.
    static std::vector<Rect> LinesOfInk(const Text& text);

private:
    struct DrawState; // what an object takes over from those above it
    struct Tools;

    void Draw(Object& object, const DrawState& above);
    const Look* LookInState(const Object& object, const Look& look, DrawState& state, float& scale);
    void DrawBackground(const Object& object, const Look& look, const DrawState& state, Rect place);
    void DrawGround(std::string_view usual, std::string_view own, Rect place);
    void DrawLand(std::string_view land, const Look& look, const DrawState& state, Rect place);
    float FadedInPart(Layout& layout, float seconds);
    void DrawChildren(Object& object, DrawState& state, Rect place);
    void DrawControls(Object& object, const Look& look, const DrawState& state, Rect place);
    void DrawText(const Text& text, const Look& look, const DrawState& state, Rect place);
    static TextShape Label(std::string_view label, const DrawState& state, float width, bool plain);
    void DrawLabel(std::string_view label, const DrawState& state, Rect place, Color color, bool plain = false);
    void DrawImage(Image& image, const Look& look, const DrawState& state, Rect place);
    void DrawBar(Image& image, const Look& look, const DrawState& state, Rect place);
    void DrawSwitch(const Toggle& toggle, const Look& look, const DrawState& state, Rect place);
    void DrawDropdown(const Dropdown& dropdown, const DrawState& state, Rect place);
    void DrawInput(const InputField& input, const DrawState& state, Rect place);
    void DrawSlider(const Slider& slider, const Look& look, const DrawState& state, Rect place);
    void DrawScrollbar(const Layout& layout, const DrawState& state, Rect place);

    static inline bool changed = true;
    Canvas canvas;
    std::unique_ptr<Tools> tools;
};
