#pragma once
#include "engine/DateTime.h"
#include "game_server/Shape.h"

// What one write may change in each shared record. `base` is the copy that the game was lent. `sent` isn't checked yet;
// it only shows what kind of change the game claims, since a kill may change other members than a donation.
namespace shapes {

// How far a game may be behind the server's clock, since it goes by what it last heard of it: a day's deeds arrive
// until a minute after midnight.
constexpr std::int64_t MostLag = DateTime::Minute;

Shape Guild(const Json& base, const Json& sent, DateTime now);
Shape Melee(const Json& base, const Json& sent, DateTime now);
Shape Twilight(const Json& base, const Json& sent, DateTime now);
Shape City(const Json& base, const Json& sent, DateTime now);
Shape Raids(const Json& base, const Json& sent, DateTime now);
Shape Island(const Json& base, const Json& sent, DateTime now);
Shape Contest(const Json& base, const Json& sent, DateTime now);
Shape Teams(const Json& base, const Json& sent, DateTime now);
Shape Deification(const Json& base, const Json& sent, DateTime now);
Shape Horn(const Json& base, const Json& sent, DateTime now);

std::size_t CountLeaders(const Json& guild); // members to whom the guild was handed over

}
