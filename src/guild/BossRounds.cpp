/*
 * Plays one member's fight round by round: the role strikes, then the boss unless it is beaten,
 * until one side falls or 30 rounds are over. A turn that isn't lost picks a skill, gets a Strike
 * back, applies its damage and writes it to fightLog. Skills affect later turns through shared
 * state: the weakness, the two paralysis flags and the life of both sides. The member's counters
 * and the guild's drain change at once, while what the role gains waits in tallies. Use one object
 * per fight, since roundNum and the life totals aren't reset.
 */
#include "guild/BossRounds.h"
#include "battle/FightWords.h"
#include "engine/Numbers.h"
#include "engine/RecordCode.h"
#include "guild/Bosses.h"
#include "model/Currency.h"
#include "model/GameConfig.h"
#include "model/NumberFormat.h"
#include "model/Player.h"
#include <algorithm>
#include <cmath>
#include <utility>

RECORD_CODE(RoleTallies)

namespace {
using Blow = FightLog::Blow;
using duel::Punishment, duel::Swords;

constexpr int MostRounds = 30, ContributionPerStrike = 35;
constexpr int Frenzy = 3;                                      // a roll that brings 越战越勇
constexpr int PunishmentDue = 63, PunishmentDueOnIPhones = 45; // after this many strikes without 天罚 it is certain
constexpr double Patron = 5e5;                                 // VIP score

// The share of a strike that a boss takes: one for each hundred levels, from 1200 on.
constexpr int FirstScaled = 1200;
constexpr double Scales[] = {0.71,   0.66,    0.61,   0.56,    0.51,   0.46,    0.41,   0.36,    0.31,   0.26,
                             0.21,   0.16,    0.15,   0.14,    0.13,   0.12,    0.11,   0.1,     0.09,   0.08,
                             0.07,   0.06,    0.05,   0.04,    0.02,   0.01,    0.0088, 0.0076,  0.0064, 0.0052,
                             0.004,  0.0028,  0.0018, 8e-4,    7e-4,   6e-4,    5e-4,   3e-4,    1e-4,   6.1e-5,
                             3.6e-5, 1.8e-5,  9e-6,   1e-6,    6.1e-7, 3.6e-7,  1.8e-7, 9e-8,    1e-8,   6.1e-9,
                             1e-10,  6.1e-11, 1e-11,  6.1e-12, 1e-12,  6.1e-13, 1e-13,  6.1e-14, 1e-14};

// The sides of the die that a role with that VIP score rolls for its skill. The fewer it has, the more often a skill
// comes up.
int SidesOfDie(double score) {
    constexpr std::pair<double, int> Above[] = {{5e7, 90},  {4e7, 95},  {3e7, 100},   {2e7, 105},
                                                {1e7, 110}, {8e6, 115}, {6e6, 120},   {4e6, 125},
                                                {2e6, 130}, {1e6, 135}, {Patron, 140}};
    // The rows must run from the highest score down, as the first match wins: 6e7 gives 89 sides,
    // 6e5 gives 139, and exactly 5e5 gives 149.
    for (auto [least, bound] : Above)
        if (score > least)
            return bound - 1;
    return 149;
}

// The boss's strength by its level: 0 below level 30, 4 from level 120 on.
int Tier(int level) {
    return std::min(level / 30, 4);
}

}

void RoleTallies::AddTo(Player& role) const {
    role.log->battleGang--;
    AddToBalance(role, Currency::Contribution, strikes * ContributionPerStrike, 0);
    // GWL1 gets the power less what the boss's 天罚 took, AGWL1 the full amount.
    role.mo->GWL1 += power - powerLost;
    role.mo->AGWL1 += power;
    role.tfhit += tfhit;
    role.yzyyhit += yzyyhit;
    role.dgjjhit += dgjjhit;
    role.xxhit += xxhit;
    role.diehit += diehit;
    role.lastOv += lastOv;
}

double DamageScale(int level) {
    constexpr int Last = static_cast<int>(std::size(Scales)) - 1;
    // Level 1250 uses the first share, 0.71, and 1300 the second, 0.66; levels past the table's
    // end keep the last one.
    return level < FirstScaled ? 1 : Scales[std::min((level - FirstScaled) / 100, Last)];
}

