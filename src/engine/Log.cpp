#include "engine/Log.h"
#include <iostream>
#include <set>

namespace {
std::set<std::string>& Errors() {
    static std::set<std::string> errors;
    return errors;
}
}

void Log::Info(const std::string& text) {
    std::clog << text << std::endl;
}

void Log::Error(const std::string& text) {
    if (Errors().insert(text).second)
        std::clog << "error: " << text << std::endl;
}

int Log::ErrorCount() {
    return static_cast<int>(Errors().size());
}
