#include "Builder.h"
#include <iostream>

// How many faults are printed: one wrong cell in a rule line is wrong in every row that it makes.
constexpr std::size_t MostFaultsPrinted = 20;

// tables SOURCES TARGET: writes the game's texts from the sources, unless they break a rule.
int main(int count, char** arguments) {
    if (count != 3) {
        std::cerr << "usage: tables SOURCES TARGET\n";
        return 2;
    }
    try {
        Builder builder(arguments[1]);
        builder.Build();
        auto faults = builder.Check();
        for (std::size_t i = 0; i < std::min(faults.size(), MostFaultsPrinted); i++)
            std::cerr << faults[i] << '\n';
        if (!faults.empty()) {
            std::cerr << "error: " << faults.size() << " faults in the tables; nothing was written\n";
            return 1;
        }
        builder.Write(arguments[2]);
    } catch (const std::exception& error) {
        std::cerr << "error: " << error.what() << '\n';
        return 1;
    }
}
