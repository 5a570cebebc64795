/*
 * Draws a tree of objects as one picture. Paint arranges the tree, stops if nothing asks for a new
 * picture, and otherwise lets Draw go down the tree: background first, then controls, then
 * children. Each level copies the DrawState from above and adapts it for those below. What is
 * still moving sets Tools::moving, which asks for a further picture, as the static flag does for
 * changes from outside. Texts are shaped at the canvas scale and then enlarged by state.scale /
 * canvas.scale, so that a press does not break their lines anew.
 */
#include "engine/painting/Painter.h"
#include "engine/Clock.h"
#include "engine/Controls.h"
#include "engine/Input.h"
#include "engine/Layouter.h"
#include "engine/Strings.h"
#include "engine/painting/Brush.h"
#include <SDL.h>
#include <algorithm>
#include <cmath>
#include <utility>

namespace {

constexpr float DisabledAlpha = 0.55f, PressedScale = 0.97f;
constexpr float RiseDistance = 12; // units below its place, from which a thing rises as it appears
constexpr float SwitchWidth = 44, SwitchHeight = 24, SliderTrack = 8, Knob = 22;
constexpr float ScrollbarWidth = 3, ShortestScrollbar = 28;
constexpr float BarMoveSeconds = 0.25f;  // seconds, more or less, until a bar shows its new value
constexpr float RoundingMargin = 0.01f;  // pixels added so that sizes that end in .5 are always rounded the same way
constexpr double LongestStep = 1.0 / 30; // seconds by which a movement that begins after a rest advances at first
constexpr float CaretWidth = 2, SelectionAlpha = 0.4f;
constexpr std::string_view MaskSign = "●";
constexpr std::string_view PlainColor = "UI/Blank"; // a sprite without a file
constexpr Color CaretColor{127, 181, 163};
constexpr Color QuietColor{147, 161, 157}, KnobColor{255, 242, 207}, ScrollbarColor{127, 181, 163, 150};

// The paddings are in units and the place is in pixels. LinesOfInk passes a scale of 1, because
// there the place is in units, too.
Rect Inset(Rect place, const Layout& layout, float scale) {
    return {place.x + layout[Measure::Left] * scale, place.y + layout[Measure::Top] * scale,
            place.width - (layout[Measure::Left] + layout[Measure::Right]) * scale,
            place.height - (layout[Measure::Top] + layout[Measure::Bottom]) * scale};
}

Color Mixed(Color a, Color b, float part) {
    auto mix = [&](std::uint8_t x, std::uint8_t y) {
        return static_cast<std::uint8_t>(static_cast<float>(x) + static_cast<float>(y - x) * part);
    };
    return {mix(a.red, b.red), mix(a.green, b.green), mix(a.blue, b.blue), a.alpha};
}

std::string Repeated(std::string_view sign, long times) {
    std::string text;
    for (long i = 0; i < times; i++)
        text += sign;
    return text;
}

}

// What all drawing methods share during a picture and what lasts from one picture to the next.
struct Painter::Tools {
    explicit Tools(SDL_Renderer* renderer) : renderer(renderer), brush(renderer) {}
    SDL_Renderer* renderer;
    Brush brush;
    int width = 0, height = 0; // pixels
    bool moving = false;       // something will look different in the next frame
    bool still = false;        // everything that moves is shown where it will come to rest
    // Counts the pictures drawn, not the calls of Paint. It is raised before drawing, so the first
    // picture has number 2, and a layout whose lastPicture is 0 counts as one that has just
    // appeared.
    int pictures = 1;
};

// Paint fills this by position, from the corner to the clip, so the order of the fields matters.
struct Painter::DrawState {
    Point corner; // where the object's own coordinates begin, in pixels
    float scale;  // pixels per unit
    float alpha = 1;
    Letters letters;
    // Used to skip objects that are out of sight; the pixels themselves are cut by the clip of the
    // brush.
    Rect clip;
    bool on = false;
};

Painter::Painter(SDL_Renderer* renderer) : tools(std::make_unique<Tools>(renderer)) {
    // The flag is shared by all painters and may have been cleared by another one, but this one
    // has drawn nothing yet.
    changed = true;
}

