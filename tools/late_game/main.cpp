#include "LateGame.h"
#include "engine/Numbers.h"
#include <iostream>

// Writes the save of a late role into a home folder, to look at panels with it. The bag is full, or holds what is named;
// a number is the role's level:
//
//     build/dev/bin/late_game /tmp/late && ./drive --home /tmp/late
//     build/dev/bin/late_game /tmp/late 100 面包=10 更名卡
int main(int count, char** words) {
    std::vector<std::string> items(words + std::min(count, 2), words + count);
    int level = 255;
    // An item's name can begin with a number, too.
    if (int number = items.empty() ? 0 : numbers::ParseInt(items[0]); number > 0 && items[0] == numbers::Text(number)) {
        level = number;
        items.erase(items.begin());
    }
    if (count >= 2 && WriteLateGame(words[1], items, level))
        return 0;
    std::cerr << (count >= 2 ? "The save can't be written.\n" : "The folder for the save is missing.\n");
    return 1;
}
