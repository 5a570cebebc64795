#pragma once
#include "engine/DateTime.h"

class Player;

// The daily sign-in. It turns the role's day: what can be done so often a day can be done anew, and the day pays.
// False when the role can't sign in now; it has been told why. The day's goods need free places in the bag.
bool SignIn(Player& role, DateTime now, int freePlaces);
