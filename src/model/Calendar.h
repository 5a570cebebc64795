#pragma once
#include "engine/DateTime.h"
#include <string>
#include <vector>

class Player;

// What the server's date means to the game.

// The wall clock of the server, as it was last heard.
DateTime ServerTime();
// False for a reading older than the game: that of a clock which the server has never set.
bool ClockIsSet(DateTime reading);

// When the role was made, by the first entry of its sign list; `now` when that is no date.
DateTime CreatedAt(const Player& role, DateTime now);
// The date as that list holds it: "2026-01-05".
std::string DayKey(DateTime now);
bool HasSignedIn(const Player& role, DateTime now);

// As DateTime::DayOfWeek counts them.
enum class Weekday { Sunday, Monday, Tuesday, Wednesday, Thursday, Friday, Saturday };
Weekday WeekdayOf(DateTime now);

// The twilight boss invades on Tuesday and Saturday; the day after each is for its rewards.
bool WorldBossInvades(DateTime now);
bool WorldBoss(DateTime now); // on either day
// From this hour on the contest of the camps can be fought, once a day.
inline constexpr int ContestHour = 18;
// The flipping puzzle is played on Monday, Wednesday and Friday.
bool FiveChessPass(DateTime now);

// The number by which the records of the two world bosses know a day. Their weeks begin on Monday, as day 0 did.
int DayNumber(DateTime time);
// From one opening of the guild's boss to the next.
inline constexpr std::int64_t GuildBossDays = 5 * DateTime::Day;

// "国庆节三倍"; empty on an ordinary day.
std::string_view HolidayOf(DateTime now);
// What the day adds to the multiplier of the sign-in: 0, 3 or 6.
int HolidayRate(DateTime now);

// How the key of a weekly claim ends: "_105555". A week begins on Monday.
std::string WeekSuffix(DateTime now);
// Drops the keys that end in a week before this one.
void ForgetPastWeeks(std::vector<std::string>& keys, DateTime now);
