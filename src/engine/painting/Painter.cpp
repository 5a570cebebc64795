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
constexpr float RisesFrom = 12; // units below its place, when a thing appears
constexpr float SwitchWidth = 44, SwitchHeight = 24, SliderTrack = 8, Knob = 22;
constexpr float ScrollbarWidth = 3, ShortestScrollbar = 28;
constexpr float BarMovesFor = 0.25f;     // seconds until a bar shows its new value
constexpr float Hair = 0.01f;            // of a pixel: sizes that end in .5 are always rounded the same way
constexpr double LongestStep = 1.0 / 30; // of a movement that begins after a rest
constexpr float CaretWidth = 2, MarkedStrength = 0.4f;
constexpr std::string_view MaskSign = "●";
constexpr Color CaretColor{127, 181, 163};
constexpr Color Quiet{147, 161, 157}, KnobColor{255, 242, 207}, ScrollbarColor{127, 181, 163, 150};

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

struct Painter::Tools {
    explicit Tools(SDL_Renderer* renderer) : renderer(renderer), brush(renderer) {}
    SDL_Renderer* renderer;
    Brush brush;
    int width = 0, height = 0; // pixels
    bool moving = false;       // something will look different in the next frame
    bool still = false;        // everything that moves is shown where it will come to rest
    int pictures = 1;
};

struct Painter::Around {
    Point corner; // where the object's own coordinates begin, in pixels
    float scale;  // pixels of its units
    float alpha = 1;
    Letters letters;
    Rect clip;
    bool on = false;
};

Painter::Painter(SDL_Renderer* renderer) : tools(std::make_unique<Tools>(renderer)) {
    changed = true;
}

Painter::~Painter() = default;

void Painter::Arrange(Object& root) {
    SDL_GetRendererOutputSize(tools->renderer, &tools->width, &tools->height);
    Canvas now = Canvas::Fit(tools->width, tools->height);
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
    tools->still = true;
    do {
        Forget();
        Paint(root);
    } while (tools->brush.lands.Await());
    changed = true; // the next picture goes on with the movement
    tools->still = false;
}

void Painter::Forget() {
    changed = true;
    tools->brush.paper.Forget();
}

bool Painter::Moving() const {
    return changed || tools->moving || tools->brush.lands.Coming();
}

bool Painter::Paint(Object& root) {
    Arrange(root);
    if (!Moving())
        return false;
    changed = tools->moving = false;
    tools->pictures++;
    Rect screen{0, 0, static_cast<float>(tools->width), static_cast<float>(tools->height)};
    tools->brush.Begin(tools->width, tools->height);
    Draw(root, {canvas.corner, canvas.scale, 1, {}, screen});
    return tools->brush.Finish();
}

void Painter::Draw(Object& object, const Around& above) {
    if (!object.shown || object.alpha <= 0)
        return;
    Layout& layout = *object.place;
    const Look* look = &layout.look();
    Around here = above;
    here.on |= look->chosen;
    here.alpha *= object.alpha;
    float scale = object.scale, raised = 0;
    look = InItsState(object, *look, here, scale);
    if (look->appears > 0) {
        float hidden = 1 - Appeared(layout, look->appears);
        here.alpha *= 1 - hidden;
        raised = hidden * RisesFrom;
    }

    Rect place{above.corner.x + (object.rect.x + object.offset.x + object.rect.width * (1 - scale) / 2) * above.scale,
               above.corner.y +
                   (object.rect.y + object.offset.y + raised + object.rect.height * (1 - scale) / 2) * above.scale,
               object.rect.width * above.scale * scale, object.rect.height * above.scale * scale};
    if (!place.Overlaps(above.clip) && place.width > 0 && place.height > 0)
        return;
    here.corner = {place.x, place.y};
    here.scale *= scale;
    here.letters.TakeFrom(*look);
    DrawBackground(object, *look, here, place);
    DrawControls(object, *look, here, place);
    DrawChildren(object, here, place);
}

