/*
 * Lets the player set the screen width with a slider or return to the usual one; both ways go
 * through Choose, which then refreshes the slider and the number from ScreenWidth.
 */
#include "engine/Controls.h"
#include "engine/Numbers.h"
#include "shell/ScreenWidth.h"
#include <cmath>

namespace {
// The window in which the player slides the picture wider or narrower.
class WidthSlider : public Component {
public:
    void Start() override {
        Bar().onChange.Add([this](float width) { Choose(numbers::ToInt(std::round(width))); });
        OnClick("Usual", [this] { Choose(ScreenWidth::Usual); });
    }
    void Shown() override {
        // Set quietly because Shown also runs from the slider's own change handler, which would
        // otherwise call Choose again.
        Bar().SetQuietly(static_cast<float>(ScreenWidth::Current()));
        SetText("Text", numbers::Text(ScreenWidth::Current()));
    }

private:
    Slider& Bar() { return *At("Slider").Get<Slider>(); }
    void Choose(int width) {
        ScreenWidth::Choose(width);
        Shown();
    }
};

const Registered<WidthSlider> registered{"WidthSlider"};
}
