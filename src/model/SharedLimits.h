#pragma once
#include <cstddef>

// How large anything may be that one player's game writes and another's reads. The server takes no more, and a game
// believes no more, since its server may be anybody's.
namespace shared_limits {

// Texts, in bytes of UTF-8.
inline constexpr std::size_t LongestName = 64;  // also an id, a sect or a time. A role's name has seven letters
inline constexpr std::size_t LongestLine = 512; // a guild's notice, a title, an entry of a log

// A shared record unpacked, and each text that is packed inside it. A guild of 10,000 members has 220,000 values.
inline constexpr std::size_t LongestRecord = 8 << 20;
inline constexpr int MostValues = 400'000;

// Of a role and of a guild's member. The guild's other tallies stop there too.
inline constexpr int MostContribution = 2'000'000'000;

// The guild's price doubles with each level: a century of the highest bosses pays for about half of these.
inline constexpr int HighestBuilding = 100;

// Of one entrant in a melee. Nobody is paid for more.
inline constexpr int MostMeleePoints = 30;

// A game lists them all.
inline constexpr int HighestArea = 300;

// The whole life of the twilight boss: what its record says, and more for each that was closed before it.
constexpr double TwilightLife(double maxhp, double closed) {
    constexpr double LifeUnit = 1e20, UnitsPerClosed = 25;
    return (maxhp + UnitsPerClosed * closed) * LifeUnit;
}

}
