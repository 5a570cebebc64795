#include "LateGame.h"
#include <iostream>

// Writes the save of a late role with a full bag into a home folder, to look at panels with it:
//
//     build/dev/bin/late_game /tmp/late && ./drive --home /tmp/late
int main(int count, char** words) {
    if (count == 2 && WriteLateGame(words[1]))
        return 0;
    std::cerr << (count == 2 ? "The save can't be written.\n" : "The folder for the save is missing.\n");
    return 1;
}
