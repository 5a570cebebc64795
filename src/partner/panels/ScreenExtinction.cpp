/*
 * Turns a typed colour code into the colour of the screen and keeps the time of day on its button.
 */
#include "engine/Controls.h"
#include "engine/Strings.h"
#include "partner/Words.h"

namespace partner {
namespace {

// The blank screen behind which the partner fights on: one colour and a clock.
class ScreenExtinction : public Component {
public:
    void Start() override {
        At("InputField").Get<InputField>()->onEndEdit.Add([this](const std::string& typed) { Paint(typed); });
    }
    void Shown() override { Run(KeepTime()); }

private:
    void Paint(const std::string& typed) {
        // The # may be typed or left out: "ff0000" and "#ff0000" give the same red. Text that
        // can't be parsed leaves the colour alone.
        if (Color color; Color::Parse("#" + Replace(Trim(typed), "#", ""), color))
            node.Get<Image>()->SetColor({color.red, color.green, color.blue});
    }
    Task KeepTime() {
        while (true) {
            SetText("Button", LocalTime("%H:%M"));
            // Real seconds, so a faster game clock doesn't change the pace.
            co_await RealSeconds(1);
        }
    }
};

const Registered<ScreenExtinction> registered{"ScreenExtinction"};

}
}
