#include "engine/Clock.h"
#include <algorithm>

namespace {
// After a pause (the phone slept, the debugger stopped) the game goes on where it was instead of playing hours at
// once; what the player is owed for the time away is counted in real time.
constexpr double LongestFrame = 1.0 / 3;
}

void Clock::SetScale(float newScale) {
    scale = std::clamp(newScale, 0.f, 100.f);
}

void Clock::NextFrame(double realSeconds) {
    real += realSeconds;
    frame = std::min(realSeconds, LongestFrame) * scale;
    game += frame;
    frames++;
}
