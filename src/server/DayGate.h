#pragma once

class Player;

// Whether the role is old enough for the late game: by its sign-ins, and by the age of its account, which only the
// server can tell.
bool GetDay(const Player& role);
