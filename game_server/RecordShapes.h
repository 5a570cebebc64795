#pragma once
#include "game_server/Shape.h"

// What a game can make of each shared record in one write. `base` is the copy it was lent; `sent` is unchecked, and
// only shows which of its deeds the game claims: a kill may change other members than a donation.
namespace shapes {

Shape Guild(const Json& base, const Json& sent);
Shape Melee(const Json& base, const Json& sent);
Shape Twilight(const Json& base, const Json& sent);
Shape City(const Json& base, const Json& sent);
Shape Raids(const Json& base, const Json& sent);
Shape Island(const Json& base, const Json& sent);
Shape Contest(const Json& base, const Json& sent);
Shape Teams(const Json& base, const Json& sent);
Shape Deification(const Json& base, const Json& sent);
Shape Horn(const Json& base, const Json& sent);

std::size_t CountLeaders(const Json& guild); // members to whom it was handed over

}