Painter::~Painter() = default;

void Painter::Arrange(Object& root) {
    SDL_GetRendererOutputSize(tools->renderer, &tools->width, &tools->height);
    Canvas now = Canvas::Fit(tools->width, tools->height);
    // Fonts have one scale for the whole program. When it changes, whatever was measured with the
    // old one is void, so every layout below the root is marked before Layouter::Arrange runs.
    if (now.scale != Fonts::Scale()) {
        Fonts::SetScale(now.scale);
        Layouter::AllBelowChanged(root);
    }
    if (now != canvas)
        changed = true;
    canvas = now;
    Layouter::Arrange(root, canvas.size);
}

void Painter::PaintAtRest(Object& root) {
    tools->still = tools->brush.lands.still = true;
    // Paints again for as long as Await returns true. Forget comes first in each round, or Paint
    // could find nothing changed and return without drawing.
    do {
        Forget();
        Paint(root);
    } while (tools->brush.lands.Await());
    changed = true; // the next picture goes on with the movement
    tools->still = tools->brush.lands.still = false;
}

void Painter::Forget() {
    changed = true;
    tools->brush.paper.Forget();
}

bool Painter::MayDiffer() const {
    return changed || tools->moving || tools->brush.lands.IsChanging();
}

bool Painter::Paint(Object& root) {
    // Comes before the question whether anything differs, because arranging may itself find a new
    // canvas and set the flag.
    Arrange(root);
    if (!MayDiffer())
        return false;
    // Cleared before drawing, not after it: Draw sets moving again for whatever has not come to
    // rest, and a call of Changed on the way must count for the next picture.
    changed = tools->moving = false;
    tools->pictures++;
    Rect screen{0, 0, static_cast<float>(tools->width), static_cast<float>(tools->height)};
    tools->brush.Begin(tools->width, tools->height);
    Draw(root, {canvas.corner, canvas.scale, 1, {}, screen});
    return tools->brush.Finish();
}

void Painter::Draw(Object& object, const DrawState& above) {
    // All below is skipped as well. Their lastPicture then falls behind, so they fade in again
    // when they are next shown.
    if (!object.shown || object.alpha <= 0)
        return;
    Layout& layout = *object.layoutData;
    const Look* look = &layout.look();
    DrawState state = above;
    // Handed down to the children, so that they take their own look for being on. A Toggle
    // replaces it with its own state in LookInState.
    state.on |= look->chosen;
    state.alpha *= object.alpha;
    float scale = object.scale, raised = 0;
    look = LookInState(object, *look, state, scale);
    if (look->fadeInSeconds > 0) {
        // Halfway through the time, FadedInPart gives 0.75: the object then has three quarters of
        // its alpha and lies 0.25 * 12 = 3 units below its place.
        float hidden = 1 - FadedInPart(layout, look->fadeInSeconds);
        state.alpha *= 1 - hidden;
        raised = hidden * RiseDistance;
    }

    // The object shrinks about its centre: with a width of 100 and a scale of 0.97, it becomes 97
    // wide and starts 1.5 further right. Its rect and offset are in the units of the object above,
    // hence above.scale.
    Rect place{above.corner.x + (object.rect.x + object.offset.x + object.rect.width * (1 - scale) / 2) * above.scale,
               above.corner.y +
                   (object.rect.y + object.offset.y + raised + object.rect.height * (1 - scale) / 2) * above.scale,
               object.rect.width * above.scale * scale, object.rect.height * above.scale * scale};
    // An object without a size is still followed down the tree, since its children may be in
    // sight. One that has a size is skipped with all below it when it lies outside the clip.
    if (!place.Overlaps(above.clip) && place.width > 0 && place.height > 0)
        return;
    state.corner = {place.x, place.y};
    // After this, state.scale holds the object's own scale as well, so dividing the place by it
    // gives back the size in units.
    state.scale *= scale;
    state.letters.TakeFrom(*look);
    DrawBackground(object, *look, state, place);
    DrawControls(object, *look, state, place);
    DrawChildren(object, state, place);
}

