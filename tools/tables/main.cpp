#include "Builder.h"
#include <iostream>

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
        for (const std::string& fault : faults)
            std::cerr << fault << '\n';
        if (!faults.empty()) {
            std::cerr << "error: " << faults.size() << " faults in the tables; nothing was written\n";
            return 1;
        }
        builder.Write(arguments[2]);
    } catch (const SourceError& error) {
        std::cerr << "error: " << error.what() << '\n';
        return 1;
    }
}
