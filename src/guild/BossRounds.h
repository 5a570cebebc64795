#pragma once
#include "battle/FightLog.h"
#include "guild/BossDuel.h"

// What the rounds against the guild's boss bring the role. It gets them when the server has taken the fight.
class RoleTallies {
    RECORD(RoleTallies)
    FIELD(int, strikes);
    FIELD(int, power); // the festival's 威力值
    FIELD(int, powerLost);
    FIELD(int, tfhit);
    FIELD(int, yzyyhit);
    FIELD(int, dgjjhit);
    FIELD(int, xxhit);
    FIELD(int, diehit);
    FIELD(int, lastOv);

    void AddTo(Player& role) const;
};

// The share of a strike that a boss of that level takes.
double DamageScale(int level);

// One member's fight against the guild's boss, of 30 rounds at most. It changes his entry and the boss's drain in the
// guild it is given, and nothing in the role.
class BossRounds {
public:
    BossRounds(Gang& gang, GangGroup& member, const Player& role, Random::Source& dice, bool newYear);

    void Fight();

    FightLog fightLog;
    RoleTallies tallies;

private:
    // A skill as it was used, by either side.
    struct Strike {
        std::string skill; // with its colour
        double damage = 0;
        std::string after = {}; // a second line
        int power = 0;
    };

    void AttackMonster();
    int RollSkill();
    Strike RoleSkill(int roll, double damage);
    Strike SwordArt(double damage);
    void AddDamage(double damage);
    void CountStrike();

    void AttackPlayer();
    Strike BossSkill(int roll);
    std::string Weaken(int rounds);
    std::string Drain();

    bool IsBossBeaten() const;
    bool IsRoleFavoured() const;
    std::string Named(const char* usual, const char* festive) const { return newYear ? festive : usual; }
    void Tell(const std::string& line, Fighter struck, double damage = 0,
              FightLog::Blow::Kind kind = FightLog::Blow::Miss);
    std::string SecondLine(const Strike& strike) const;

    Gang& gang;
    GangGroup& member;
    const Player& role;
    Random::Source& dice;
    const bool newYear;
    const double bossMaxHp;
    const double othersHits;
    double bossHp, roleHp;
    int roundNum = 1;
    duel::Weakness weak;
    bool roleActionCanNot = false, monsterActionCanNot = false;
};
