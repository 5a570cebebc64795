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
    std::string empty; // what would fill it
    std::vector<Place> places = {};
    std::size_t longest = 100; // more aren't listed, but each knows his place
    std::string kind = "输出排行";

    // From 1; 0 without one.
    int OwnPlace() const;
    std::string OwnLine() const;
    // The heading and the first so many, a line each, for the log.
    std::string Best(std::size_t count) const;
};

// The best first; of two equals, the earlier one.
template <class Entry, class Score>
std::vector<Entry> Ranked(std::vector<Entry> entries, Score score) {
    std::ranges::stable_sort(entries, std::greater(), score);
    return entries;
}

// The same of those that count.
template <class Entry, class Counts, class Score>
std::vector<Entry> Ranked(std::vector<Entry> entries, Counts counts, Score score) {
    std::erase_if(entries, [&](const Entry& entry) { return !std::invoke(counts, entry); });
    return Ranked(std::move(entries), score);
}

// "1区 Lv.255 " and what else there is to say of somebody.
std::string Origin(std::string_view area, float level, const std::string& tag);
// Test builds play in area 0, and are ranked among themselves.
bool RankedWithUs(int area);
