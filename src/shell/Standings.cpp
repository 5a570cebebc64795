/*
 * Puts a ranking into words and finds the player's own place in it. The order of `places` is the
 * ranking itself: a place's number is its index plus 1, and nothing here sorts.
 */
#include "shell/Standings.h"
#include "engine/Numbers.h"
#include "engine/Strings.h"
#include "model/Tags.h"
#include "model/World.h"

int Standings::OwnPlace() const {
    auto own = std::ranges::find(places, true, &Place::own);
    return own == places.end() ? 0 : static_cast<int>(own - places.begin()) + 1;
}

std::string Standings::OwnLine() const {
    int own = OwnPlace();
    return own ? "当前" + kind + "第 " + numbers::Text(own) + " 名" : "你还没有上榜";
}

std::string Standings::Best(std::size_t count) const {
    std::string text = heading;
    // Takes fewer lines if the ranking is shorter than `count`. Line breaks in a value become
    // spaces, to keep each place on its own line.
    for (std::size_t i = 0; i < std::min(count, places.size()); i++)
        text += "\n第" + std::to_string(i + 1) + "名 " + places[i].note + Untagged(places[i].name) + " " +
                Replace(places[i].value, "\n", " ");
    return text;
}

std::string AreaAndLevel(std::string_view area, float level, const std::string& tag) {
    return Untagged(area) + "区 Lv." + numbers::Text(numbers::ToInt(level)) + " " + tag;
}

bool IsRankedWithUs(int area) {
    // Both sides must agree: area 3 in a normal build compares false with false and is ranked;
    // area 0 there is not.
    return (area == 0) == Game().TestVersion();
}
