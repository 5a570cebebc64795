// The rounds against the twilight boss, in which both sides draw their skills.
#include "battle/FightWords.h"
#include "engine/Random.h"
#include "guild/BossDuel.h"
#include "model/GameConfig.h"
#include "model/NumberFormat.h"
#include "online_events/Twilight.h"
#include <algorithm>
#include <utility>

namespace twilight {
namespace {

using duel::Punishment, duel::Swords, duel::WeaknessText;

constexpr int MostRoundsPerBoss = 71;
constexpr int PunishmentDue = 54; // after this many strikes without 天罚 it is certain

int Draw() {
    return Random::Whole(1, 100);
}

// A blow before it is told. Tell joins the lead, the coloured damage and the extra line.
struct Strike {
    std::string lead; // the words before the damage
    double damage = 0;
    std::string after = {}; // one more line, below that of the damage
    FightLog::Blow::Kind kind = FightLog::Blow::Hit;
};

Strike Uses(const std::string& skill, double damage, FightLog::Blow::Kind kind = FightLog::Blow::Hit) {
    return {.lead = "你使出" + skill + "对怪物造成", .damage = damage, .kind = kind};
}

Strike Answers(const std::string& skill, double damage, std::string after = "") {
    return {"怪物使出" + skill + "对你造成", damage, std::move(after)};
}

// Plays a single attack. It holds references to the role and the boss, which must outlive it, and
// gathers all results in `attack`.
class Rounds {
public:
    Rounds(const Player& role, const Foe& boss, const GangGroup& entry) : role(role), boss(boss) {
        // The counts since the last rare skills go on from the role's earlier attacks.
        attack.counters = entry;
    }

    // The role strikes first, so a boss that falls doesn't answer. That case adds no closing line
    // here, since Conclude writes it.
    Attack Play() {
        while (attack.rounds < Assault::MostRounds) {
            // cycleCount holds the rounds of earlier attacks on this boss. At 45 of them, 26 more
            // are possible, unless Assault::MostRounds ends the attack sooner.
            if (counters.cycleCount >= MostRoundsPerBoss - attack.rounds && !GameConfig::EditorVersion())
                return End(duel::NoMoreToday);
            // Raised before the blows, because their lines carry the number. A round counts even
            // when both sides miss.
            attack.rounds++;
            AttackMonster();
            if (BossLife() <= 0)
                return attack;
            AttackPlayer();
            attack.fell = life <= 0;
            if (attack.fell)
                return End(DefeatedBy(boss.name));
        }
        return End(LastWord(boss.name));
    }

private:
    // boss.life is what was left when the attack began; the rest follows from the damage so far.
    double BossLife() const { return boss.life - attack.damage; }

    Attack End(std::string line) {
        attack.fight.log.push_back(std::move(line));
        return attack;
    }

    void Tell(const Strike& strike, const std::string& result, Fighter struck, double left) {
        std::string more = strike.after.empty() ? "" : "\n" + RoundMark(attack.rounds) + strike.after;
        attack.Tell(strike.lead + result + more, {struck, left, strike.damage, strike.kind});
    }

    // Tells of a turn in which nothing is struck.
    void Pass(const char* line, Fighter spared) {
        attack.Tell(line, {spared, spared == Fighter::Role ? life : BossLife(), 0, FightLog::Blow::Miss});
    }

    void AttackMonster() {
        constexpr int DodgedAbove = 98;
        // Reads the flag and clears it in one step, so a paralysis costs a single turn. Lost and
        // dodged turns return before CountSinceRareSkills and bring no rare skill closer.
        if (std::exchange(roleActionCanNot, false))
            return Pass(duel::RoleParalysed, Fighter::Enemy);
        if (Draw() > DodgedAbove)
            return Pass("你的攻击被怪物闪避了", Fighter::Enemy);
        Strike strike = RoleSkill(static_cast<double>(role.attack2) * Random::Whole(90, 109) / 100);
        std::string weakness = weak.Exploit(strike.damage);
        // Added before Tell, which is given the life that remains after this blow.
        attack.damage += strike.damage;
        duel::CountSinceRareSkills(counters);
        Tell(strike, InColor("green", ConvertNum2(strike.damage)) + "点伤害" + weakness, Fighter::Enemy, BossLife());
    }

    Strike RoleSkill(double damage) {
        // A skill that is due replaces the draw, and the swords go before 天罚 when both are due.
        // The bounds below ascend, so each takes the draws that the tests before it left over.
        int skill = duel::AreSwordsDue(counters) ? Swords : counters.kill >= PunishmentDue ? Punishment : Draw();
        if (skill == Swords)
            return SwordArt(damage);
        if (skill == Punishment)
            return Punish(damage);
        if (skill == 2) {
            weak.Add(3);
            return Uses(InColor("green", "虚弱"), damage * 0.6);
        }
        if (skill <= 4)
            return Fury(damage);
        if (skill <= 14)
            return Uses(InColor("green", "元素之力"), damage * 1.2);
        if (skill <= 19)
            return Uses(InColor("green", "乾坤一掷"), damage + 2.0 * role.attack2);
        if (skill <= 24) {
            // The boss loses its answer in this same round, since AttackPlayer comes next.
            monsterActionCanNot = true;
            return Uses(InColor("green", "麻痹"), damage);
        }
        if (skill <= 34)
            return Uses(InColor("green", "会心一击"), damage * 2, FightLog::Blow::Crit);
        return Uses(InColor("red", "基本剑术"), damage);
    }

