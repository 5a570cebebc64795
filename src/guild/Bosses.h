#pragma once
#include "guild/BossRounds.h"

// The guild's boss: a master opens it, each member fights it once a day, and all their hits add up until it falls.

constexpr int HighestBoss = 6999;

int BossLevel(const Gang& gang);
float BossLife(int level);
std::string BossName(int level, bool newYear);
std::string BossPortrait(int level, bool newYear); // the last character of its name, as a sprite
double AllHits(const Gang& gang);                  // the damage that the present boss has taken
int LevelOfWin(std::string_view win);
int HighestWin(const Gang& gang); // the level that a boss struck down by 神罚 counts as

// Why the role can't open a boss now, or "".
std::string OpenBossRefusal(const Gang& gang, const std::string& id, DateTime now);
// Opens a boss. Returns why not, or "".
std::string OpenBoss(Gang& gang, int level, const std::string& masterId, DateTime now);

bool HasFoughtToday(const GangGroup& member, DateTime now);
// Why the role can't fight the boss now, or "".
std::string FightBossRefusal(const Gang& gang, const Player& role, DateTime now);

struct BossFight {
    int level = 0;
    double life = 0;   // of the boss before the first blow
    FightLog fightLog; // `thiswin`: the boss has fallen
    RoleTallies tallies;

    // Changes the role, once the server has accepted the change to the guild.
    void Settle(Player& role) const;
};
// Changes the guild by a fight that FightBossRefusal doesn't refuse, with all that follows when the boss falls.
BossFight FightBoss(Gang& gang, const Player& role, DateTime now, Random::Source& dice, bool newYear);
