#pragma once
#include <algorithm>
#include <functional>
#include <string>
#include <vector>

// A ranking, in the words that are shown.
struct Standings {
    struct Place {
        std::string name; // as its owner wrote it
        std::string note, value;
        bool own = false;
    };

    std::string heading;
    std::string empty; // shown when nobody is listed
    std::vector<Place> places = {};
    std::size_t mostListed = 100; // the most places that are listed; a player's own place is always told
    std::string kind = "输出排行";

    // The player's own place, from 1; 0 without one.
    int OwnPlace() const;
    std::string OwnLine() const;
    // The heading and the first `count` places, a line each, for the log.
    std::string Best(std::size_t count) const;
};

// The entries sorted by score, the best first. Equal ones keep their order.
template <class Entry, class Score>
std::vector<Entry> Ranked(std::vector<Entry> entries, Score score) {
    std::ranges::stable_sort(entries, std::greater(), score);
    return entries;
}

// The entries for which `counts` is true, sorted by score, the best first.
template <class Entry, class Counts, class Score>
std::vector<Entry> Ranked(std::vector<Entry> entries, Counts counts, Score score) {
    std::erase_if(entries, [&](const Entry& entry) { return !std::invoke(counts, entry); });
    return Ranked(std::move(entries), score);
}

// A player's area and level, followed by a tag that says more: "1区 Lv.255 [少林]".
std::string AreaAndLevel(std::string_view area, float level, const std::string& tag);
// Whether players of that area are in the same rankings as this game's. Test builds play in area 0, and are ranked
// among themselves.
bool IsRankedWithUs(int area);
