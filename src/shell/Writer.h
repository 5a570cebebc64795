#pragma once
#include <string>

// Counters that developers keep in text files of their own. A setting names each file; without the file there is
// nothing to count.
class Writer {
public:
    // Adds one to the number that stands between the two texts.
    static void Raise(const std::string& setting, const std::string& before = "", const std::string& after = "");
    static void WR(); // starts of the game
};