void Painter::DrawBackground(const Object& object, const Look& look, const Around& here, Rect place) {
    if (look.wide)
        place = {0, place.y, static_cast<float>(tools->width), place.height};
    const Image* image = object.Get<Image>();
    std::string_view land = image && Lands::Is(image->sprite) ? image->sprite : std::string_view();
    if (!look.ground.empty())
        DrawGround(look.ground, std::exchange(land, {}), place);
    if (land.empty())
        tools->brush.DrawBox(look, place, here.scale, here.alpha);
    else
        DrawLand(land, look, here, place);
}

// The usual land is seen until its own is painted.
void Painter::DrawGround(std::string_view usual, std::string_view own, Rect place) {
    Brush& brush = tools->brush;
    Rect before = brush.Clip(place);
    brush.Cover();
    for (std::string_view land : {usual, own})
        if (!land.empty())
            brush.lands.Draw(land, {Landscape::Cut::Page, tools->width, tools->height, 0},
                             {0, 0, tools->width, tools->height}, 1);
    brush.SetClip(before);
}

// In the place of the box's fill.
void Painter::DrawLand(std::string_view land, const Look& look, const Around& here, Rect place) {
    Brush& brush = tools->brush;
    // Painted for its size at rest: neither a press nor a move by half a pixel asks for another picture.
    Size units{place.width / here.scale, place.height / here.scale};
    SDL_Rect size = Paper::Rounded({0, 0, units.width * canvas.scale + Hair, units.height * canvas.scale + Hair});
    if (here.scale == canvas.scale)
        place = {std::round(place.x), std::round(place.y), static_cast<float>(size.w), static_cast<float>(size.h)};
    Lands::Frame frame{Landscape::CutFor(units.width, units.height), size.w, size.h,
                       std::min({look.box.radius, units.width / 2, units.height / 2}) * canvas.scale};
    if (look.shadow.alpha || !brush.lands.AllThere(land, frame))
        brush.DrawBox(look, place, here.scale, here.alpha);
    brush.lands.Draw(land, frame, Paper::Rounded(place), here.alpha);
    Look::Box edge = look.box;
    edge.top = edge.bottom = {0, 0, 0, 0};
    brush.DrawBox(edge, place, here.scale, here.alpha);
}

// Pressed, chosen, or not to be used.
const Look* Painter::InItsState(const Object& object, const Look& look, Around& here, float& scale) {
    bool held = false, usable = true;
    for (const auto& component : object.components)
        if (auto* control = dynamic_cast<const Control*>(component.get())) {
            if (auto* toggle = dynamic_cast<const Toggle*>(control))
                here.on = toggle->On();
            held = Input::HeldDown() == &object && control->Interactable();
            usable = control->Interactable();
        }
    if (held)
        scale *= PressedScale;
    if (!usable && look.disabled == &look)
        here.alpha *= DisabledAlpha;
    return !usable ? look.disabled : held ? look.pressed : here.on ? look.on : &look;
}

// How far a thing that comes to the screen has come, from 0 to 1.
float Painter::Appeared(Layout& layout, float seconds) {
    if (layout.lastPicture < tools->pictures - 1)
        layout.appeared = Clock::Real();
    layout.lastPicture = tools->pictures;
    auto part = std::min(1.f, static_cast<float>(Clock::Real() - layout.appeared) / seconds);
    if (tools->still || part >= 1)
        return 1;
    tools->moving = true;
    return 1 - (1 - part) * (1 - part);
}

void Painter::DrawChildren(Object& object, Around& here, Rect place) {
    if (!object.Get<ScrollView>()) {
        for (const auto& child : object.children)
            Draw(*child, here);
        return;
    }
    const Layout& layout = *object.place;
    Rect before = tools->brush.Clip(place);
    here.corner.y -= layout.Scrolled() * here.scale;
    here.clip = place;
    for (const auto& child : object.children)
        Draw(*child, here);
    tools->brush.SetClip(before);
    DrawScrollbar(layout, here, place);
}

