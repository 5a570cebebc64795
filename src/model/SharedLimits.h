#pragma once
#include <cstddef>

// Limits for everything that one player's game writes and another's reads. The server enforces them, and so do the
// games, since anybody may run their server.
namespace shared_limits {

// The longest texts, in bytes of UTF-8.
inline constexpr std::size_t LongestName = 64;  // also an id, a sect or a time. A role's name has seven characters
inline constexpr std::size_t LongestLine = 512; // a guild's notice, a title, an entry of a log

// Limits of an unpacked shared record, and of each text that is packed inside it. A guild of 10,000 members has 210,000
// values.
inline constexpr std::size_t LongestRecord = 8 << 20;
inline constexpr int MostValues = 400'000;

// The highest contribution of a role and of a guild's member. The guild's other tallies stop there, too.
inline constexpr int MostContribution = 2'000'000'000;

// The highest level of a guild's building. It is beyond reach: the guild's own price doubles each level, and a
// century of the highest bosses pays for about half of these levels.
inline constexpr int HighestBuilding = 100;

// The most points of one entrant in a melee. Nobody is paid for more.
inline constexpr int MostMeleePoints = 30;

// The highest number of an area. It has a limit because a game lists all areas.
inline constexpr int HighestArea = 300;

// The whole life of the twilight boss: what its record says, and more for each boss that was closed before it.
constexpr double TwilightLife(double maxhp, double closed) {
    constexpr double LifeUnit = 1e20, UnitsPerClosed = 25;
    return (maxhp + UnitsPerClosed * closed) * LifeUnit;
}

}
