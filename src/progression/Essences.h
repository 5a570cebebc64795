#pragma once
#include "model/Player.h"

// One of the four things a role is made of. What it has eaten of it raises a group of its values.
struct Essence {
    const char* name;
    int (Player::*eaten)() const;
    void (Player::*setEaten)(int);
    int MMOrpg::*sources; // how many more 本源 the role may eat beyond the last 本质
};

inline constexpr std::array Essences{
    Essence{"力量", &Player::StrongOrigin, &Player::SetStrongOrigin, &MMOrpg::lb1},
    Essence{"身法", &Player::BodyOrigin, &Player::SetBodyOrigin, &MMOrpg::lb3},
    Essence{"生命", &Player::HeathOrigin, &Player::SetHeathOrigin, &MMOrpg::lb2},
    Essence{"耐力", &Player::EnduranceOrigin, &Player::SetEnduranceOrigin, &MMOrpg::lb4},
};

// Of each of them, for a role of that level.
int MostEssences(float level);
// How many more of a 本质 or 本源 the role can eat up to its last level; of any other item without end.
double LeftToEat(const Player& role, std::string_view item);

// Whether the role may eat one more, or why not: its level caps each of them, and the one it has eaten most of may not
// run too far ahead of the others.
bool CheckMaxOri(const Player& role, const Essence& essence);
