#include "LateGame.h"
#include <iostream>

// Writes the save of a late role into a home folder, to look at panels with it. The bag is full, or holds what is named:
//
//     build/dev/bin/late_game /tmp/late && ./drive --home /tmp/late
//     build/dev/bin/late_game /tmp/late 面包=10 更名卡
int main(int count, char** words) {
    if (count >= 2 && WriteLateGame(words[1], {words + 2, words + count}))
        return 0;
    std::cerr << (count >= 2 ? "The save can't be written.\n" : "The folder for the save is missing.\n");
    return 1;
}
