#pragma once
#include <compare>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

// The reading of a wall clock, to the second, without a time zone. A default one is the first day of the year 1.
//
//     if (now - lastVisit > 7 * DateTime::Day) …
//     log.exittime = now.Format("yyyy-MM-dd HH:mm");
class DateTime {
public:
    static constexpr std::int64_t Minute = 60, Hour = 60 * Minute, Day = 24 * Hour;

    DateTime() = default;
    DateTime(int year, int month, int day, int hour = 0, int minute = 0, int second = 0);
    // These convert from and to the seconds since 1970-01-01 00:00:00 on the same clock.
    static DateTime FromSeconds(std::int64_t seconds);
    std::int64_t Seconds() const { return seconds; }

    // What a clock in China shows at that moment, given in seconds since 1970 UTC. All dates of the game are readings
    // of this clock.
    static DateTime InChina(std::int64_t secondsSince1970) { return FromSeconds(secondsSince1970 + 8 * Hour); }

    // Reads year, month and day, and hour, minute and second as far as they are given, whatever separates the numbers:
    // "2022-09-03 18:19", "2022/9/3", "2022-9-3-18-19-39". Returns none when there is no such date.
    static std::optional<DateTime> Parse(std::string_view text);
    // Like Parse, but a text that is no date gives the first day of the year 1, which counts as long ago.
    static DateTime ParseOrZero(std::string_view text) { return Parse(text).value_or(DateTime()); }

    int Year() const;
    int Month() const; // 1 to 12
    int DayOfMonth() const;
    int HourOfDay() const;
    int MinuteOfHour() const;
    int SecondOfMinute() const;
    int DayOfWeek() const;     // 0 is Sunday
    DateTime Midnight() const; // the start of its day

    // Replaces yyyy, MM, dd, HH, mm and ss by numbers with leading zeros; M, d, H, m and s by numbers without.
    // Everything else is copied as it is.
    std::string Format(std::string_view pattern) const;

    DateTime operator+(std::int64_t more) const { return FromSeconds(seconds + more); }
    DateTime operator-(std::int64_t less) const { return FromSeconds(seconds - less); }
    std::int64_t operator-(DateTime earlier) const { return seconds - earlier.seconds; }
    auto operator<=>(const DateTime&) const = default;

private:
    std::int64_t seconds = -62135596800;
};