// The member's earlier hits are taken out of othersHits, with negatives as 0 just as AllHits
// counts them. Otherwise IsBossBeaten, which adds the growing cycleHit, would count them twice.
BossRounds::BossRounds(Gang& gang, GangGroup& member, const Player& role, Random::Source& dice, bool newYear)
    : gang(gang), member(member), role(role), dice(dice), newYear(newYear), bossMaxHp(BossLife(BossLevel(gang))),
      othersHits(AllHits(gang) - std::max(member.cycleHit, 0.f)), bossHp(bossMaxHp * gang.mIndex), roleHp(role.maxHp2) {
}

void BossRounds::Fight() {
    std::string boss = BossName(BossLevel(gang), newYear);
    for (; roundNum <= MostRounds; roundNum++) {
        AttackMonster();
        // Check between the turns, so that a beaten boss doesn't strike back.
        if (IsBossBeaten())
            return;
        AttackPlayer();
        if (roleHp <= 0) {
            tallies.diehit++;
            return fightLog.log.push_back(DefeatedBy(boss));
        }
    }
    fightLog.log.push_back(LastWord(boss));
}

// Whether the boss has fallen. Only members' hits beat it: life that it drains, or loses by draining too much, only
// counts within one fight.
bool BossRounds::IsBossBeaten() const {
    return othersHits + member.cycleHit >= bossMaxHp;
}

// Whether the role has better luck, as weaker ones on iPhones do.
bool BossRounds::IsRoleFavoured() const {
    return GameConfig::IOS() && role.ce < 3e13f;
}

std::string BossRounds::SecondLine(const Strike& strike) const {
    return strike.after.empty() ? "" : "\n" + RoundMark(roundNum) + strike.after;
}

void BossRounds::Tell(const std::string& line, Fighter struck, double damage, Blow::Kind kind) {
    // Healing can lift roleHp above maxHp2, and draining too much can push bossHp below 0 though
    // the boss isn't beaten, so the values told are capped.
    double life = struck == Fighter::Role ? std::min<double>(roleHp, role.maxHp2)
                  : IsBossBeaten()        ? 0
                                          : std::clamp(bossHp, 1.0, bossMaxHp);
    fightLog.Tell(RoundMark(roundNum) + line, {struck, life, damage, kind});
}

// ---- the role's turn

void BossRounds::AttackMonster() {
    CountStrike();
    // Reading the flag clears it, so one paralysis costs one turn.
    if (std::exchange(roleActionCanNot, false))
        return Tell(duel::RoleParalysed, Fighter::Enemy);

    double base = role.attack2 * 0.01 * Random::Whole(dice, 90, 109);
    Strike strike = RoleSkill(RollSkill(), base);
    // Runs after RoleSkill, so weakness added by this very strike already triples it: 天罚 adds 2,
    // uses one on itself and leaves at least one.
    std::string weakness = weak.Exploit(strike.damage);
    if (newYear)
        tallies.power += strike.power;
    // Kept apart from strike.damage, so that the test for a crit below compares unscaled values; a
    // plain strike at a weakened boss, three times base, passes it.
    double damage = strike.damage * DamageScale(BossLevel(gang));
    AddDamage(damage);
    Tell(RoleStrikes(strike.skill, InColor("green", ConvertNum2(damage))) + weakness + SecondLine(strike),
         Fighter::Enemy, damage, strike.damage >= 2 * base ? Blow::Crit : Blow::Hit);
}

int BossRounds::RollSkill() {
    int roll = Random::Whole(dice, 1, SidesOfDie(role.Vipscore2()));
    if (GameConfig::IOS() && member.kill >= PunishmentDueOnIPhones)
        roll = Punishment;
    if (GameConfig::IOS() && roll >= 64) // a second chance, on a die of 100 sides
        roll = Random::Whole(dice, 1, 100);
    // For a patron, two rolls each of 生命吸取 and 麻痹 bring something stronger.
    if (role.Vipscore2() > Patron && (roll == 5 || roll == 6))
        roll = Swords;
    if (role.Vipscore2() > Patron && (roll == 22 || roll == 23))
        roll = Frenzy;
    // Counters that are due override the die. Swords go first; a due 天罚 then waits, as the swords
    // don't clear member.kill.
    if (duel::AreSwordsDue(member))
        return Swords;
    return member.kill >= PunishmentDue ? Punishment : roll;
}