void Painter::DrawBackground(const Object& object, const Look& look, const DrawState& state, Rect place) {
    if (look.wide)
        place = {0, place.y, static_cast<float>(tools->width), place.height};
    const Image* image = object.Get<Image>();
    if (image && image->sprite == PlainColor) {
        Color color = image->color;
        color.alpha = static_cast<std::uint8_t>(state.alpha * color.alpha);
        if (tools->brush.Fill(place, color))
            tools->moving = false; // whatever moves is behind it
        return;
    }
    std::string_view land = image && Lands::IsLand(image->sprite) ? image->sprite : std::string_view();
    // The exchange hands the object's land to DrawGround and leaves the variable empty, so that
    // the box is drawn over the ground below instead of the same land a second time.
    if (!look.ground.empty())
        DrawGround(look.ground, std::exchange(land, {}), place);
    if (land.empty())
        tools->brush.DrawBox(look, place, state.scale, state.alpha);
    else
        DrawLand(land, look, state, place);
}

// Draws the usual land and over it the place's own, which may not be painted yet.
void Painter::DrawGround(std::string_view usual, std::string_view own, Rect place) {
    Brush& brush = tools->brush;
    // The ground is laid out for the whole window and merely cut to the place, so it does not
    // shift or stretch with the object in front of it.
    Rect before = brush.Clip(place);
    brush.Cover();
    for (std::string_view land : {usual, own})
        if (!land.empty())
            brush.lands.Draw(land, {Landscape::Cut::Page, tools->width, tools->height, 0},
                             {0, 0, tools->width, tools->height}, 1);
    brush.SetClip(before);
}

// Draws a land in place of the box's fill.
void Painter::DrawLand(std::string_view land, const Look& look, const DrawState& state, Rect place) {
    Brush& brush = tools->brush;
    // Painted for its size at rest: neither a press nor a move by half a pixel asks for another picture.
    Size units{place.width / state.scale, place.height / state.scale};
    // With 100 units at a canvas scale of 1.5, the picture is 150 pixels wide. Pressed, the place
    // shrinks to 145.5 pixels, but state.scale shrinks with it to 1.455, and the units stay 100.
    // Starting from 0 keeps the fraction of the position out of the rounding.
    SDL_Rect size = Paper::Rounded(
        {0, 0, units.width * canvas.scale + RoundingMargin, units.height * canvas.scale + RoundingMargin});
    // At rest the place takes exactly the size of the picture and starts on a whole pixel, so that
    // the land is copied without being stretched.
    if (state.scale == canvas.scale)
        place = {std::round(place.x), std::round(place.y), static_cast<float>(size.w), static_cast<float>(size.h)};
    Lands::Frame frame{Landscape::CutFor(units.width, units.height), size.w, size.h,
                       std::min({look.box.radius, units.width / 2, units.height / 2}) * canvas.scale};
    // The box goes beneath the land for its shadow, or for its fill as long as the land does not
    // yet count as faded in.
    if (look.shadow.alpha || !brush.lands.HasFadedIn(land, frame))
        brush.DrawBox(look, place, state.scale, state.alpha);
    brush.lands.Draw(land, frame, Paper::Rounded(place), state.alpha);
    // The land has covered the box's edge, so the edge is drawn once more on top, with a clear
    // fill.
    Look::Box edge = look.box;
    edge.top = edge.bottom = {0, 0, 0, 0};
    brush.DrawBox(edge, place, state.scale, state.alpha);
}

// Returns the look of an object in its state: pressed, on or disabled. Adapts its scale and alpha, too.
const Look* Painter::LookInState(const Object& object, const Look& look, DrawState& state, float& scale) {
    bool held = false, usable = true;
    for (const auto& component : object.components)
        if (auto* control = dynamic_cast<const Control*>(component.get())) {
            if (auto* toggle = dynamic_cast<const Toggle*>(control))
                state.on = toggle->IsOn();
            held = Input::HeldControl() == &object && control->IsInteractable();
            usable = control->IsInteractable();
        }
    if (held)
        scale *= PressedScale;
    // A look whose disabled look is itself has nothing of its own to show that state, so the
    // object is dimmed instead, along with all below it, which take over its alpha.
    if (!usable && look.disabled == &look)
        state.alpha *= DisabledAlpha;
    // Being disabled goes before being held, and being held before being on.
    return !usable ? look.disabled : held ? look.pressed : state.on ? look.on : &look;
}

