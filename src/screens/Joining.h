#pragma once
#include "model/Enums.h"

class Player;

// Makes the role a disciple, and doesn't save. Its first sect teaches it the common skills, whatever it paid to join.
void JoinSect(Player& role, Art sect);
