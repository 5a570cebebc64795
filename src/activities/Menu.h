#pragma once
#include "engine/DateTime.h"
#include <string>
#include <string_view>
#include <vector>

// The activities and their numbers, by which the setting "openActivities" lists them, too.
enum class Activity {
    MonthGift = 0,
    Power = 1,
    Hunt = 2,
    Rebate = 3,
    Packs = 4,
    Holiday = 5,
    GuildLeaders = 6,
    IngotOffering = 7,
    NineGrid = 9,
    Spending = 10,
    Xiangyang = 11,
    Puzzle = 13,
    Twilight = 14,
    Newcomers = 15,
    GoldOffering = 16,
    Endless = 17,
    Tower = 18,
    Vip = 19,
    Divine = 20,
    Membership = 23,
};

// The first week of a third of a month. The thirds begin on the 1st, the 11th and the 21st.
struct GiftWindow {
    static constexpr int Days = 7;
    DateTime first;
    std::string name; // "月初" or "月末"; "" in the middle third, which has no gifts
};
GiftWindow GiftWindowOf(DateTime now);

struct MenuEntry {
    Activity activity;
    bool shown;
    std::string name, when;
};
// Returns all activities with their state on the day `now`. `opened` lists the numbers of those that are shown in
// addition to the calendar's: "1,2,7".
std::vector<MenuEntry> MenuOf(DateTime now, std::string_view opened);