void Painter::DrawControls(Object& object, const Look& look, const Around& here, Rect place) {
    for (const auto& component : object.components) {
        if (auto* text = dynamic_cast<Text*>(component.get()))
            DrawText(*text, look, here, place);
        else if (auto* image = dynamic_cast<Image*>(component.get()))
            DrawImage(*image, look, here, place);
        else if (auto* toggle = dynamic_cast<Toggle*>(component.get()))
            DrawSwitch(*toggle, look, here, place);
        else if (auto* dropdown = dynamic_cast<Dropdown*>(component.get()))
            DrawDropdown(*dropdown, here, place);
        else if (auto* input = dynamic_cast<InputField*>(component.get()))
            DrawInput(*input, here, place);
        else if (auto* slider = dynamic_cast<Slider*>(component.get()))
            DrawSlider(*slider, look, here, place);
    }
}

void Painter::DrawText(const Text& text, const Look& look, const Around& here, Rect place) {
    if (text.text.empty())
        return;
    const Layout& layout = *text.node.place;
    Rect inside = Inset(place, layout, here.scale);
    float enlarged = here.scale / canvas.scale;
    const Text::Shape& shape = text.Shaped(inside.width / enlarged);
    Brush::Ink ink{text.color.value_or(here.letters.color),
                   here.letters.align,
                   here.letters.cross,
                   look.outlined,
                   enlarged,
                   here.alpha,
                   look.wholeLines};
    if (layout.Has(Measure::Align))
        ink.align = static_cast<Along>(layout[Measure::Align]);
    tools->brush.DrawText(shape, inside, ink);
}

bool Painter::Cuts(const Text& text, float width) {
    return std::ranges::any_of(text.Shaped(width * Fonts::Scale()).Lines(), &TextShape::Line::cut);
}

std::vector<Rect> Painter::Inked(const Text& text) {
    constexpr float Leading = 0.18f; // of a line's height, above its letters and below them
    const Layout& layout = *text.node.place;
    Letters letters = Layouter::LettersOf(text.node);
    Along align = layout.Has(Measure::Align) ? static_cast<Along>(layout[Measure::Align]) : letters.align;
    auto lead = [](Along along, float free) {
        return along == Along::Center ? free / 2 : along == Along::End ? free : 0;
    };
    Rect inside = Inset(text.node.Place(), layout, 1);
    float scale = Fonts::Scale();
    const Text::Shape& shape = text.Shaped(inside.width * scale);
    float top = inside.y + lead(letters.cross, std::max(0.f, inside.height - shape.Height() / scale));
    std::vector<Rect> lines;
    for (const TextShape::Line& line : shape.Lines())
        lines.push_back({inside.x + line.left / scale + lead(align, inside.width - line.width / scale),
                         top + (line.top + line.height * Leading) / scale, line.width / scale,
                         line.height * (1 - 2 * Leading) / scale});
    return lines;
}

TextShape Painter::Label(std::string_view label, const Around& here, float width, bool plain) {
    TextShape shape;
    shape.SetFormat(here.letters.size, here.letters.bold);
    shape.SetText(label, {{}, {}, 0, plain});
    shape.Fit(width, 1);
    return shape;
}

// A plain label of a control that isn't a text of the scene.
void Painter::DrawLabel(std::string_view label, const Around& here, Rect place, Color color, bool plain) {
    tools->brush.DrawText(Label(label, here, place.width * canvas.scale / here.scale, plain), place,
                          {color, here.letters.align, Along::Center, false, here.scale / canvas.scale, here.alpha});
}