    Strike Punish(double damage) {
        // The share of the boss's life can be huge: 7e17 for a life of 7e21. So the whole blow is
        // capped by level and power; level 300 with a power of 5e11 may deal 2e13.
        double most = role.level < 255  ? 1.6e11
                      : role.ce > 1e12F ? 5e13
                      : role.ce > 1e11F ? 2e13
                      : role.ce > 1e10F ? 1e13
                                        : 3e12;
        weak.Add(2);
        attack.punishments++;
        // Starts the count towards the next certain 天罚 again.
        counters.kill = 0;
        return Uses(Shouted("red", "天罚"), std::min(damage + boss.maxLife * 0.0001, most), FightLog::Blow::Crit);
    }

    Strike Fury(double damage) {
        attack.furies++;
        return Uses(Shouted("white", "越战越勇"), damage * duel::FrenzyFactor(BossLife() / boss.maxLife, 1));
    }

    Strike SwordArt(double damage) {
        auto [nineSwords, cost] = duel::DrawSwords(Random::Dice(), counters, life, role.maxHp2);
        weak.Add(4);
        std::string paid = "你消耗了" + ConvertNum2(cost) + "点生命";
        if (nineSwords) {
            attack.nineSwords++;
            return {.lead = paid + "\n使用了<color=white><size=80><b>独孤九剑</b></size></color>",
                    .damage = SwordDamage(damage * 100, 1e11),
                    .kind = FightLog::Blow::Crit};
        }
        // The factor comes to between 8 and 55 times the damage, against a flat 100 for the nine
        // swords.
        Strike strike = Uses(Shouted("red", "仙法·基本剑术"),
                             SwordDamage(damage * Random::Real(0.08F, 0.55F) * 100, 1e10), FightLog::Blow::Crit);
        strike.after = paid + "使用了仙法";
        return strike;
    }

    // A weak role's sword arts have a fixed strength.
    double SwordDamage(double damage, double unit) const {
        // With a unit of 1e11, a damage of 4e11 is kept, while 2e11 becomes about 3.33e11, or
        // 1.67e11 below level 210.
        return damage >= 3.3 * unit ? damage : (role.level < 210 ? 1.6666555 : 3.333311) * unit;
    }

    void AttackPlayer() {
        constexpr int DodgedAbove = 80;
        if (std::exchange(monsterActionCanNot, false))
            return Pass(duel::BossParalysed, Fighter::Role);
        if (Draw() > DodgedAbove)
            return Pass(duel::RoleDodges, Fighter::Role);
        // Takes 0.5 to 1.2 percent of the role's full life; its defence plays no part.
        Strike strike = BossSkill(Random::Real(0.005F, 0.012F) * role.maxHp2);
        life -= strike.damage;
        Tell(strike, InColor("blue", ConvertNum2(strike.damage)) + "点伤害", Fighter::Role, life);
    }

    Strike BossSkill(double damage) {
        int skill = Draw();
        if (skill == Swords) {
            weak.Add(5);
            return Answers(Shouted("white", "仙法·基本剑术"), Random::Real(0.05F, 0.45F) * role.maxHp2,
                           WeaknessText(2));
        }
        if (skill == Punishment) {
            weak.Add(5);
            return Answers(Shouted("white", "仙法·天罚"), duel::PunishmentDamage(life, role.maxHp2), WeaknessText(5));
        }
        if (skill <= 9) {
            weak.Add(2);
            // The amount is fixed, so it weighs more the less life the role has.
            return Answers(InColor("blue", "仙法·落雷"), 2'330'000, WeaknessText(2));
        }
        if (skill <= 14) {
            // AttackMonster has already run in this round, so the role loses its turn in the next
            // one.
            roleActionCanNot = true;
            return Answers(InColor("blue", "麻痹"), damage);
        }
        if (skill <= 23) {
            weak.End();
            // Deals a single point; its use lies in ending the weakness.
            return Answers(InColor("blue", "高级净化"), 1, duel::Purified);
        }
        return Answers(InColor("blue", "基本剑术"), damage);
    }

    const Player& role;
    const Foe& boss;
    Attack attack;
    // An alias into `attack`, so what the skills count is returned with the result.
    GangGroup& counters = attack.counters;
    // Each attack begins with full life, whatever the one before it cost.
    double life = role.maxHp2;
    // One state that skills of both sides add to, and that is exploited in the role's strikes.
    duel::Weakness weak;
    bool roleActionCanNot = false, monsterActionCanNot = false;
};

}

// Changes neither the role nor the entry. The result takes effect through ApplyAttack and
// Conclude.
Attack Fight(const Player& role, const Foe& boss, const GangGroup& entry) {
    return Rounds(role, boss, entry).Play();
}

}
