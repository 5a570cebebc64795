#pragma once
#include "engine/DateTime.h"
#include "model/Rewards.h"
#include <optional>

class Player;

// Why the role can't sign in at the moment, even if it hasn't done so today; "" when it can.
std::string SignInRefusal(const Player& role);

struct SignedIn {
    int times;     // the day's multiplier
    Rewards goods; // without those of the immortal realm, whose sweep reports its own
};
// Makes the daily sign-in: begins the role's new day, pays all that the day brings, and then saves once. If the role
// can't sign in now, tells the player why, changes nothing and returns none.
std::optional<SignedIn> SignIn(Player& role, DateTime now);
