#include "engine/Log.h"
#include <chrono>
#include <ctime>
#include <iomanip>
#include <iostream>
#include <map>
#include <mutex>

namespace {
// The game server has many threads. The game has a second one, on which its lands are painted.
std::mutex guard;

using Clock = std::chrono::steady_clock;
constexpr std::chrono::minutes Silence{10}; // after which the same error is printed again

// Each error, with the time at which it was last printed.
std::map<std::string, Clock::time_point>& Errors() {
    static std::map<std::string, Clock::time_point> errors;
    return errors;
}

std::ostream& Out() {
    std::clog.clear(); // or it would stay silent after a full disk
    return std::clog;
}
}

void Log::Info(const std::string& text) {
    std::lock_guard lock(guard);
    Out() << text << std::endl;
}

void Log::Error(const std::string& text) {
    std::lock_guard lock(guard);
    auto [error, isNew] = Errors().try_emplace(text, Clock::now());
    if (!isNew && Clock::now() - error->second < Silence)
        return;
    error->second = Clock::now();
    std::time_t now = std::time(nullptr);
    std::tm here{};
    localtime_r(&now, &here);
    Out() << std::put_time(&here, "%F %T ") << "error: " << text << std::endl;
}

int Log::ErrorCount() {
    std::lock_guard lock(guard);
    return static_cast<int>(Errors().size());
}

std::vector<std::string> Log::TakeErrors() {
    std::lock_guard lock(guard);
    std::vector<std::string> taken;
    for (const auto& [text, told] : Errors())
        taken.push_back(text);
    Errors().clear();
    return taken;
}
