#pragma once
#include <cstdlib>
#include <optional>
#include <string>

// A variable of the environment, set for as long as this lives.
class Variable {
public:
    Variable(const char* name, const std::string& value) : name(name) {
        if (const char* old = std::getenv(name))
            before = old;
        setenv(name, value.c_str(), 1);
    }
    ~Variable() { before ? setenv(name, before->c_str(), 1) : unsetenv(name); }
    Variable(const Variable&) = delete;
    Variable& operator=(const Variable&) = delete;

private:
    const char* name;
    std::optional<std::string> before;
};
