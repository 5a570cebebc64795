/*
 * Advances real time by the whole frame and game time by a capped and scaled one, so a scale of 0
 * halts only game time.
 */
#include "engine/Clock.h"
#include <algorithm>
#include <ctime>

void Clock::SetScale(float newScale) {
    scale = std::clamp(newScale, 0.f, 100.f);
}

void Clock::NextFrame(double realSeconds) {
    real += realSeconds;
    // The cap comes before the scale: a frame of 2 s at scale 3 gives 1/3 · 3 = 1 s.
    frame = std::min(realSeconds, LongestFrame) * scale;
    game += frame;
    frames++;
}

double Clock::MachineSeconds() {
    timespec now{};
    clock_gettime(CLOCK_BOOTTIME, &now);
    return static_cast<double>(now.tv_sec) + static_cast<double>(now.tv_nsec) / 1e9;
}
