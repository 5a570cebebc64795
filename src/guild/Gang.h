#pragma once
#include "engine/DateTime.h"
#include "model/GangBuild.h"
#include "model/Tags.h"
#include <optional>

class Player;

// One member of a guild. The twilight boss keeps those who fight it in the same form.
class GangGroup {
    RECORD(GangGroup)

    FIELD(std::string, server); // the area he joined from
    FIELD(std::string, nickname);
    FIELD(std::string, id); // of his role
    FIELD(float, level, 1);
    FIELD(int, contribution); // a tally; what he spends is in his role
    FIELD(int, allCon);       // a tally that also counts what his strikes brought
    FIELD(std::string, art, "天山");
    FIELD(int, idt, 1); // Leader for the one the guild was handed over to
    FIELD(int, kill);   // strikes since his last 天罚
    FIELD(int, k2);     // strikes since his last 仙法·基本剑术
    FIELD(int, k3);     // strikes since his last 独孤九剑
    FIELD(std::string, joinTime);
    FIELD(int, nc);       // the day of his last donation: 20260105
    FIELD(int, allCount); // strikes at bosses in total; `cycleCount` at this one, `dayCount` in his last fight
    FIELD(int, cycleCount);
    FIELD(int, dayCount);
    FIELD(float, allHit); // damage to bosses in total; `cycleHit` to this one, `dayHit` in his last fight
    FIELD(float, cycleHit);
    FIELD(float, dayHit);
    FIELD(std::string, aAttack, "2019-05-23"); // when he last fought this boss

    static constexpr int Ordinary = 1, Leader = 9;

    // The entry that a role begins with.
    static GangGroup Of(const Player& role);
    // Takes over the role's name, level and sect as they are today.
    void UpdateGroup(const Player& role);
    // An unreadable date counts as long ago.
    DateTime LastAttack() const;
};

// The guild that all players of an area group share. Any of their games may have written it, so nothing in it is
// trusted to be in range.
class Gang {
    RECORD(Gang)

    FIELD(std::string, gangNickname);
    FIELD(std::vector<std::string>, Master); // "name_id", the leader first; worked out anew by every reader
    FIELD(double, gangGoldCurrent);          // the treasury
    FIELD(double, gangGoldMax);              // follows from gangBuild
    FIELD(std::string, gangIcon);
    FIELD(std::string, gangNotice, "帮主很懒");
    FIELD(GangBuild, gangBuild);
    FIELD(std::string, ncd, "2020-10-24"); // no boss is fought within five days of it
    FIELD(int, gangJoinLimit, 130);        // only shown
    FIELD(std::string, gangId);
    FIELD(int, gangMaxNumber); // follows from gangBuild; limits nothing
    FIELD(std::vector<GangGroup>, gangNumberList);
    FIELD(std::string, gangCreatTime);
    FIELD(bool, demotion, true);
    FIELD(int, copyLV, 1);                        // the boss's level
    FIELD(float, mIndex, 1);                      // the share of its life that is left; 0 without a boss
    FIELD(float, oldhp);                          // a measure of how much it has drained, shown as a percentage
    FIELD(std::string, next, "2019-05-23");       // when the boss is struck down, and the next one may be opened
    FIELD(std::vector<std::string>, numberOfWIN); // "number_level" for each boss that was beaten
    FIELD(std::string, old);                      // the whole record when the last boss fell, packed
    FIELD(std::string, url);
    FIELD(std::vector<std::string>, loger); // who beat each boss, and when
    FIELD(std::string, lw);
    FIELD(std::vector<std::string>, openBoss); // "id_level" for each boss that was opened

    GangGroup* Member(std::string_view id);
    const GangGroup* Member(std::string_view id) const;
    // The members, the one with the highest damage to the boss first; if equal, the one who joined first.
    std::vector<const GangGroup*> ByDamage() const;
    // The guild as it was when its last boss fell; none before the first.
    std::optional<Gang> Snapshot() const;
};

// When the guilds open to this role: a week after the midnight that began its first day.
DateTime GuildsOpenAt(const Player& role, DateTime now);
// The area whose record holds the guild of `area`.
int GuildArea(int area);

// Raises a tally of the record, which stops at shared_limits::MostContribution.
void AddToTally(int& tally, double more);
// The name untagged, no longer than a name may be, and without the character that separates a name from an id.
std::string PlainName(std::string_view name);
