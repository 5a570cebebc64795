/*
 * Works out a toast's place and opacity from its age in real time. Shown notes the start and calls
 * Update at once, so the toast begins low and transparent.
 */
#include "shell/showROLL.h"
#include "engine/Clock.h"
#include <algorithm>

namespace {
constexpr double Life = 3.6; // real seconds: enough for the last of five to have its turn
constexpr double RiseTime = 0.2, FadeTime = 0.4;
constexpr float Height = 28;
const Registered<showROLL> registered{"showROLL"};
}

void showROLL::Shown() {
    born = Clock::Real();
    node.ToFront();
    Update();
}

void showROLL::Update() {
    double age = Clock::Real() - born;
    if (age >= Life) {
        node.Hide();
        return;
    }
    double risen = std::min(age / RiseTime, 1.0);
    // After 0.1 seconds `risen` is 0.5 and the offset 0.25 * 28 = 7.
    node.SetOffset({0, static_cast<float>((1 - risen) * (1 - risen) * Height)});
    node.SetAlpha(static_cast<float>(std::min({risen, (Life - age) / FadeTime, 1.0})));
}