// How far an object has faded in, from 0 to 1.
float Painter::FadedInPart(Layout& layout, float seconds) {
    // An object that was missing from the last picture appears anew. Time in which Paint draws
    // nothing does not count as missing, since the number of pictures stands still meanwhile.
    if (layout.lastPicture < tools->pictures - 1)
        layout.appeared = Clock::Real();
    layout.lastPicture = tools->pictures;
    auto part = std::min(1.f, static_cast<float>(Clock::Real() - layout.appeared) / seconds);
    // Returns before moving is set, so a finished fade or a picture at rest asks for no further
    // picture.
    if (tools->still || part >= 1)
        return 1;
    tools->moving = true;
    return 1 - (1 - part) * (1 - part);
}

void Painter::DrawChildren(Object& object, DrawState& state, Rect place) {
    if (!object.Get<ScrollView>()) {
        for (const auto& child : object.children)
            Draw(*child, state);
        return;
    }
    const Layout& layout = *object.layoutData;
    // The brush's clip cuts the pixels at the edge of the view, while state.clip lets Draw skip
    // children scrolled out of it. The old clip is put back before the scrollbar, which stays in
    // place while the content moves.
    Rect before = tools->brush.Clip(place);
    state.corner.y -= layout.Scrolled() * state.scale;
    state.clip = place;
    for (const auto& child : object.children)
        Draw(*child, state);
    tools->brush.SetClip(before);
    DrawScrollbar(layout, state, place);
}

void Painter::DrawControls(Object& object, const Look& look, const DrawState& state, Rect place) {
    for (const auto& component : object.components) {
        if (auto* text = dynamic_cast<Text*>(component.get()))
            DrawText(*text, look, state, place);
        else if (auto* image = dynamic_cast<Image*>(component.get()))
            DrawImage(*image, look, state, place);
        else if (auto* toggle = dynamic_cast<Toggle*>(component.get()))
            DrawSwitch(*toggle, look, state, place);
        else if (auto* dropdown = dynamic_cast<Dropdown*>(component.get()))
            DrawDropdown(*dropdown, state, place);
        else if (auto* input = dynamic_cast<InputField*>(component.get()))
            DrawInput(*input, state, place);
        else if (auto* slider = dynamic_cast<Slider*>(component.get()))
            DrawSlider(*slider, look, state, place);
    }
}

void Painter::DrawText(const Text& text, const Look& look, const DrawState& state, Rect place) {
    if (text.text.empty())
        return;
    const Layout& layout = *text.node.layoutData;
    Rect inside = Inset(place, layout, state.scale);
    // The shape is asked for at the size it has at rest: 200 units at a canvas scale of 2, pressed
    // to 0.97, are 388 pixels, and 388 / 0.97 gives 400 again. The brush then draws it smaller by
    // that factor.
    float enlarged = state.scale / canvas.scale;
    const Text::Shape& shape = text.ShapeFor(inside.width / enlarged);
    Brush::Ink ink{text.color.value_or(state.letters.color),
                   state.letters.align,
                   state.letters.cross,
                   look.outlined,
                   enlarged,
                   state.alpha,
                   look.wholeLines};
    // An alignment set in the layout itself goes before the one taken over from above.
    if (layout.Has(Measure::Align))
        ink.align = static_cast<Alignment>(layout[Measure::Align]);
    tools->brush.DrawText(shape, inside, ink);
}

bool Painter::WouldCut(const Text& text, float width) {
    return std::ranges::any_of(text.ShapeFor(width * Fonts::Scale()).Lines(), &TextShape::Line::cut);
}

