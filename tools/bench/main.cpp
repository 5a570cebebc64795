/*
 * Runs the benchmarks named on the command line in the order given, or the whole table when there
 * are none.
 */
#include "Bench.h"
#include <iostream>
#include <map>
#include <string>
#include <vector>

// `bench` measures everything, `bench engine game` two parts.
int main(int count, char** words) {
    const std::map<std::string, void (*)()> parts = {{"bag", MeasureBag},       {"battle", MeasureBattle},
                                                     {"engine", MeasureEngine}, {"game", MeasureGame},
                                                     {"rules", MeasureRules},   {"server", MeasureServer}};
    std::vector<std::string> wanted(words + 1, words + count);
    // The map is sorted, so without words the parts run in alphabetical order.
    if (wanted.empty())
        for (const auto& [name, measure] : parts)
            wanted.push_back(name);
    for (const auto& name : wanted) {
        auto part = parts.find(name);
        // Names are checked one by one, so parts before an unknown name have already been measured
        // when the program ends with 1.
        if (part == parts.end()) {
            std::cerr << "there is no part " << name << "\n";
            return 1;
        }
        part->second();
    }
}
