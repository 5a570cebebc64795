#pragma once
#include <cstdint>

// The two times of the game, in seconds since the start. Game time follows the scale, real time doesn't; a task can
// wait by either. Both only move between frames, and a driver can move them by hand, so that a run can be repeated.
class Clock {
public:
    static double Game() { return game; }
    static double Real() { return real; }
    static double FrameSeconds() { return frame; } // game time since the last frame
    static std::int64_t Frames() { return frames; }

    static float Scale() { return scale; }
    static void SetScale(float newScale); // 0 to 100

    static void NextFrame(double realSeconds);

    // The most seconds by which one frame advances game time, before the scale. So after a pause (the machine slept, a
    // debugger halted the game) the game goes on where it was instead of playing hours at once; what the player is owed
    // for the time away is counted in real time.
    static constexpr double LongestFrame = 1.0 / 3;
    // The machine's own clock, by which the window times its frames. It runs on while the machine sleeps.
    static double MachineSeconds();

private:
    static inline double game = 0, real = 0, frame = 0;
    static inline float scale = 1;
    static inline std::int64_t frames = 0;
};
