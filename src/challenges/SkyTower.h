#pragma once
#include "battle/FightLog.h"
#include <cstdint>
#include <string>

class Player;

// The sky tower: one monster a floor, and nothing to win but floors. Each of them adds to the role's points.
namespace tower {

constexpr int TriesADay = 10;
constexpr std::int64_t Top = 10'000'000'000;

// As the tower writes its numbers.
std::string ConvertNum(double value);

struct NewMonster {
    float attack = 0;
    double defence = 0, maxhp = 0;
    std::string nickName;
    std::int64_t level = 0; // its floor
};
NewMonster GetMonster(std::int64_t floor);
// The floors that a win there is worth; in a sweep a third of them.
int Gain(std::int64_t floor);
int SweptGain(std::int64_t floor);

// Blows before chance and skills.
double PlainBlow(const Player& role, const NewMonster& monster);
float PlainBlow(const NewMonster& monster, const Player& role);
// Decides a fight, and pays nothing.
FightLog NoShow(Player& role, const NewMonster& monster);

// A climb and a sweep cost one of the day's tries, however far they get. False when there is none; the player knows.
bool SpendTry(Player& role);
// Says so, and ends the day's tries, when there is no floor left.
bool AtTheTop(Player& role);

// Spends a try. The role has the tower's bonus from then on, until its values are next worked out.
bool NormalFight(Player& role);
// One fight of a climb on the role's floor, with the floors it wins.
FightLog StartFight(Player& role);
// Five fights of a sweep. True when all were won, and it may go on.
bool QuickFight(Player& role);

// The floor that so much combat power is taken to without a fight; 0 for too little.
int FloorByPower(float power);
// Takes the role there; with `rush` also down.
void RushSKY(Player& role, bool rush);

}