std::vector<Rect> Painter::LinesOfInk(const Text& text) {
    constexpr float Leading = 0.18f; // of a line's height, above its letters and below them
    const Layout& layout = *text.node.layoutData;
    Letters letters = Layouter::LettersOf(text.node);
    Alignment align = layout.Has(Measure::Align) ? static_cast<Alignment>(layout[Measure::Align]) : letters.align;
    auto lead = [](Alignment alignment, float free) {
        return alignment == Alignment::Center ? free / 2 : alignment == Alignment::End ? free : 0;
    };
    Rect inside = Inset(text.node.Place(), layout, 1);
    float scale = Fonts::Scale();
    const Text::Shape& shape = text.ShapeFor(inside.width * scale);
    // Works in units, while the shape is in pixels of the font scale, hence the divisions. A text
    // higher than its place starts at the top rather than above it.
    float top = inside.y + lead(letters.cross, std::max(0.f, inside.height - shape.Height() / scale));
    std::vector<Rect> lines;
    // A line of 50 pixels at a font scale of 2 is 25 units high; 4.5 units are left out above and
    // below, which leaves 16 for the letters.
    for (const TextShape::Line& line : shape.Lines())
        lines.push_back({inside.x + line.left / scale + lead(align, inside.width - line.width / scale),
                         top + (line.top + line.height * Leading) / scale, line.width / scale,
                         line.height * (1 - 2 * Leading) / scale});
    return lines;
}

// The width is in pixels at the canvas scale, as for other shapes, so callers take any further
// scale out first and apply it when they draw.
TextShape Painter::Label(std::string_view label, const DrawState& state, float width, bool plain) {
    TextShape shape;
    shape.SetFormat(state.letters.size, state.letters.bold);
    shape.SetText(label, {{}, {}, 0, plain});
    shape.Fit(width, 1);
    return shape;
}

// Draws a label that a control writes itself, such as a placeholder or the chosen option.
void Painter::DrawLabel(std::string_view label, const DrawState& state, Rect place, Color color, bool plain) {
    tools->brush.DrawText(
        Label(label, state, place.width * canvas.scale / state.scale, plain), place,
        {color, state.letters.align, Alignment::Center, false, state.scale / canvas.scale, state.alpha});
}

void Painter::DrawImage(Image& image, const Look& look, const DrawState& state, Rect place) {
    if (look.barTop.alpha) {
        DrawBar(image, look, state, place);
        return;
    }
    // DrawBackground has already drawn these.
    if (Lands::IsLand(image.sprite) || image.sprite == PlainColor)
        return;
    Color tint = image.color;
    tint.alpha = static_cast<std::uint8_t>(state.alpha * tint.alpha);
    if (look.figure && !image.sprite.empty())
        return tools->brush.DrawFigure(image.sprite, place, look.characterSize * place.height, state.letters.color,
                                       image.fill, tint);
    if (tools->brush.DrawMark(image.sprite, place, image.fill, tint))
        return;
    bool tinted = image.color != Color{}, onGround = look.box.IsVisible();
    if (tinted && onGround) { // a tile: its edge says how good a thing is, its character echoes it
        Look::Box edge = look.box;
        edge.top = edge.bottom = {0, 0, 0, 0};
        edge.edge = image.color;
        edge.edgeWidth = 2;
        tools->brush.DrawBox(edge, place, state.scale, state.alpha);
    }
    // On a tile the tint is halfway to white, so 100 becomes 177; elsewhere the image keeps its
    // own color.
    if (!image.sprite.empty())
        tools->brush.DrawSprite(image.sprite, place, state.scale,
                                tinted && onGround ? Mixed(image.color, {255, 255, 255}, 0.5f) : image.color,
                                state.alpha, onGround ? look.characterSize : 0);
}

