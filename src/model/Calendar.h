#pragma once
#include "engine/DateTime.h"
#include <string>
#include <vector>

class Player;

// What the server's date means to the game.

// The server's date and time, as of its last reply.
DateTime ServerTime();
// Whether the server has set the clock that shows this time. A clock that was never set shows a year before the game
// existed.
bool ClockIsSet(DateTime reading);

// When the role was made, by the first entry of its sign list; `now` when that is no date.
DateTime CreatedAt(const Player& role, DateTime now);
// The date as the sign list holds it: "2026-01-05".
std::string DayKey(DateTime now);
bool HasSignedIn(const Player& role, DateTime now);

// The days of the week, numbered as by DateTime::DayOfWeek.
enum class Weekday { Sunday, Monday, Tuesday, Wednesday, Thursday, Friday, Saturday };
Weekday WeekdayOf(DateTime now);

// Whether the twilight boss invades on that day: on Tuesdays and Saturdays. Its rewards are paid on the day after.
bool WorldBossInvades(DateTime now);
bool WorldBoss(DateTime now); // whether it is a day of the twilight boss or of its rewards
// The hour from which the contest of the camps can be fought, once a day.
inline constexpr int ContestHour = 18;
// Whether the flipping puzzle is open: on Mondays, Wednesdays and Fridays.
bool FiveChessPass(DateTime now);

// The day's number, as the record of the city's boss and the role's twilight claims hold it. Day 0 was a Monday, on
// which that boss's weeks begin.
int DayNumber(DateTime time);
// The time from one opening of the guild's boss to the next.
inline constexpr std::int64_t GuildBossInterval = 5 * DateTime::Day;

// The day's holiday with its rate, such as "国庆节三倍"; empty on an ordinary day.
std::string_view HolidayOf(DateTime now);
// What the day adds to the multiplier of the sign-in: 0, 3 or 6.
int HolidayRate(DateTime now);

// The ending of a weekly claim's key: "_105555". A week begins on Monday.
std::string WeekSuffix(DateTime now);
// Removes the weekly claims' keys of past weeks.
void ForgetPastWeeks(std::vector<std::string>& keys, DateTime now);