void Painter::DrawImage(Image& image, const Look& look, const Around& here, Rect place) {
    if (look.barTop.alpha) {
        DrawBar(image, look, here, place);
        return;
    }
    if (Lands::Is(image.sprite))
        return;
    Color tint = image.color;
    tint.alpha = static_cast<std::uint8_t>(here.alpha * tint.alpha);
    if (look.figure && !image.sprite.empty())
        return tools->brush.DrawFigure(image.sprite, place, look.character * place.height, here.letters.color,
                                       image.fill, tint);
    if (tools->brush.DrawMark(image.sprite, place, image.fill, tint))
        return;
    bool tinted = image.color != Color{}, onGround = look.box.Seen();
    if (tinted && onGround) { // a tile: its edge says how good a thing is, its character echoes it
        Look::Box edge = look.box;
        edge.top = edge.bottom = {0, 0, 0, 0};
        edge.edge = image.color;
        edge.edgeWidth = 2;
        tools->brush.DrawBox(edge, place, here.scale, here.alpha);
    }
    if (!image.sprite.empty())
        tools->brush.DrawSprite(image.sprite, place, here.scale,
                                tinted && onGround ? Mixed(image.color, {255, 255, 255}, 0.5f) : image.color,
                                here.alpha, onGround ? look.character : 0);
}

void Painter::DrawBar(Image& image, const Look& look, const Around& here, Rect place) {
    // A value that changes while it is seen moves there; one that comes anew is there at once.
    double since = std::min(Clock::Real() - std::exchange(image.seen, Clock::Real()), LongestStep);
    bool anew = std::exchange(image.node.place->lastPicture, tools->pictures) < tools->pictures - 1;
    if (anew || tools->still)
        image.seenFill = image.fill;
    float step = static_cast<float>(since) / BarMovesFor * std::max(0.1f, std::abs(image.fill - image.seenFill) * 2);
    image.seenFill += std::clamp(image.fill - image.seenFill, -step, step);
    tools->moving |= image.seenFill != image.fill;

    float edge = std::max(1.f, std::round(here.scale));
    Rect inside{place.x + edge, place.y + edge, place.width - 2 * edge, place.height - 2 * edge};
    Rect filled = inside;
    filled.width *= image.seenFill;
    if (filled.width < 1)
        return;
    // The end of the filled part is straight, its start follows the track.
    Rect before = tools->brush.Clip(filled);
    Look::Box box{look.barTop, look.barBottom, {0, 0, 0, 0}, std::max(0.f, look.box.radius - 1), 1};
    tools->brush.DrawBox(box, inside, here.scale, here.alpha);
    tools->brush.SetClip(before);
}

void Painter::DrawSwitch(const Toggle& toggle, const Look& look, const Around& here, Rect place) {
    if (!look.hasSwitch)
        return;
    float s = here.scale, height = SwitchHeight * s, radius = SwitchHeight / 2;
    Rect track{place.x, place.y + (place.height - height) / 2, SwitchWidth * s, height};
    Look::Box box = toggle.On() ? Look::Box{{86, 140, 124}, {58, 104, 92}, {127, 181, 163}, radius, 1}
                                : Look::Box{{12, 17, 20}, {18, 25, 30}, {70, 85, 92}, radius, 1};
    tools->brush.DrawBox(box, track, s, here.alpha);
    float inset = 3 * s, knob = height - 2 * inset;
    float left = toggle.On() ? track.width - inset - knob : inset;
    Color color = toggle.On() ? KnobColor : Quiet;
    tools->brush.DrawBox({color, color, {0, 0, 0, 0}, radius, 1}, {track.x + left, track.y + inset, knob, knob}, s,
                         here.alpha);
}

void Painter::DrawDropdown(const Dropdown& dropdown, const Around& here, Rect place) {
    Rect inside = Inset(place, *dropdown.node.place, here.scale);
    float arrow = here.letters.size * here.scale;
    Rect label{inside.x, inside.y, inside.width - arrow, inside.height};
    auto index = static_cast<std::size_t>(dropdown.Index());
    if (index < dropdown.Options().size())
        DrawLabel(dropdown.Options()[index], here, label, here.letters.color);
    tools->brush.DrawCharacter("▾", {inside.x + inside.width - arrow, inside.y, arrow, inside.height}, arrow, Quiet,
                               here.alpha);
}

