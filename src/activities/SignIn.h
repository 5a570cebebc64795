#pragma once
#include "engine/DateTime.h"
#include "model/Rewards.h"
#include <optional>

class Player;

// Why the role can't sign in on any day as it stands; "" when it can.
std::string SignInRefusal(const Player& role);

struct SignedIn {
    int times;     // the day's multiplier
    Rewards goods; // but for those of the immortal realm, whose sweep speaks for itself
};
// The daily sign-in. It turns the role's day, pays all that the day brings, and then saves once. None when the role
// can't sign in now: the player has been told why, and nothing has changed.
std::optional<SignedIn> SignIn(Player& role, DateTime now);