// The ranges rely on the order of the tests: once 66, 1 and 2 are handled, 3 and 4 are 越战越勇, 5 to
// 9 生命吸取, 20 to 24 麻痹, and what is left from 35 on is the plain strike.
BossRounds::Strike BossRounds::RoleSkill(int roll, double damage) {
    if (roll == Swords)
        return SwordArt(damage);
    if (roll == Punishment) {
        weak.Add(2);
        tallies.tfhit++;
        member.kill = 0;
        // Below level 30 the share is 0.017 of the boss's life, from level 120 on 0.017 - 0.012 =
        // 0.005; the bonus stops at 2e11.
        double share = 0.017 - 0.003 * Tier(BossLevel(gang));
        return {Shouted("red", Named("天罚", "小摔炮")), damage + std::min(share * bossMaxHp, 2e11), "", 10};
    }
    if (roll == 2) {
        weak.Add(3);
        return {InColor("green", Named("虚弱", "擦炮")), damage * 0.6, "", 10};
    }
    if (roll <= 4) {
        tallies.yzyyhit++;
        double left = std::max(bossHp / bossMaxHp, 0.0);
        return {Shouted("white", Named("越战越勇", "窜天猴")), damage * duel::FrenzyFactor(left, 2), "", 50};
    }
    if (roll <= 9) {
        double healed = 0.25 * role.maxHp2;
        // Not capped at maxHp2: the surplus counts in later turns, and only Tell hides it.
        roleHp += healed;
        return {Shouted("green", Named("生命吸取", "二踢脚")), damage, "恢复生命" + ConvertNum2(healed) + "点", 10};
    }
    if (roll <= 14)
        return {InColor("green", Named("元素之力", "大摔炮")), damage + 2, "", 10};
    if (roll <= 19)
        return {InColor("green", "乾坤一掷"), damage + 2.0 * role.attack2};
    // Must stand before the 麻痹 range, from which it takes 23 and 24 for favoured roles.
    if (roll >= 23 && roll <= 24 && IsRoleFavoured())
        return {InColor("green", Named("乾坤一掷", "冲天炮")), damage + 2.0 * role.attack2, "", 20};
    if (roll <= 24) {
        // AttackPlayer consumes this in the same round, so the boss loses this round's turn.
        monsterActionCanNot = true;
        return {InColor("green", Named("麻痹", "麻雷子")), damage, "", 10};
    }
    if (roll <= 34)
        return {InColor("green", Named("会心一击", "大呲花")), damage * 2, "", 20};
    return {InColor("red", "基本剑术"), damage};
}

// Both sword arts have a minimum strength, however weak the role is.
BossRounds::Strike BossRounds::SwordArt(double damage) {
    // Takes the cost from roleHp through the reference but leaves at least 1, so the role can't
    // fall by its own skill.
    auto [heavy, cost] = duel::DrawSwords(dice, member, roleHp, role.maxHp2);
    weak.Add(2);
    damage *= 100;
    if (heavy) {
        tallies.dgjjhit++;
        return {Shouted("red", Named("独孤九剑", "轰天雷")), damage < 3.3e11 ? 3.333311e11 : damage, "", 100};
    }
    // Together with the factor of 100 this makes 8 to 55 times the strike.
    damage *= Random::Real(dice, 0.08f, 0.55f);
    return {Shouted("red", Named("仙法·基本剑术", "大地红")), damage < 3.3e10 ? 3.333311e10 : damage,
            "你消耗了" + ConvertNum2(cost) + "点生命使用了仙法", 60};
}

