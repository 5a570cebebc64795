/*
 * Animates a stamp purely from the time since it was pressed. Press sets the look and the starting
 * time, and Update works out scale and opacity anew from the age, so a skipped frame does no harm
 * and a second Press simply starts over.
 */
#include "shell/Seal.h"
#include "engine/Clock.h"
#include "engine/Layouter.h"
#include <algorithm>

namespace {
// Durations in seconds.
constexpr double Falling = 0.12, Ringing = 0.5, Stays = 0.75, Fading = 0.25;
constexpr float FallsFrom = 1.7f, RingsTo = 2.1f;

struct SealLook {
    const char *mark, *style;
    bool rings;
};
// The seals, in the order of SealKind.
constexpr SealLook SealLooks[] = {{"Brush/破", "stamp seal-emblem", true},
                                  {"Brush/成", "stamp seal-jade", true},
                                  {"Brush/败", "stamp seal-ink quiet", false},
                                  {"Brush/赏", "stamp seal-gold", true}};

const Registered<Seal> registered{"Seal"};

// Runs from 0 to 1 and stays there, also before the phase begins: a negative time gives 0.
float PhaseProgress(double seconds, double of) {
    return static_cast<float>(std::clamp(seconds / of, 0.0, 1.0));
}
}

void Seal::Press(SealKind kind) {
    // The kind is the index into SealLooks, so a new SealKind needs its entry at the same
    // position.
    const SealLook& look = SealLooks[static_cast<std::size_t>(kind)];
    At("Mark").SetSprite(look.mark);
    Layouter::SetStyles(At("Mark"), look.style);
    Show("Ring", look.rings);
    pressed = Clock::Real();
    node.Show();
    // Sets the first frame at once; otherwise the end state of the previous press could show.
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
    float fallen = PhaseProgress(age, Falling), rung = PhaseProgress(age - Falling, Ringing);
    // The square makes the fall speed up: halfway through, the scale is 1.7 - 0.7 * 0.25 = 1.525,
    // and it lands at 1.
    At("Mark").SetScale(FallsFrom - (FallsFrom - 1) * fallen * fallen);
    At("Mark").SetAlpha(fallen * (1 - PhaseProgress(age - Stays, Fading)));
    // Here the square slows the movement down: halfway through, the ring already has 2.1 - 1.1 *
    // 0.25 = 1.825.
    At("Ring").SetScale(RingsTo - (RingsTo - 1) * (1 - rung) * (1 - rung));
    At("Ring").SetAlpha(fallen < 1 ? 0 : 1 - rung);
}
