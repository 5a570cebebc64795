#pragma once
#include "model/Enums.h"

class Player;

// Makes the role a disciple of the sect, without saving. A role's first sect teaches it the common skills, even if it
// has paid to join.
void JoinSect(Player& role, Art sect);
