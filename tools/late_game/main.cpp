#include "LateGame.h"
#include "engine/Numbers.h"
#include <iostream>

namespace {

constexpr auto Usage = R"(Writes the save of a late role into a home folder, to look at panels with it.

  late_game DIR [LEVEL] [ITEM[=COUNT] …]

  late_game /tmp/late && ./drive --home /tmp/late     level 255, and a full bag
  late_game /tmp/late 100 面包=10 更名卡              level 100, and only these
)";

}

int main(int count, char** words) try {
    if (count < 2 || words[1][0] == '-') {
        std::cerr << Usage;
        return 2;
    }
    std::vector<std::string> items(words + 2, words + count);
    int level = 255;
    // An item's name can begin with a number, too.
    if (int number = items.empty() ? 0 : numbers::ParseInt(items[0]); number > 0 && items[0] == numbers::Text(number)) {
        level = number;
        items.erase(items.begin());
    }
    if (!WriteLateGame(words[1], items, level))
        throw std::runtime_error("the save can't be written");
    return 0;
} catch (const std::exception& error) {
    std::cerr << error.what() << "\n";
    return 1;
}
