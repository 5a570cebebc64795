#pragma once
#include "battle/FightLog.h"
#include "model/Monster.h"
#include <array>
#include <optional>

class Player;

// Five ladders of floors. Fights lead up; after each sign-in the role stands at the foot again, and one sweep pays all
// floors up to its best.
namespace dreams {

constexpr int LastFloor = 5'000'000;

struct Factors {
    float attack, defence, life;
};

struct Realm {
    const char *key, *door; // the names of its view and of its button in the list
    const char *name, *pays;
    int LogSetting::*current, LogSetting::*best;
    // Of its monsters: below floor 100,000; besides, below and from 30,000; from 100,000 on.
    Factors kind, low, middle, high;
    float exp = 1.2e11f, gold = 5.6e10f; // of each of them
};
extern const std::array<Realm, 5> Realms;

int CurrentFloor(const Player& role, const Realm& realm);
int BestFloor(const Player& role, const Realm& realm);
bool IsComplete(const Player& role, const Realm& realm);
std::string Congratulation(const Realm& realm);
// The role stands below its best floor: it sweeps before it fights on.
bool WaitsForSweep(const Player& role, const Realm& realm);

// What the highest floors multiply their monsters by.
float NewMethod6(int floor);
Monster GetMonster(int floor, const Realm& realm);

// ---- fights: no skills, no chance

float DealtTo(const Monster& monster, const Player& role);
float TakenFrom(const Monster& monster, const Player& role);
int Rounds(const Player& role);
// Decides the fight on the role's floor and pays a win. None when the bag holds too much food; the player knows.
std::optional<FightLog> InitFight(Player& role, const Realm& realm);

// ---- sweeps

// The order in which low sweeps bring the first five dragon balls; drawn once for each role.
void DrawBallOrder(Player& role);
// The name of the ball or box that a sweep of so many floors up to `target` brings; "" for none.
std::string GetLZ(int floors, Player& role, int target);
// Sweeps, and returns what the player is to read: what it paid, or why it didn't. It waits for room in the bag.
std::string Sweep(Player& role, const Realm& realm);
// All five, with one dialog at the end: that it is done, or why a realm still waits.
void SweepAll(Player& role);

}
