#pragma once
#include <string>

// Counters that developers keep in text files of their own. A setting names each file; without the file there is
// nothing to count.
class Writer {
public:
    // Adds one to the number between the texts `before` and `after` in the file that the setting names.
    static void AddOne(const std::string& setting, const std::string& before = "", const std::string& after = "");
    static void WR(); // counts the starts of the game
};
