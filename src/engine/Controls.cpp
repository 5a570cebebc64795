/*
 * Holds the state of the controls and reports its changes. The setters hand a value, clamped where
 * it has a range, to Change, which stores it and tells the object only if it differs. For toggles,
 * dropdowns and sliders, Set then calls the listeners, while SetQuietly stops before that. Copying
 * takes over values but no listeners. A dropdown also builds its open list as separate objects
 * below the root, and a scroll view converts between positions and distances.
 */
#include "engine/Controls.h"
#include "engine/Input.h"
#include "engine/Layouter.h"
#include "engine/Screen.h"
#include <algorithm>

namespace {

// Sets the value and returns whether it changed.
template <class T>
bool Change(T& value, T newValue, Object& node) {
    if (value == newValue)
        return false;
    value = std::move(newValue);
    node.LookChanged();
    return true;
}

}

void Image::SetSprite(std::string_view path) {
    Change(sprite, std::string(path), node);
}

void Image::SetColor(Color newColor) {
    Change(color, newColor, node);
}

void Image::SetFill(float part) {
    Change(fill, std::clamp(part, 0.f, 1.f), node);
}

void Image::CopyFrom(const Component& original) {
    const auto& from = static_cast<const Image&>(original);
    sprite = from.sprite;
    color = from.color;
    fill = from.fill;
}

void Control::SetInteractable(bool can) {
    Change(interactable, can, node);
}

void Control::CopyFrom(const Component& original) {
    interactable = static_cast<const Control&>(original).interactable;
}

void Button::Press() {
    if (!IsInteractable() || !node.IsAlive())
        return;
    onClick.Call();
}

void Toggle::Set(bool value) {
    if (SetQuietly(value))
        onChange.Call(on);
}

bool Toggle::SetQuietly(bool value) {
    return Change(on, value, node);
}

void Toggle::CopyFrom(const Component& original) {
    Control::CopyFrom(original);
    const auto& from = static_cast<const Toggle&>(original);
    on = from.on;
}

void Dropdown::SetOptions(std::vector<std::string> texts) {
    Change(options, std::move(texts), node);
    // Brings the index into the new list: index 4 with three options becomes 2, and an empty list
    // gives 0. `onChange` isn't called, even if the index moves.
    SetQuietly(index);
}

void Dropdown::Open() {
    Close();
    choice = &node.Root().CreateFrom("Engine/Choice");
    // The pattern is cloned once per option and then destroyed, so that only the real options
    // remain.
    Object& pattern = choice->At("Options/Option");
    for (int i = 0; i < static_cast<int>(options.size()); i++) {
        Object& option = pattern.Clone();
        // The number makes each name unique; the chosen option is found by it below.
        option.name += std::to_string(i);
        option.SetText(options[i]);
        if (i == index)
            Layouter::SetStyles(option, "chosen");
        option.OnClick([this, i] {
            // Closing comes first: if a listener of `onChange` opens the list anew, a later Close
            // would take that one away.
            Close();
            Set(i);
        });
    }
    pattern.Destroy();
    choice->At("Beside").OnClick([this] { Close(); });
    // The options are new, so they are laid out before the chosen one is brought into view.
    Screen::Arrange();
    if (Object* present = choice->Find("Options/Option" + std::to_string(index)))
        Input::BringIntoView(*present);
}

void Dropdown::Close() {
    // The pointer is cleared before the list is destroyed, so a further Close finds nothing to do.
    if (Object* open = std::exchange(choice, nullptr))
        open->Destroy();
}

void Dropdown::Hidden() {
    // The list hangs below the root and not below this object, so hiding the dropdown wouldn't
    // take it along.
    Close();
}

void Dropdown::Set(int value) {
    if (SetQuietly(value))
        onChange.Call(index);
}

bool Dropdown::SetQuietly(int value) {
    // Never below 0, since std::clamp needs an upper bound that isn't under the lower one. Without
    // options the index is 0.
    int last = std::max(0, static_cast<int>(options.size()) - 1);
    return Change(index, std::clamp(value, 0, last), node);
}

void Dropdown::CopyFrom(const Component& original) {
    Control::CopyFrom(original);
    const auto& from = static_cast<const Dropdown&>(original);
    options = from.options;
    index = from.index;
}

void InputField::Set(std::string value) {
    // Takes the value as it is: `maxCharacters` isn't applied here.
    Change(text, std::move(value), node);
}

void InputField::CopyFrom(const Component& original) {
    Control::CopyFrom(original);
    const auto& from = static_cast<const InputField&>(original);
    masked = from.masked;
    selectsOnPress = from.selectsOnPress;
    maxCharacters = from.maxCharacters;
    placeholder = from.placeholder;
    text = from.text;
}

void Slider::Set(float newValue) {
    // Listeners get the clamped value, and hear nothing if clamping leads back to the old one: at
    // 1 in a range of 0 to 1, Set(5) is silent.
    if (SetQuietly(newValue))
        onChange.Call(value);
}

bool Slider::SetQuietly(float newValue) {
    // The bounds are public fields and may cross while they are being set; the value is then
    // `lowest`.
    return Change(value, std::clamp(newValue, lowest, std::max(lowest, highest)), node);
}

void Slider::CopyFrom(const Component& original) {
    Control::CopyFrom(original);
    const auto& from = static_cast<const Slider&>(original);
    lowest = from.lowest;
    highest = from.highest;
    value = from.value;
}

float ScrollView::Position() const {
    const Layout& layout = node.layout();
    // Contents that fit have no range to scroll, which would mean a division by zero; they count
    // as being at the top.
    return layout.ScrollRange() > 0 ? layout.Scrolled() / layout.ScrollRange() : 0;
}

void ScrollView::ScrollTo(float position) {
    // A view at its end follows its contents by itself, so a log can gain many lines at the cost of one layout.
    if (position >= 1 && Position() >= 1)
        return;
    // How far there is to go depends on contents that may just have changed.
    Screen::Arrange();
    // With a range of 400 units, position 0.25 scrolls to 100.
    Layouter::Scroll(node, position * node.layout().ScrollRange());
}
