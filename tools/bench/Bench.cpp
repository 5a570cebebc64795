/*
 * Provides the clock, the frame and the timing loop that the measurements share. Time repeats a
 * task, reads ProcessorTime around each run and prints the median.
 */
#include "Bench.h"
#include "engine/Scene.h"
#include "engine/Screen.h"
#include <algorithm>
#include <chrono>
#include <cstdio>
#include <ctime>
#include <vector>

double ProcessorTime() {
    timespec time{};
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
    return static_cast<double>(time.tv_sec) * 1e3 + static_cast<double>(time.tv_nsec) / 1e6;
}

void Frame() {
    Scene::Advance(FrameLength);
    Screen::Current()->Paint();
}

void Time(const std::string& name, const std::function<void()>& run, const std::string& input) {
    using Clock = std::chrono::steady_clock;
    constexpr auto patience = std::chrono::milliseconds(300);
    constexpr std::size_t fewest = 15;

    // The first run isn't counted, since it may fill caches that later runs find ready.
    run();
    std::vector<double> times;
    // Goes on until there are 15 runs and 300 ms have passed. A task of 50 ms thus runs 15 times,
    // for about 750 ms.
    for (auto end = Clock::now() + patience; times.size() < fewest || Clock::now() < end;) {
        double start = ProcessorTime();
        run();
        times.push_back(ProcessorTime() - start);
    }
    // Only the middle element has to be in its place, so a full sort isn't needed.
    std::nth_element(times.begin(), times.begin() + times.size() / 2, times.end());
    std::printf("%10.4f ms  %s%s\n", times[times.size() / 2], name.c_str(),
                input.empty() ? "" : (": " + input).c_str());
    std::fflush(stdout);
}
