#pragma once
#include <string>

// Passwords are kept as salted hashes only.
class Passwords {
public:
    static std::string Hash(const std::string& password);
    static bool Match(const std::string& password, const std::string& hash);
    // Whether it was made at another cost than today's.
    static bool IsOutdated(const std::string& hash);
    // For secrets that the settings hold as they are: takes as long for a wrong one as for a right one.
    static bool Same(const std::string& one, const std::string& other);

    static std::string NewToken();
};
