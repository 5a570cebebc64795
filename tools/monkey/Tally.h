#pragma once
#include "engine/Files.h"
#include <map>
#include <string>
#include <vector>

// Counts lines of text for a process and all its copies, one of which runs at a time. What a copy has counted is kept
// when it crashes.
class Tally {
public:
    Tally();
    ~Tally();
    Tally(const Tally&) = delete;
    Tally& operator=(const Tally&) = delete;

    int Add(const std::string& line); // returns how often it has been added now
    bool AddIfNew(const std::string& line) { return Count(line) == 0 && Add(line) == 1; }
    int Count(const std::string& line);
    std::vector<std::string> Lines(); // each once, sorted

private:
    void ReadOn();

    TemporaryFolder folder;
    int file;
    long read = 0; // bytes
    std::map<std::string, int> counts;
};
