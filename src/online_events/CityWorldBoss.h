#pragma once
#include "online_events/Assault.h"
#include "online_events/Entrant.h"
#include "shell/Standings.h"

// The outer city's boss: everybody attacks it once a day, for magic coins. The server brings a new one each Monday,
// with as much life as last week's fighters would need two weeks for.
namespace city_boss {

class CityGroup {
    RECORD(CityGroup)
    // Up to `art`, a fighter's data are from his first attack of the week.
    FIELD(int, server, 1);
    FIELD(std::string, nick);
    FIELD(int, id, 250);
    FIELD(int, lv, 255);
    FIELD(std::string, art, "天山");
    FIELD(std::string, aAttack); // the numbers of the days he attacked, each with a '-' behind it
    FIELD(std::int64_t, hit);    // in 10^16
    FIELD(std::int64_t, cNum);   // `cNum` and `cANum` follow `hit`
    FIELD(std::int64_t, cANum);
};

class CityWolrdBoss {
    RECORD(CityWolrdBoss)
    FIELD(std::vector<CityGroup>, numberlist);
    FIELD(int, lv);       // the week's number
    FIELD(float, cHp, 1); // the share of its life that is left; 2 once it is killed
    FIELD(std::vector<std::string>, winNum);
    FIELD(std::int64_t, maxHp, 5000); // in 10^18
    FIELD(bool, error);               // maintenance
    FIELD(std::vector<int>, timer);   // the week in which it was killed; emptied each Monday
};

Foe GetMonster(const CityWolrdBoss& cwb, int week);
bool AttackedToday(const CityWolrdBoss& cwb, const Entrant& me);
// Whether the role may have attacked on that day. Always true for earlier weeks, which the record forgets.
bool MayHaveAttacked(const CityWolrdBoss& cwb, const Entrant& me, int day);

Condition MayLook(const Entrant& me);
Conditions AttackConditions(const Entrant& me);
std::string Maintenance(const CityWolrdBoss& cwb, const Entrant& me);
std::string AttackRefusal(const CityWolrdBoss& cwb, const Entrant& me);
// When the role can strike again: "明日"; "" for at once.
std::string NextAttack(const CityWolrdBoss& cwb, const Entrant& me);

struct Attack : Assault {
    std::int64_t hit = 0; // as the record counts it: the whole units of each blow
};
Attack Fight(const Player& role, const Foe& boss);
// Books the attack in the record. Returns whether it killed the boss.
bool ApplyAttack(CityWolrdBoss& cwb, const Entrant& me, const Attack& attack);
// Notes in the role an attack that the record has taken, pays for it, and returns a text about that.
std::string Pay(Player& role, const Attack& attack);
// The magic coins of an attack, before the VIP factor. Only the power counts, not the damage.
double GetKB(float power);

Standings Rank(const CityWolrdBoss& cwb, const Entrant& me);

}
