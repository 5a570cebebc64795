/*
 * Converts between a count of seconds and the fields of a calendar date. Only the count is stored;
 * each field is computed from it when asked for, the date by std::chrono and the time of day by a
 * remainder. FromSeconds keeps the count between the years 1 and 9999, and adding or subtracting
 * seconds goes through it, so results stop at those ends. The constructor from fields expects a
 * date that exists; Parse makes sure of that before calling it.
 */
#include "engine/DateTime.h"
#include <algorithm>
#include <array>
#include <charconv>
#include <chrono>

using namespace std::chrono;

namespace {

constexpr std::int64_t LastSecond = 253402300799; // of the year 9999

year_month_day DateOf(std::int64_t seconds) {
    // Rounds down, also before 1970: second -1 belongs to 1969-12-31.
    return floor<days>(sys_seconds(std::chrono::seconds(seconds)));
}

int SecondOfDay(std::int64_t seconds) {
    // In C++ the remainder of a negative number is negative, hence the added day: -1 gives 86399,
    // which is 23:59:59 of the day before.
    return static_cast<int>((seconds % DateTime::Day + DateTime::Day) % DateTime::Day);
}

bool IsDigit(char c) {
    return c >= '0' && c <= '9';
}

}

DateTime::DateTime(int year, int month, int day, int hour, int minute, int second) {
    auto date = sys_days(year_month_day(std::chrono::year(year), std::chrono::month(month), std::chrono::day(day)));
    seconds = date.time_since_epoch().count() * Day + hour * Hour + minute * Minute + second;
}

DateTime DateTime::FromSeconds(std::int64_t seconds) {
    DateTime result;
    // A default DateTime holds the earliest second, so it serves as the lower bound here.
    result.seconds = std::clamp(seconds, result.seconds, LastSecond);
    return result;
}

std::optional<DateTime> DateTime::Parse(std::string_view text) {
    std::array<int, 6> parts{};
    std::size_t count = 0;
    // Every character that isn't a digit only separates, a minus too. Reading stops after six
    // numbers and ignores the rest; parts that aren't given stay 0.
    for (std::size_t i = 0; i < text.size() && count < parts.size();) {
        if (!IsDigit(text[i])) {
            i++;
            continue;
        }
        auto [end, error] = std::from_chars(text.data() + i, text.data() + text.size(), parts[count++]);
        // The number starts with a digit, so this can only be one too large for an int.
        if (error != std::errc{})
            return std::nullopt;
        i = end - text.data();
    }
    auto [year, month, day, hour, minute, second] = parts;
    // The ranges are checked before std::chrono sees the numbers, because its month and day types
    // don't reliably hold values above 255.
    if (count < 3 || year < 1 || year > 9999 || month < 1 || month > 12 || day < 1 || day > 31 || hour > 23 ||
        minute > 59 || second > 59)
        return std::nullopt;
    // Refuses days that their month doesn't have, such as February 30.
    if (!year_month_day(std::chrono::year(year), std::chrono::month(month), std::chrono::day(day)).ok())
        return std::nullopt;
    return DateTime(year, month, day, hour, minute, second);
}

int DateTime::Year() const {
    return static_cast<int>(DateOf(seconds).year());
}

int DateTime::Month() const {
    return static_cast<int>(static_cast<unsigned>(DateOf(seconds).month()));
}

int DateTime::DayOfMonth() const {
    return static_cast<int>(static_cast<unsigned>(DateOf(seconds).day()));
}

int DateTime::HourOfDay() const {
    return static_cast<int>(SecondOfDay(seconds) / Hour);
}

int DateTime::MinuteOfHour() const {
    return static_cast<int>(SecondOfDay(seconds) / Minute % 60);
}

int DateTime::SecondOfMinute() const {
    return SecondOfDay(seconds) % 60;
}

int DateTime::DayOfWeek() const {
    return static_cast<int>(weekday(floor<days>(sys_seconds(std::chrono::seconds(seconds)))).c_encoding());
}

DateTime DateTime::Midnight() const {
    return *this - SecondOfDay(seconds);
}

std::string DateTime::Format(std::string_view pattern) const {
    std::string text;
    for (std::size_t i = 0; i < pattern.size();) {
        char letter = pattern[i];
        // Takes a run of equal characters at a time. In the last run nothing else is found, and
        // the minimum turns npos into the end of the pattern.
        std::size_t length = std::min(pattern.find_first_not_of(letter, i), pattern.size()) - i;
        int value = letter == 'y'   ? Year()
                    : letter == 'M' ? Month()
                    : letter == 'd' ? DayOfMonth()
                    : letter == 'H' ? HourOfDay()
                    : letter == 'm' ? MinuteOfHour()
                    : letter == 's' ? SecondOfMinute()
                                    : -1;
        // -1 marks a character that stands for no field; its run is copied.
        if (value < 0) {
            text.append(length, letter);
        } else {
            std::string digits = std::to_string(value);
            // The run gives the least number of digits and cuts nothing: for 2022, "yy" still
            // gives "2022", while "MM" turns 9 into "09".
            if (digits.size() < length)
                text.append(length - digits.size(), '0');
            text += digits;
        }
        i += length;
    }
    return text;
}
