#pragma once
#include "engine/DateTime.h"
#include "game_server/Shape.h"

// What a game can make of each shared record in one write. `base` is the copy it was lent; `sent` is unchecked, and
// only shows which of its deeds the game claims: a kill may change other members than a donation.
namespace shapes {

// Games go by what they last heard of the server's clock: a day's deeds arrive until a minute after midnight.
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

std::size_t CountLeaders(const Json& guild); // members to whom it was handed over

}
