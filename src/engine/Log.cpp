#include "engine/Log.h"
#include <iostream>
#include <mutex>
#include <set>

namespace {
// The game server has many threads. The game has a second one, on which its lands are painted.
std::mutex guard;

std::set<std::string>& Errors() {
    static std::set<std::string> errors;
    return errors;
}
}

void Log::Info(const std::string& text) {
    std::lock_guard lock(guard);
    std::clog << text << std::endl;
}

void Log::Error(const std::string& text) {
    std::lock_guard lock(guard);
    if (Errors().insert(text).second)
        std::clog << "error: " << text << std::endl;
}

int Log::ErrorCount() {
    std::lock_guard lock(guard);
    return static_cast<int>(Errors().size());
}

std::vector<std::string> Log::TakeErrors() {
    std::lock_guard lock(guard);
    std::vector<std::string> taken(Errors().begin(), Errors().end());
    Errors().clear();
    return taken;
}
