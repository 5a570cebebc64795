/*
 * Holds the rules of the weekly boss: who may attack, what an attack does to the shared record,
 * what it pays and how fighters are ranked. Fight works out an attack without changing anything,
 * ApplyAttack enters it in the record, and Pay credits the role afterwards. Damage is kept per
 * fighter in whole units of 10^16, and the boss's remaining share is worked out anew from the sum
 * of those entries. The day numbers in each entry enforce one attack a day and show whether an
 * unanswered attack was booked.
 */
#include "online_events/CityWorldBoss.h"
#include "battle/FightWords.h"
#include "engine/Lists.h"
#include "engine/Numbers.h"
#include "engine/RecordCode.h"
#include "engine/Strings.h"
#include "guild/BossRewards.h"
#include "model/Calendar.h"
#include "model/GameConfig.h"
#include "model/NumberFormat.h"
#include <cmath>

namespace city_boss {

RECORD_CODE(CityGroup)
RECORD_CODE(CityWolrdBoss)

namespace {

constexpr double HitUnit = 1e16, LifeUnit = 1e18;
// Stands in `cHp` for a killed boss. It lies outside the normal shares up to 1, so GetMonster must
// turn it into life 0.
constexpr float Killed = 2;

CityGroup& EntryOf(CityWolrdBoss& cwb, const Entrant& me) {
    // The reference points into `numberlist` and holds only until the list grows.
    if (CityGroup* own = FindIn(cwb.numberlist, me.id, &CityGroup::id))
        return *own;
    CityGroup& entry = cwb.numberlist.emplace_back();
    entry.server = me.area;
    entry.nick = me.role.nickName;
    entry.id = me.id;
    entry.lv = numbers::ToInt(me.role.level);
    entry.art = me.role.artstr;
    return entry;
}

std::vector<int> DaysAttacked(const CityWolrdBoss& cwb, const Entrant& me) {
    std::vector<int> days;
    if (const CityGroup* own = FindIn(cwb.numberlist, me.id, &CityGroup::id))
        for (std::string_view day : Split(own->aAttack, "-"))
            if (!day.empty())
                days.push_back(numbers::ParseInt(day));
    return days;
}

}

Foe GetMonster(const CityWolrdBoss& cwb, int week) {
    Foe boss = ListedFoe("CityBOSSTEXT", week);
    // The place in the list becomes a level in thousands: place 3 gives 3000, and place 10 or
    // later 9999.
    boss.level = std::min(boss.level * 1000, 9999);
    boss.maxLife = static_cast<double>(cwb.maxHp) * LifeUnit;
    boss.life = cwb.cHp == Killed ? 0 : boss.maxLife * cwb.cHp;
    return boss;
}

bool AttackedToday(const CityWolrdBoss& cwb, const Entrant& me) {
    return Has(DaysAttacked(cwb, me), DayNumber());
}

bool MayHaveAttacked(const CityWolrdBoss& cwb, const Entrant& me, int day) {
    constexpr int DaysPerWeek = 7;
    // Whole division turns a day into its week: days 700 to 706 belong to week 100.
    return day / DaysPerWeek < WeekNumber() || Has(DaysAttacked(cwb, me), day);
}

Condition MayLook(const Entrant& me) {
    return PlayedFor(me, 5);
}

Conditions AttackConditions(const Entrant& me) {
    return {LevelAtLeast(me, 255), SignIns(me, 14), MayLook(me), CrediblePower(me)};
}

std::string Maintenance(const CityWolrdBoss& cwb, const Entrant&) {
    return cwb.error && !GameConfig::EditorVersion() ? InMaintenance : "";
}

std::string AttackRefusal(const CityWolrdBoss& cwb, const Entrant& me) {
    if (std::string closed = Maintenance(cwb, me); !closed.empty())
        return closed;
    if (Has(cwb.timer, WeekNumber()))
        return "世界BOSS已经被击败\n请明日再来！！！\n下一个BOSS周一到来";
    // A kill leaves `cHp` at 2 and is caught by `timer` above. This line covers a boss whose share
    // was used up by the sum of the entries.
    if (cwb.cHp <= 0 && WeekdayOf(me.now) != Weekday::Sunday)
        return "世界BOSS已经被击败\n请明日再来";
    if (AttackedToday(cwb, me) && !GameConfig::EditorVersion())
        return "一天只能攻打一次，请明日再来";
    return cwb.lv > 0 ? "" : "账号异常，请联系群主";
}

std::string NextAttack(const CityWolrdBoss& cwb, const Entrant& me) {
    if (GetMonster(cwb, cwb.lv).life <= 0)
        return "周一";
    return AttackedToday(cwb, me) ? "明日" : "";
}

Attack Fight(const Player& role, const Foe& boss) {
    auto blow = [&] { return role.ce; };
    Attack attack{TradeBlows(role, boss, blow, Bored)};
    // Each blow is cut to whole units before it is multiplied. A power of 2.7e16 over 30 rounds
    // counts as 60, not 81, and a power below 1e16 counts as 0 although the boss took damage.
    attack.hit = numbers::ToLong(std::trunc(role.ce / HitUnit) * attack.rounds);
    return attack;
}

bool ApplyAttack(CityWolrdBoss& cwb, const Entrant& me, const Attack& attack) {
    // The life comes from the record being written, not from the one the fight was worked out on.
    // Attacks booked in between can thus turn this one into the kill.
    Foe boss = GetMonster(cwb, WeekNumber());
    CityGroup& own = EntryOf(cwb, me);
    for (std::int64_t* sum : {&own.hit, &own.cNum, &own.cANum})
        *sum = numbers::ToLong(static_cast<double>(*sum) + static_cast<double>(attack.hit));
    own.aAttack += numbers::Text(DayNumber()) + "-";

    bool kill = attack.damage >= boss.life;
    double taken = 0;
    for (const CityGroup& entry : cwb.numberlist)
        taken += static_cast<double>(entry.hit) * HitUnit;
    // The own hit must already be in the list here. With `maxHp` 5000 the boss has 5e21 life, so
    // entries of 125000 units in all leave a share of 0.75.
    cwb.cHp = kill ? Killed : numbers::ToFloat(1 - taken / boss.maxLife);
    if (kill)
        cwb.timer.push_back(WeekNumber());
    return kill;
}

std::string Pay(Player& role, const Attack& attack) {
    for (int* sum : {&role.hit, &role.allhit})
        numbers::AddSaturating(*sum, static_cast<double>(attack.hit));
    role.htc += attack.rounds;
    double coins = GetKB(role.ce2);
    role.AddMB(coins);
    return "获得<color=yellow>魔币</color>*" + ConvertNum2(coins * role.GetVIPMB());
}

double GetKB(float power) {
    struct Step {
        double above, flatness, plus;
    };
    constexpr Step Steps[] = {{5000, 16000, 1501}, {1000, 9400, 712}, {100, 2300, 127}, {10, 500, 0}};
    constexpr double Paid = 0.25;
    double hundredMillions = power / 1e8;
    if (hundredMillions > 10000)
        return (hundredMillions / 50 + 3279) * Paid;
    // The steps run from the highest threshold down, and the first one passed decides. A power of
    // 2e10 is 200 hundred millions, which gives (100^(200/2300+1) + 127) / 4, about 69 coins. At
    // 10 hundred millions or less the pay is a flat 25.
    for (const Step& step : Steps)
        if (hundredMillions > step.above)
            return (std::pow(100, hundredMillions / step.flatness + 1) + step.plus) * Paid;
    return 100 * Paid;
}

Standings Rank(const CityWolrdBoss& cwb, const Entrant& me) {
    auto fighters = std::ranges::count_if(cwb.numberlist, [](const CityGroup& entry) { return entry.hit > 0; });
    Standings standings{.heading = "本次共有 " + numbers::Text(fighters) + " 名成员参与讨伐世界BOSS",
                        .empty = "有两位战力过1京的道友出战后，这里排出名次。"};
    // The heading counts fighters of all areas, while the places below hold only those that
    // IsRankedWithUs accepts, so there can be fewer places than the heading says.
    if (fighters < 2)
        return standings;
    auto counts = [](const CityGroup& entry) { return entry.hit > 0 && IsRankedWithUs(entry.server); };
    for (const CityGroup& entry : Ranked(cwb.numberlist, counts, &CityGroup::hit))
        standings.places.push_back(
            {entry.nick, AreaAndLevel(numbers::Text(entry.server), static_cast<float>(entry.lv), SectTag(entry.art)),
             ConvertNum2(static_cast<double>(entry.hit) * HitUnit), entry.id == me.id});
    return standings;
}

}
