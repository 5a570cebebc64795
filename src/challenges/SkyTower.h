#pragma once
#include "battle/FightLog.h"
#include <cstdint>
#include <string>

class Player;

// The sky tower: one monster a floor, and nothing to win but floors. Each of them adds to the role's points.
namespace tower {

constexpr int TriesPerDay = 10;
constexpr std::int64_t TopFloor = 10'000'000'000;

// A number as the tower writes it.
std::string ConvertNum(double value);

struct NewMonster {
    float attack = 0;
    double defence = 0, maxhp = 0;
    std::string nickName;
    std::int64_t level = 0; // its floor
};
NewMonster GetMonster(std::int64_t floor);
// How many floors a win on that floor is worth; in a sweep it is a third of them.
int FloorsPerWin(std::int64_t floor);
int FloorsPerSweptWin(std::int64_t floor);

// The damage of a blow before chance and skills.
double PlainBlow(const Player& role, const NewMonster& monster);
float PlainBlow(const NewMonster& monster, const Player& role);
// Decides a fight, and pays nothing.
FightLog NoShow(Player& role, const NewMonster& monster);

// Spends one of the day's tries, which a climb and a sweep cost however far they get. False when there is none; the
// player knows.
bool SpendTry(Player& role);
// Whether there is no floor left. If so, the player hears it, and the day's tries end.
bool StopAtTheTop(Player& role);

// Begins a climb, which costs a try. The role has the tower's bonus from then on, until its values are next worked out.
bool NormalFight(Player& role);
// Makes one fight of a climb on the role's floor. A win leads the role up.
FightLog StartFight(Player& role);
// Makes five fights of a sweep. Returns whether all were won, so that it may go on.
bool QuickFight(Player& role);

// The floor that a role of that combat power may skip to without a fight; 0 for too little.
int FloorByPower(float power);
// Takes the role up to the floor that its combat power allows; with `rush` also down to it.
void RushSKY(Player& role, bool rush);

}
