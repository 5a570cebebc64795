#pragma once
#include "guild/Gang.h"
#include "model/Rewards.h"
#include "online_events/Assault.h"
#include "online_events/Entrant.h"
#include "shell/Standings.h"

// The twilight boss: everybody may attack it on Tuesdays and Saturdays, and is paid by rank the day after. The server
// closes each boss and brings the next.
namespace twilight {

// The record of the twilight boss. It began as a copy of the guild's record, and still carries some of its fields.
class WorldBoss {
    RECORD(WorldBoss)
    FIELD(std::vector<std::string>, master);
    FIELD(std::string, gangNotice, "帮主很懒，什么都没有留下");
    FIELD(int, gangJoinLimit, 160);
    FIELD(std::string, gangId);
    FIELD(std::vector<GangGroup>, gangNumberList); // who has fought this boss
    FIELD(std::string, gangCreatTime);
    FIELD(int, copyLV);      // grows by one with each boss, and picks it from the list
    FIELD(float, mIndex, 1); // the share of its life that is left; 1 again once it is closed
    FIELD(std::string, next, "2019-05-23");
    FIELD(std::vector<std::string>, numberOfWIN); // "number_copyLV" for each time one was closed
    FIELD(int, resetcd, 21600);                   // seconds between two attacks of a role
    FIELD(int, limitAttack, 60);                  // rounds against one boss after which a role can't attack it again
    FIELD(int, maxhp, 70);                        // in 10^20
    FIELD(bool, sw, true);                        // maintenance
    FIELD(bool, sw2);
    FIELD(bool, output, true); // it can be attacked
    FIELD(bool, open, true);
    FIELD(int, reset);                      // 0 attacked, 1 closed by the calendar, 2 killed
    FIELD(std::string, lw);                 // who killed one, and when
    FIELD(std::vector<std::string>, timer); // the dates of the kills: 2026/1/6
};

Foe GetMonster(const WorldBoss& wb);
// What the page says about the boss: whether it is here, beaten or gone, and who comes next.
std::string StateOf(const WorldBoss& wb, const Entrant& me);
// The role's entry; a new one when it hasn't fought this boss.
GangGroup EntryOf(const WorldBoss& wb, const Entrant& me);

// ---- the attack

inline constexpr int FurtherAttacksPerSignIn = 4; // after the first
inline constexpr float LastLevel = 650;

struct Attack : Assault {
    GangGroup counters; // kill, k2 and k3 as the fight left them
    int punishments = 0, furies = 0, nineSwords = 0;
    bool fell = false; // the role has fallen
};
struct Outcome {
    bool kill = false;
    bool alone = false; // nobody else has fought it yet; the first fighter's damage is raised
};

Condition MayLook(const Entrant& me);
Conditions AttackConditions(const Entrant& me);
std::string Maintenance(const WorldBoss& wb, const Entrant& me);
std::string AttackRefusal(const WorldBoss& wb, const Entrant& me);
// When the role can strike again: "16:05后"; "" for at once.
std::string NextAttack(const WorldBoss& wb, const Entrant& me);
Attack Fight(const Player& role, const Foe& boss, const GangGroup& entry);
Outcome ApplyAttack(WorldBoss& wb, const Entrant& me, const Attack& attack);
// Notes in the role an attack that the record has taken, and writes the last line of its log.
void Conclude(Player& role, Attack& attack, const Foe& boss, Outcome outcome);

// ---- ranking and reward

// The ranking among the areas that share a guild, by the damage of an average round.
Standings OverloadRank(const WorldBoss& wb, const Entrant& me);

struct Prize {
    int rank = 0;
    std::string gift;
    double exp = 0, gold = 0; // before the role's bonus
    bool killed = false;
    Rewards extras = {};
};
// The part of ClaimRefusal that needs no record.
std::string ClaimRefusalWithoutRecord(const Entrant& me);
inline constexpr auto NoRewardDay = "奖励时间已过，只有周三和周日才可以领奖";
std::string ClaimRefusal(const WorldBoss& wb, const Entrant& me);
Prize PrizeOf(const WorldBoss& wb, const Entrant& me);
// Pays the prize and returns the text on it; "" after telling the player why his bag can't take it.
std::string Claim(const WorldBoss& wb, const Entrant& me);

}
