#pragma once
#include <string>
#include <vector>

// The developer's log, on standard error. Never write a password, a token or a whole save.
class Log {
public:
    static void Info(const std::string& text);
    // Something is wrong and the game goes on. The same text is printed again after ten minutes at the earliest; a run
    // can ask how many there were.
    static void Error(const std::string& text);
    static int ErrorCount();
    // Those printed so far. From now on they are printed again.
    static std::vector<std::string> TakeErrors();
};
