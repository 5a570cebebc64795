#pragma once
#include "model/Player.h"

// One of a role's four essences. The more of it the role has eaten, the higher a group of its values.
struct Essence {
    const char* name;
    int (Player::*eaten)() const;
    void (Player::*setEaten)(int);
    int MMOrpg::*sources; // how many more 本源 the role may eat, apart from what breakthroughs add
};

inline constexpr std::array Essences{
    Essence{"力量", &Player::StrongOrigin, &Player::SetStrongOrigin, &MMOrpg::lb1},
    Essence{"身法", &Player::BodyOrigin, &Player::SetBodyOrigin, &MMOrpg::lb3},
    Essence{"生命", &Player::HeathOrigin, &Player::SetHeathOrigin, &MMOrpg::lb2},
    Essence{"耐力", &Player::EnduranceOrigin, &Player::SetEnduranceOrigin, &MMOrpg::lb4},
};

// How many of each 本质 a role of that level may have eaten. Below level 270, CheckMaxOri already refuses after 70.
int MostEssences(float level);
// How many more of a 本质 or 本源 the role can ever eat; infinity for any other item.
double LeftToEat(const Player& role, std::string_view item);

// Whether the role may eat one more 本质 of that essence; if not, the player is told why. The role's level caps each
// essence, and the one it has eaten most of may not run too far ahead of the others.
bool CheckMaxOri(const Player& role, const Essence& essence);
