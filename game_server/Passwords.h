#pragma once
#include <string>

// Passwords are kept as salted hashes only.
class Passwords {
public:
    static std::string Hash(const std::string& password);
    static bool Matches(const std::string& password, const std::string& hash);
    // Whether the hash was made at another cost than today's.
    static bool IsOutdated(const std::string& hash);
    // Compares secrets that the settings hold as they are. It takes as long for a wrong one as for the right one,
    // unless their lengths differ.
    static bool AreEqualSecrets(const std::string& one, const std::string& other);

    static std::string NewToken();
};