void BossRounds::AddDamage(double damage) {
    bossHp -= damage;
    // For roles with ce up to 5e15 the fraction is cut from the counted hits, while bossHp loses
    // the exact damage.
    double counted = role.ce <= 5e15f ? std::trunc(damage) : damage;
    for (float* hits : {&member.dayHit, &member.allHit, &member.cycleHit})
        *hits = numbers::ToFloat(std::max(*hits, 0.f) + counted);
    // Runs after RoleSkill has cleared a counter, so the strike that brought the skill already
    // counts as 1. Paralysed turns don't get here.
    duel::CountSinceRareSkills(member);
}

// Counts the role's turn, even one in which it is paralysed.
void BossRounds::CountStrike() {
    tallies.strikes++;
    for (int* count : {&member.dayCount, &member.allCount, &member.cycleCount})
        AddToTally(*count, 1);
    AddToTally(member.allCon, ContributionPerStrike);
}

// ---- the boss's turn

void BossRounds::AttackPlayer() {
    constexpr int DodgedAbove = 70;
    // Rolled even when the boss is paralysed, so each of its turns takes this number from the
    // dice. Rolls of 71 to 100 dodge.
    bool dodged = Random::Whole(dice, 1, 100) > DodgedAbove;
    if (std::exchange(monsterActionCanNot, false))
        return Tell(duel::BossParalysed, Fighter::Role);
    if (dodged)
        return Tell(duel::RoleDodges, Fighter::Role);

    Strike strike = BossSkill(Random::Whole(dice, 1, 100));
    roleHp -= strike.damage;
    Tell(MonsterStrikes(strike.skill, InColor("blue", ConvertNum2(strike.damage))) + SecondLine(strike), Fighter::Role,
         strike.damage, Blow::Hit);
}

BossRounds::Strike BossRounds::BossSkill(int roll) {
    double life = role.maxHp2, scratch = Random::Real(dice, 0.005f, 0.012f) * life;
    if (roll == Punishment) {
        tallies.powerLost += newYear ? 50 : 0;
        return {Shouted("white", "仙法·天罚"), duel::PunishmentDamage(roleHp, life), Weaken(5)};
    }
    // For favoured roles these rolls of 麻痹 and 高级净化 become 落雷, which weakens the boss instead.
    bool spared = IsRoleFavoured() && ((roll >= 12 && roll <= 14) || (roll >= 18 && roll <= 23));
    if (roll <= 8 || spared)
        return {InColor("blue", "仙法·落雷"), 1e6, Weaken(2)};
    if (roll == 9)
        return {Shouted("blue", "生命吸取"), 0.1 * life, Drain()};
    if (roll <= 14) {
        roleActionCanNot = true;
        return {InColor("blue", "麻痹"), scratch};
    }
    if (roll <= 23) {
        weak.End();
        return {InColor("blue", "高级净化"), 1, duel::Purified};
    }
    if (roll == Swords)
        return {Shouted("white", "仙法·基本剑术"), Random::Real(dice, 0.05f, 0.45f) * life, Weaken(5)};
    return {InColor("blue", "基本剑术"), scratch};
}

std::string BossRounds::Weaken(int rounds) {
    weak.Add(rounds);
    return duel::WeaknessText(rounds);
}

// The boss gains life by draining, more at higher levels, until it has drained more than it can bear.
std::string BossRounds::Drain() {
    int level = BossLevel(gang);
    double greed = 1 + 0.3 * Tier(level);
    gang.oldhp = numbers::ToFloat(gang.oldhp + greed);
    // At level 120 greed is 2.2 and the limit trunc(1.244 * 50) = 62. From zero, 28 drains reach
    // 61.6 and still heal, while the 29th backfires, as do later ones. The sum is kept in the
    // guild, so its members' fights share it until RecordKill sets it to 0.
    if (gang.oldhp >= std::trunc((1 + std::max(level - 80, 0) * 0.0061) * 50)) {
        bossHp -= 6.66e10;
        return "怪物吸血过多遭到反噬HP降低666亿点";
    }
    double gain = bossMaxHp * 6.1e-5 * greed;
    bossHp += gain;
    tallies.xxhit++;
    return "怪物生命增加" + InColor("blue", ConvertNum2(gain)) + "点";
}