void Painter::DrawInput(const InputField& input, const Around& here, Rect place) {
    Rect inside = Inset(place, *input.node.place, here.scale);
    bool editing = Input::Editing() == &input;
    std::string shown = input.Get();
    std::size_t caret = shown.size();
    if (editing) {
        caret = std::min(Input::Caret(), shown.size());
        shown.insert(caret, Input::Composed());
        caret += Input::Composed().size();
    }
    if (shown.empty())
        DrawLabel(input.placeholder, here, inside, Quiet);
    auto width = [&](std::string_view text) {
        return Label(text, here, 1e6f, true).WantedWidth() * here.scale / canvas.scale;
    };
    if (input.masked) {
        caret = static_cast<std::size_t>(CountCharacters(std::string_view(shown).substr(0, caret)));
        shown = Repeated(MaskSign, CountCharacters(shown));
        caret *= MaskSign.size();
    }
    // A long text moves along so that the caret stays in sight.
    float before = width(std::string_view(shown).substr(0, caret)), caretWidth = std::max(1.f, CaretWidth * here.scale);
    float moved = std::max(0.f, before + caretWidth - inside.width);
    Rect clip = tools->brush.Clip(inside);
    Rect line{inside.x - moved, inside.y, inside.width + moved, inside.height};
    float height = here.letters.size * here.scale * 1.2f, top = inside.y + (inside.height - height) / 2;
    auto draw = [&](float x, float width, float strength) {
        tools->brush.DrawBox({CaretColor, CaretColor, {0, 0, 0, 0}, 0, 1}, {x, top, width, height}, 1,
                             here.alpha * strength);
    };
    if (editing && Input::Marked())
        draw(line.x, before, MarkedStrength);
    DrawLabel(shown, here, line, here.letters.color, true);
    tools->brush.SetClip(clip);
    if (editing)
        draw(line.x + before, caretWidth, 1);
}

void Painter::DrawSlider(const Slider& slider, const Look& look, const Around& here, Rect place) {
    float s = here.scale, height = SliderTrack * s, knob = Knob * s;
    Rect track{place.x + knob / 2, place.y + (place.height - height) / 2, place.width - knob, height};
    float range = slider.highest - slider.lowest, part = range > 0 ? (slider.Value() - slider.lowest) / range : 0;
    float radius = SliderTrack / 2;
    tools->brush.DrawBox({{12, 17, 20}, {12, 17, 20}, {53, 67, 74}, radius, 1}, track, s, here.alpha);
    Rect filled = track;
    filled.width *= part;
    tools->brush.DrawBox({look.barTop, look.barBottom, {0, 0, 0, 0}, radius, 1}, filled, s, here.alpha);
    tools->brush.DrawBox({KnobColor, {214, 196, 150}, {20, 28, 34}, Knob / 2, 1},
                         {track.x + filled.width - knob / 2, place.y + (place.height - knob) / 2, knob, knob}, s,
                         here.alpha);
}

void Painter::DrawScrollbar(const Layout& layout, const Around& here, Rect place) {
    if (layout.ScrollRange() < 1)
        return;
    float view = place.height / here.scale,
          length = std::max(ShortestScrollbar, view * view / (view + layout.ScrollRange()));
    float top = (view - length) * layout.Scrolled() / layout.ScrollRange(), width = ScrollbarWidth * here.scale;
    tools->brush.DrawBox({ScrollbarColor, ScrollbarColor, {0, 0, 0, 0}, ScrollbarWidth / 2, 1},
                         {place.x + place.width - width - 1, place.y + top * here.scale, width, length * here.scale},
                         here.scale, here.alpha);
}
