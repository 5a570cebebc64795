#include "Bench.h"
#include <algorithm>
#include <chrono>
#include <cstdio>
#include <vector>

void Time(const std::string& name, const std::function<void()>& run, const std::string& input) {
    using Clock = std::chrono::steady_clock;
    constexpr auto patience = std::chrono::milliseconds(300);
    constexpr std::size_t fewest = 3;

    run();
    std::vector<double> times;
    for (auto end = Clock::now() + patience; times.size() < fewest || Clock::now() < end;) {
        auto start = Clock::now();
        run();
        times.push_back(std::chrono::duration<double, std::milli>(Clock::now() - start).count());
    }
    std::nth_element(times.begin(), times.begin() + times.size() / 2, times.end());
    std::printf("%10.4f ms  %s%s\n", times[times.size() / 2], name.c_str(),
                input.empty() ? "" : (": " + input).c_str());
    std::fflush(stdout);
}
