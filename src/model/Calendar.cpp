/*
 * Turns the server's clock into the game's schedule: holidays, boss and puzzle days, and the day
 * and week numbers that records hold. Apart from ServerTime, the functions take the time as an
 * argument, so a caller can read the clock once and get answers that agree. Weekly claims carry
 * their week number at the end of their key, which WeekSuffix writes and ForgetPastWeeks reads
 * back.
 */
#include "model/Calendar.h"
#include "engine/Lists.h"
#include "engine/Numbers.h"
#include "engine/Strings.h"
#include "model/Player.h"
#include "model/World.h"

namespace {
// Both days are included, and a holiday lies within one month. HolidayRate reads the rate from the
// name, so a new name needs one of the two numerals and must not contain the other by chance.
struct Holiday {
    int month, first, last;
    std::string_view name; // contains its rate, 三 or 六
};
// Holidays of the lunar calendar keep the dates on which they once fell.
// clang-format off
constexpr Holiday Holidays[] = {
    {1, 1, 1, "元旦六倍"}, {1, 18, 18, "腊八三倍"}, {1, 31, 31, "除夕六倍"},
    {2, 10, 17, "春节三倍"}, {2, 24, 25, "元宵三倍"},
    {3, 8, 8, "妇女节三倍"}, {3, 12, 12, "植树节三倍"}, {3, 15, 15, "消费者权益日三倍"},
    {4, 1, 1, "愚人节三倍"}, {4, 4, 6, "清明节三倍"}, {4, 22, 22, "地球日三倍"},
    {5, 1, 5, "劳动节三倍"}, {5, 8, 8, "母亲节三倍"}, {5, 18, 23, "Zorva六周年"},
    {6, 1, 1, "儿童节三倍"}, {6, 3, 3, "端午节三倍"}, {6, 8, 9, "端午节三倍"},
    {6, 10, 10, "父亲节三倍"}, {6, 23, 23, "奥林匹克日三倍"},
    {7, 1, 1, "建党节三倍"},
    {8, 1, 1, "建军节三倍"}, {8, 10, 10, "七夕节三倍"}, {8, 18, 18, "中元节三倍"},
    {9, 3, 3, "抗战胜利日三倍"}, {9, 10, 10, "教师节三倍"}, {9, 15, 17, "中秋节三倍"},
    {10, 1, 7, "国庆节三倍"}, {10, 14, 14, "重阳节三倍"},
    {11, 17, 17, "学生日三倍"},
    {12, 1, 1, "艾滋病日三倍"},
};
// clang-format on

// The week's number, counted from the first day of the year 1, which was a Monday.
int WeekOf(DateTime now) {
    // The division drops the part of a week that has passed, so the number changes as Monday
    // begins: 1 January 2024 is 738885 days after the start, which gives week 105555.
    return static_cast<int>((now - DateTime()) / (7 * DateTime::Day));
}
}

DateTime ServerTime() {
    return DateTime::InChina(Game().Now());
}

bool ClockIsSet(DateTime reading) {
    constexpr int FirstYear = 2018;
    return reading.Year() >= FirstYear;
}

DateTime CreatedAt(const Player& role, DateTime now) {
    const auto& days = role.log->signlist;
    // The sign list is expected to be in order of time, as only its first entry is read.
    return days.empty() ? now : DateTime::Parse(days.front()).value_or(now);
}

std::string DayKey(DateTime now) {
    return now.Format("yyyy-MM-dd");
}

bool HasSignedIn(const Player& role, DateTime now) {
    return Has(role.log->signlist, DayKey(now));
}

Weekday WeekdayOf(DateTime now) {
    return static_cast<Weekday>(now.DayOfWeek());
}

bool WorldBossInvades(DateTime now) {
    return WeekdayOf(now) == Weekday::Tuesday || WeekdayOf(now) == Weekday::Saturday;
}

bool WorldBoss(DateTime now) {
    // Looking at yesterday as well makes this true on Tuesday, Wednesday, Saturday and Sunday.
    return WorldBossInvades(now) || WorldBossInvades(now - DateTime::Day);
}

bool FiveChessPass(DateTime now) {
    Weekday day = WeekdayOf(now);
    return day == Weekday::Monday || day == Weekday::Wednesday || day == Weekday::Friday;
}

int DayNumber(DateTime time) {
    // 17 August 2020 is day 7, so dividing by 7 gives the boss's week.
    return static_cast<int>((time - DateTime(2020, 8, 10)) / DateTime::Day);
}

std::string_view HolidayOf(DateTime now) {
    int day = now.DayOfMonth();
    for (const Holiday& holiday : Holidays)
        if (holiday.month == now.Month() && holiday.first <= day && day <= holiday.last)
            return holiday.name;
    return "";
}

int HolidayRate(DateTime now) {
    std::string_view name = HolidayOf(now);
    // The anniversary in May has no 倍 in its name, but its 六 still makes it 6.
    return Contains(name, "三") ? 3 : Contains(name, "六") ? 6 : 0;
}

std::string WeekSuffix(DateTime now) {
    return "_" + numbers::Text(WeekOf(now));
}

void ForgetPastWeeks(std::vector<std::string>& keys, DateTime now) {
    // This is 102737. The limit protects keys that end in an underscore and a small number of
    // another meaning, such as "_3".
    const int first = WeekOf(DateTime(1970, 1, 1)); // a smaller number is no week
    std::erase_if(keys, [&](std::string_view key) {
        std::size_t mark = key.rfind('_');
        // A key without an underscore counts as week 0 and so is kept.
        int week = mark == key.npos ? 0 : numbers::ParseInt(key.substr(mark + 1));
        return week >= first && week < WeekOf(now);
    });
}
