#include "shell/Seal.h"
#include "engine/Clock.h"
#include "engine/Layouter.h"
#include <algorithm>

namespace {
// Seconds
constexpr double Falling = 0.12, Ringing = 0.5, Stays = 0.75, Fading = 0.25;
constexpr float FallsFrom = 1.7f, RingsTo = 2.1f;

struct Cut {
    const char *mark, *style;
    bool rings;
};
// In the order of Feat.
constexpr Cut Cuts[] = {{"Brush/破", "stamp seal-emblem", true},
                        {"Brush/成", "stamp seal-jade", true},
                        {"Brush/败", "stamp seal-ink quiet", false},
                        {"Brush/赏", "stamp seal-gold", true}};

const Registered<Seal> registered{"Seal"};

float Part(double seconds, double of) {
    return static_cast<float>(std::clamp(seconds / of, 0.0, 1.0));
}
}

void Seal::Press(Feat feat) {
    const Cut& cut = Cuts[static_cast<std::size_t>(feat)];
    At("Mark").SetSprite(cut.mark);
    Layouter::SetStyles(At("Mark"), cut.style);
    Show("Ring", cut.rings);
    pressed = Clock::Real();
    node.Show();
    Update();
}

void Seal::Destroyed() {
    if (instance == this)
        instance = nullptr;
}

void Seal::Update() {
    double age = Clock::Real() - pressed;
    if (age >= Stays + Fading)
        return node.Hide();
    float fallen = Part(age, Falling), rung = Part(age - Falling, Ringing);
    At("Mark").SetScale(FallsFrom - (FallsFrom - 1) * fallen * fallen);
    At("Mark").SetAlpha(fallen * (1 - Part(age - Stays, Fading)));
    At("Ring").SetScale(RingsTo - (RingsTo - 1) * (1 - rung) * (1 - rung));
    At("Ring").SetAlpha(fallen < 1 ? 0 : 1 - rung);
}
