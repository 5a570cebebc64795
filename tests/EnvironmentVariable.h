/*
 * Lets a test change the process's environment and puts the former state back when the scope ends,
 * however it is left.
 */
#pragma once
#include <cstdlib>
#include <optional>
#include <string>

// Sets an environment variable for as long as it lives.
class EnvironmentVariable {
public:
    EnvironmentVariable(const char* name, const std::string& value) : name(name) {
        // Copied before setenv runs, which may change the storage that getenv points to.
        if (const char* old = std::getenv(name))
            before = old;
        setenv(name, value.c_str(), 1);
    }
    // A variable that was unset before is removed again, not left behind empty.
    ~EnvironmentVariable() { before ? setenv(name, before->c_str(), 1) : unsetenv(name); }
    EnvironmentVariable(const EnvironmentVariable&) = delete;
    EnvironmentVariable& operator=(const EnvironmentVariable&) = delete;

private:
    // Only the pointer is kept, so the text must outlive this object, as a literal does.
    const char* name;
    std::optional<std::string> before;
};