void Painter::DrawBar(Image& image, const Look& look, const DrawState& state, Rect place) {
    // A changed value glides to its place; in a bar that has just appeared, it is there at once.
    double since = std::min(Clock::Real() - std::exchange(image.lastDrawn, Clock::Real()), LongestStep);
    bool anew = std::exchange(image.node.layoutData->lastPicture, tools->pictures) < tools->pictures - 1;
    if (anew || tools->still)
        image.seenFill = image.fill;
    // Fast at first and slower near the goal: 0.025 seconds after the last picture, a gap of 0.5
    // closes by 0.1 * 1 = 0.1. Below a gap of 0.05, the speed stays at 0.4 of the bar per second,
    // so that the bar arrives instead of creeping. The clamp keeps it from passing its goal.
    float step = static_cast<float>(since) / BarMoveSeconds * std::max(0.1f, std::abs(image.fill - image.seenFill) * 2);
    image.seenFill += std::clamp(image.fill - image.seenFill, -step, step);
    tools->moving |= image.seenFill != image.fill;

    // One unit, but whole pixels and at least one, so that the track's edge stays visible around
    // the bar.
    float edge = std::max(1.f, std::round(state.scale));
    Rect inside{place.x + edge, place.y + edge, place.width - 2 * edge, place.height - 2 * edge};
    Rect filled = inside;
    filled.width *= image.seenFill;
    if (filled.width < 1)
        return;
    // The end of the filled part is straight, its start follows the track.
    Rect before = tools->brush.Clip(filled);
    Look::Box box{look.barTop, look.barBottom, {0, 0, 0, 0}, std::max(0.f, look.box.radius - 1), 1};
    tools->brush.DrawBox(box, inside, state.scale, state.alpha);
    tools->brush.SetClip(before);
}

void Painter::DrawSwitch(const Toggle& toggle, const Look& look, const DrawState& state, Rect place) {
    if (!look.hasSwitch)
        return;
    float s = state.scale, height = SwitchHeight * s, radius = SwitchHeight / 2;
    Rect track{place.x, place.y + (place.height - height) / 2, SwitchWidth * s, height};
    Look::Box box = toggle.IsOn() ? Look::Box{{86, 140, 124}, {58, 104, 92}, {127, 181, 163}, radius, 1}
                                  : Look::Box{{12, 17, 20}, {18, 25, 30}, {70, 85, 92}, radius, 1};
    tools->brush.DrawBox(box, track, s, state.alpha);
    float inset = 3 * s, knob = height - 2 * inset;
    // In units, the knob is 24 - 2 * 3 = 18 wide; it starts at 3 when off and at 44 - 3 - 18 = 23
    // when on.
    float left = toggle.IsOn() ? track.width - inset - knob : inset;
    Color color = toggle.IsOn() ? KnobColor : QuietColor;
    tools->brush.DrawBox({color, color, {0, 0, 0, 0}, radius, 1}, {track.x + left, track.y + inset, knob, knob}, s,
                         state.alpha);
}

void Painter::DrawDropdown(const Dropdown& dropdown, const DrawState& state, Rect place) {
    Rect inside = Inset(place, *dropdown.node.layoutData, state.scale);
    float arrow = state.letters.size * state.scale;
    Rect label{inside.x, inside.y, inside.width - arrow, inside.height};
    // A negative index turns into a huge number here, so the check below leaves the label out for
    // it, too.
    auto index = static_cast<std::size_t>(dropdown.Index());
    if (index < dropdown.Options().size())
        DrawLabel(dropdown.Options()[index], state, label, state.letters.color);
    tools->brush.DrawCharacter("▾", {inside.x + inside.width - arrow, inside.y, arrow, inside.height}, arrow,
                               QuietColor, state.alpha);
}

