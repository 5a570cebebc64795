#pragma once
#include "guild/BossRounds.h"

// The guild's boss: a master opens it, each member fights it once a day, and all their hits add up until it falls.

constexpr int HighestBoss = 6999;

int BossLevel(const Gang& gang);
float BossLife(int level);
std::string BossName(int level, bool newYear);
std::string BossPortrait(int level, bool newYear); // the last character of its name, as a sprite
double AllHits(const Gang& gang);                  // that the boss of today has taken
int LevelOfWin(std::string_view win);
int HighestWin(const Gang& gang); // what a boss counts as when 神罚 strikes it down

// Why the role can't open one now, or "".
std::string MayOpenBoss(const Gang& gang, const std::string& id, DateTime now);
// Returns why not, or "".
std::string OpenBoss(Gang& gang, int level, const std::string& masterId, DateTime now);

bool HasFoughtToday(const GangGroup& member, DateTime now);
// Why the role can't fight the boss now, or "".
std::string MayFightBoss(const Gang& gang, const Player& role, DateTime now);

struct BossFight {
    int level = 0;
    double life = 0; // of the boss before the first blow
    FightLog told;   // `thiswin`: the boss has fallen
    RoleTallies tallies;

    // The role's side, when the server has taken the guild's.
    void Settle(Player& role) const;
};
// The guild's side of a fight that MayFightBoss allows, with all that follows when the boss falls.
BossFight FightBoss(Gang& gang, const Player& role, DateTime now, Random::Source& dice, bool newYear);
