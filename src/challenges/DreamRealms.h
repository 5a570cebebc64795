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
    // Factors of its monsters: `kind` below floor 100,000, multiplied by `low` below 30,000 and by `middle` from there
    // on; `high` from 100,000 on.
    Factors kind, low, middle, high;
    // For a win. Swept floors bring experience only in DreamExp, and gold only in DreamGold.
    float exp = 1.2e11f, gold = 5.6e10f;
};
extern const std::array<Realm, 5> Realms;

int CurrentFloor(const Player& role, const Realm& realm);
int BestFloor(const Player& role, const Realm& realm);
bool IsComplete(const Player& role, const Realm& realm);
std::string Congratulation(const Realm& realm);
// Whether the role has already passed its present floor. It then sweeps before it fights on.
bool WaitsForSweep(const Player& role, const Realm& realm);

// The additional factor for the monsters of very high floors; 1 on all others.
float NewMethod6(int floor);
Monster GetMonster(int floor, const Realm& realm);

// ---- fights: no skills, no chance

float DealtTo(const Monster& monster, const Player& role);
float TakenFrom(const Monster& monster, const Player& role);
int Rounds(const Player& role);
// Decides the fight on the role's floor and pays a win. None when the bag has no room or too much food; the player
// knows.
std::optional<FightLog> InitFight(Player& role, const Realm& realm);

// ---- sweeps

// Draws the order in which low sweeps bring the first five dragon balls, once for each role.
void DrawBallOrder(Player& role);
// Returns the name of the ball or box that a sweep of that many floors brings, "" for none. `target` is the floor on
// which the role stands after it. Counts the floors of low sweeps.
std::string GetLZ(int floors, Player& role, int target);
// Sweeps a realm, and returns what the player is to read: what it paid, or why it didn't. The sweep waits for room in
// the bag.
std::string Sweep(Player& role, const Realm& realm);
// Sweeps all five realms, and says in one dialog that it is done, or why a realm still waits.
void SweepAll(Player& role);

}