void Painter::DrawInput(const InputField& input, const DrawState& state, Rect place) {
    Rect inside = Inset(place, *input.node.layoutData, state.scale);
    bool editing = Input::EditedField() == &input;
    std::string shown = input.Get();
    std::size_t caret = shown.size();
    if (editing) {
        caret = std::min(Input::Caret(), shown.size());
        // Text still being composed is shown at the caret but is not part of the field's value, so
        // it goes into the copy. The caret then stands behind it.
        shown.insert(caret, Input::ComposedText());
        caret += Input::ComposedText().size();
    }
    if (shown.empty())
        DrawLabel(input.placeholder, state, inside, QuietColor);
    // Measures in pixels at the current scale. The huge width keeps the label from being cut,
    // which would make the result too small.
    auto width = [&](std::string_view text) {
        return Label(text, state, 1e6f, true).WantedWidth() * state.scale / canvas.scale;
    };
    if (input.masked) {
        // The caret counts bytes, but each character gets one sign. With two characters before it
        // and a sign of 3 bytes in UTF-8, it moves to byte 6. The count must use the unmasked
        // text, so it comes before shown is replaced.
        caret = static_cast<std::size_t>(CountCharacters(std::string_view(shown).substr(0, caret)));
        shown = Repeated(MaskSign, CountCharacters(shown));
        caret *= MaskSign.size();
    }
    // A long text moves along so that the caret stays in sight.
    float before = width(std::string_view(shown).substr(0, caret)),
          caretWidth = std::max(1.f, CaretWidth * state.scale);
    // If 230 pixels come before a caret 2 wide and the field has 200, the text moves by 32, and
    // the caret ends exactly at the right edge.
    float moved = std::max(0.f, before + caretWidth - inside.width);
    Rect clip = tools->brush.Clip(inside);
    Rect line{inside.x - moved, inside.y, inside.width + moved, inside.height};
    float height = state.letters.size * state.scale * 1.2f, top = inside.y + (inside.height - height) / 2;
    auto draw = [&](float x, float width, float strength) {
        tools->brush.DrawBox({CaretColor, CaretColor, {0, 0, 0, 0}, 0, 1}, {x, top, width, height}, 1,
                             state.alpha * strength);
    };
    if (editing && Input::IsAllSelected())
        draw(line.x, before, SelectionAlpha);
    DrawLabel(shown, state, line, state.letters.color, true);
    tools->brush.SetClip(clip);
    if (editing)
        draw(line.x + before, caretWidth, 1);
}

void Painter::DrawSlider(const Slider& slider, const Look& look, const DrawState& state, Rect place) {
    float s = state.scale, height = SliderTrack * s, knob = Knob * s;
    // Shorter than the place by one knob, so that the knob's centre can reach both ends of the
    // track without the knob leaving the place.
    Rect track{place.x + knob / 2, place.y + (place.height - height) / 2, place.width - knob, height};
    // With lowest equal to highest there is nothing to divide by, and the knob stays at the start.
    float range = slider.highest - slider.lowest, part = range > 0 ? (slider.Value() - slider.lowest) / range : 0;
    float radius = SliderTrack / 2;
    tools->brush.DrawBox({{12, 17, 20}, {12, 17, 20}, {53, 67, 74}, radius, 1}, track, s, state.alpha);
    Rect filled = track;
    filled.width *= part;
    tools->brush.DrawBox({look.barTop, look.barBottom, {0, 0, 0, 0}, radius, 1}, filled, s, state.alpha);
    tools->brush.DrawBox({KnobColor, {214, 196, 150}, {20, 28, 34}, Knob / 2, 1},
                         {track.x + filled.width - knob / 2, place.y + (place.height - knob) / 2, knob, knob}, s,
                         state.alpha);
}

void Painter::DrawScrollbar(const Layout& layout, const DrawState& state, Rect place) {
    // Also keeps the division by the scroll range below from meeting a zero.
    if (layout.ScrollRange() < 1)
        return;
    // The bar takes the share of the view in the whole content: a view of 200 with a range of 300
    // gives 200 * 200 / 500 = 80. Scrolled by 150, it starts at (200 - 80) * 150 / 300 = 60.
    float view = place.height / state.scale,
          length = std::max(ShortestScrollbar, view * view / (view + layout.ScrollRange()));
    float top = (view - length) * layout.Scrolled() / layout.ScrollRange(), width = ScrollbarWidth * state.scale;
    tools->brush.DrawBox({ScrollbarColor, ScrollbarColor, {0, 0, 0, 0}, ScrollbarWidth / 2, 1},
                         {place.x + place.width - width - 1, place.y + top * state.scale, width, length * state.scale},
                         state.scale, state.alpha);
}
