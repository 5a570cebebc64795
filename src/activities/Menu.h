#pragma once
#include "engine/DateTime.h"
#include <string>
#include <string_view>
#include <vector>

// The activities by their numbers, which the setting "openActivities" names too.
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

// The first seven days of the third of the month that a day lies in.
struct GiftWindow {
    static constexpr int Days = 7;
    DateTime first;
    std::string name; // "月初" or "月末"; the middle one has no gift and no name
};
GiftWindow GiftWindowOf(DateTime now);

struct MenuEntry {
    Activity activity;
    bool shown;
    std::string name, when;
};
// Every activity as it stands that day. `opened` lists the numbers of those shown beside the calendar's: "1,2,7".
std::vector<MenuEntry> MenuOf(DateTime now, std::string_view opened);
