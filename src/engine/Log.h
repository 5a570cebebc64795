#pragma once
#include <string>
#include <vector>

// The developer's log, on standard error. Never write a password, a token or a whole save.
class Log {
public:
    static void Info(const std::string& text);
    // Reports that something is wrong, though the game goes on. The same text is printed again after ten minutes at the
    // earliest.
    static void Error(const std::string& text);
    static int ErrorCount(); // different errors since the last TakeErrors
    // Returns the errors printed so far and forgets them: if they happen again, they are printed again.
    static std::vector<std::string> TakeErrors();
};
