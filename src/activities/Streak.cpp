#include "activities/Streak.h"
#include "engine/Lists.h"
#include "engine/Numbers.h"

namespace {
// The key of a streak's claim. Its time of day tells it from the mark that every seventh sign-in leaves.
std::string MarkOf(DateTime day) {
    return day.Format(LogSetting::timeformat) + "签到神装";
}

int DaysInARow(const Player& role) {
    const auto& list = role.log->signlist;
    int days = 0;
    std::optional<DateTime> later;
    // The list begins with the role's creation, which is no sign-in.
    for (auto index = std::ssize(list) - 1; index > 0 && days < StreakDays; index--, days++) {
        auto day = DateTime::Parse(list[index]);
        if (!day || (later && ((*later - *day) / DateTime::Day != 1 || Has(role.active, MarkOf(*day)))))
            break;
        later = day;
    }
    return days;
}
}

Streak StreakOf(const Player& role) {
    const Rewards materials{{"玄星石", 100}, {"极冰石胆", 20}};
    Streak streak{DaysInARow(role), {.title = "连续登陆", .key = "", .rewards = materials}};
    if (streak.days > 0)
        streak.claim.key = MarkOf(*DateTime::Parse(role.log->signlist.back()));
    if (streak.days < StreakDays)
        streak.claim.refusal = "连续签到得神装\n再签到" + numbers::Text(StreakDays - streak.days) +
                               "天可获得天玄星石 * 100 + 极冰石胆 * 20";
    streak.claim.thanks = "连续七天签到获得" + RewardsText(materials, "\n连续七天签到获得");
    return streak;
}
