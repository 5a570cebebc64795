#pragma once
#include "model/Rewards.h"
#include "online_events/Assault.h"
#include "online_events/Entrant.h"
#include "shell/Standings.h"
#include <span>

// Raids: a captain opens one for a day, everyone who joins attacks its boss once, and all are paid once the boss has
// fallen and enough have joined. The server removes a raid a day after it ran out.
namespace raids {

class Captain {
    RECORD(Captain)
    FIELD(std::string, id, "10000");
    FIELD(std::string, masterNick);
    FIELD(float, ce);
    FIELD(int, area);
};

class PlayerHit {
    RECORD(PlayerHit)
    FIELD(std::string, id, "0"); // the server's number of the role
    FIELD(std::string, di, "0"); // the role's own id
    FIELD(float, hit);
    FIELD(std::string, nick);
};

// One raid. Its captain and its time tell it from the others.
class BOSSItem {
    RECORD(BOSSItem)
    FIELD(std::string, nickname); // its difficulty in words
    FIELD(float, mIndex, 1);      // the share of the boss's life that is left
    FIELD(int, id, 1);            // its difficulty
    FIELD(std::string, title);
    FIELD(int, maxPeople, 300);
    FIELD(int, minPeople, 300); // with fewer hitters nobody is paid
    FIELD(std::string, kill);   // who cleared it
    FIELD(std::vector<PlayerHit>, lsp);
    FIELD(Captain, captain);
    FIELD(bool, error); // maintenance
    FIELD(std::string, cTime, "1");

    bool IsSameRaidAs(const BOSSItem& other) const { return captain.id == other.captain.id && cTime == other.cTime; }
    bool IsCleared() const { return !(mIndex > 0 && mIndex <= 1); }
    // How many must still join before anybody is paid.
    int HittersLacking() const;
    bool IsClosed() const { return IsCleared() && HittersLacking() == 0; }
    bool WasHitBy(const Entrant& me) const;
    // The hours until the raid runs out; below 0 once it has.
    double HoursLeft(DateTime now) const;
};

class TeamBoss {
    RECORD(TeamBoss)
    FIELD(std::vector<BOSSItem>, boss);

    const BOSSItem* Find(const BOSSItem& raid) const;
};

struct Difficulty {
    const char *colour, *region, *title, *boss;
    int people;
    double life;
    int shards, cards, dishes, packs;

    std::string Text() const;
    Rewards Prize() const;
};
std::span<const Difficulty> Difficulties();
// The raid's difficulty in words, by our own table, whatever the captain's game wrote.
std::string DifficultyText(const BOSSItem& raid);

// ---- belonging to a raid

// Notes that the role now belongs to that raid; null for none.
void SetOwnRaid(LogSetting& log, const BOSSItem* raid);
// The raid that the role belongs to, or none. Also none when the record doesn't have that raid, as on another server;
// the role still belongs to it then.
const BOSSItem* OwnRaid(const TeamBoss& record, const Entrant& me);
std::string Progress(const BOSSItem& raid);
Standings Rank(const BOSSItem& raid, const Entrant& me);

// ---- the attack

Conditions AttackConditions(const Entrant& me);
BOSSItem NewRaid(int difficulty, const Entrant& me);
std::string CreateRefusal(const TeamBoss& record, const BOSSItem& raid);
// Why the role can't join the raid, or "". `raid` may be an old copy; the record says how it stands.
std::string JoinRefusal(const TeamBoss& record, const BOSSItem& raid, const Entrant& me);
inline constexpr auto HitAlready = "每次副本只能出手一次";

Foe GetMonster(const BOSSItem& raid);
double Blow(const Player& role, float roll);
Assault Fight(const Player& role, const Foe& boss);
// Adds the attack to that raid in the record, and the raid itself when it is new.
void ApplyAttack(TeamBoss& record, const BOSSItem& raid, const Entrant& me, double damage);

// Pays the role for its raid, or takes it out when the raid has run out or lacks hitters. Tells the player how the raid
// stands.
void GetReward(const TeamBoss& record, const Entrant& me);
inline constexpr auto NoTriesLeft = "本周奖励次数和助攻次数均已消耗完毕，无法创建副本";

}
