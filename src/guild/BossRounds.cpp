#include "guild/BossRounds.h"
#include "engine/Numbers.h"
#include "guild/Bosses.h"
#include "model/Currency.h"
#include "model/GameConfig.h"
#include "model/NumberFormat.h"
#include "model/Player.h"
#include <algorithm>
#include <cmath>
#include <utility>

namespace {
using Blow = FightLog::Blow;

constexpr int MostRounds = 30, ContributionAStrike = 35;
constexpr int Punishment = 1, Frenzy = 3, Swords = 66; // rolls
// So many strikes without one force 天罚, 仙法·基本剑术 and 独孤九剑.
constexpr int PunishmentDue = 63, PunishmentDueOnIPhones = 45, LightSwordDue = 120, HeavySwordDue = 800;
constexpr double Patron = 5e5; // recharge score

// By hundreds of levels, from 1200 on.
constexpr int FirstScaled = 1200;
constexpr double Scales[] = {0.71,   0.66,    0.61,   0.56,    0.51,   0.46,    0.41,   0.36,    0.31,   0.26,
                             0.21,   0.16,    0.15,   0.14,    0.13,   0.12,    0.11,   0.1,     0.09,   0.08,
                             0.07,   0.06,    0.05,   0.04,    0.02,   0.01,    0.0088, 0.0076,  0.0064, 0.0052,
                             0.004,  0.0028,  0.0018, 8e-4,    7e-4,   6e-4,    5e-4,   3e-4,    1e-4,   6.1e-5,
                             3.6e-5, 1.8e-5,  9e-6,   1e-6,    6.1e-7, 3.6e-7,  1.8e-7, 9e-8,    1e-8,   6.1e-9,
                             1e-10,  6.1e-11, 1e-11,  6.1e-12, 1e-12,  6.1e-13, 1e-13,  6.1e-14, 1e-14};

// The fewer sides the die has, the more often a skill comes up.
int SidesOfDie(double score) {
    constexpr std::pair<double, int> Above[] = {{5e7, 90},  {4e7, 95},  {3e7, 100},   {2e7, 105},
                                                {1e7, 110}, {8e6, 115}, {6e6, 120},   {4e6, 125},
                                                {2e6, 130}, {1e6, 135}, {Patron, 140}};
    for (auto [least, bound] : Above)
        if (score > least)
            return bound - 1;
    return 149;
}

// 0 below level 30, 4 from level 120 on.
int Tier(int level) {
    return std::min(level / 30, 4);
}

}

void RoleTallies::AddTo(Player& role) const {
    AddToBalance(role, Currency::Contribution, strikes * ContributionAStrike, 0);
    role.mo->GWL1 += power - powerLost;
    role.mo->AGWL1 += power;
    role.tfhit += tfhit;
    role.yzyyhit += yzyyhit;
    role.dgjjhit += dgjjhit;
    role.xxhit += xxhit;
    role.diehit += diehit;
}

double DamageScale(int level) {
    constexpr int Last = static_cast<int>(std::size(Scales)) - 1;
    return level < FirstScaled ? 1 : Scales[std::min((level - FirstScaled) / 100, Last)];
}

BossRounds::BossRounds(Gang& gang, GangGroup& member, const Player& role, Random::Source& dice, bool newYear)
    : gang(gang), mg(member), role(role), dice(dice), newYear(newYear), bossMaxHp(BossLife(BossLevel(gang))),
      othersHits(AllHits(gang) - std::max(member.cycleHit, 0.f)), bossHp(bossMaxHp * gang.mIndex), roleHp(role.maxHp2) {
}

void BossRounds::Fight() {
    std::string boss = InColor("red", BossName(BossLevel(gang), newYear));
    for (; roundNum <= MostRounds; roundNum++) {
        AttackMonster();
        if (Beaten())
            return;
        AttackPlayer();
        if (roleHp <= 0) {
            tallies.diehit++;
            return told.log.push_back("你被" + boss + "击败");
        }
    }
    told.log.push_back(boss + "说:跟你打太无聊啦");
}

// What it drains, or loses by draining too much, lasts for one fight. Only the members' hits bring it down.
bool BossRounds::Beaten() const {
    return othersHits + mg.cycleHit >= bossMaxHp;
}

// Weaker roles on iPhones have better luck.
bool BossRounds::Favoured() const {
    return GameConfig::IOS() && role.ce < 3e13f;
}

std::string BossRounds::RoundMark() const {
    return "[" + numbers::Text(roundNum) + "]";
}

void BossRounds::Tell(const std::string& line, Fighter struck, double damage, Blow::Kind kind) {
    double life = struck == Fighter::Role ? std::min<double>(roleHp, role.maxHp2)
                  : Beaten()              ? 0
                                          : std::clamp(bossHp, 1.0, bossMaxHp);
    told.Tell(RoundMark() + line, {struck, life, damage, kind});
}

// ---- the role's turn

void BossRounds::AttackMonster() {
    CountStrike();
    if (std::exchange(roleActionCanNot, false))
        return Tell("角色被麻痹中，行动不能", Fighter::Enemy);

    double base = role.attack2 * 0.01 * Random::Whole(dice, 90, 109);
    Strike strike = RoleSkill(RollSkill(), base);
    std::string weakness;
    if (weak > 0) {
        strike.damage *= 3;
        weakness = InColor("red", "[虚" + numbers::Text(--weak) + "]");
    }
    if (newYear)
        tallies.power += strike.power;
    double damage = strike.damage * DamageScale(BossLevel(gang));
    Book(damage);
    Tell("你使出" + strike.skill + "对怪物造成" + InColor("green", ConvertNum2(damage)) + "点伤害" + weakness +
             (strike.after.empty() ? "" : "\n" + RoundMark() + strike.after),
         Fighter::Enemy, damage, strike.damage >= 2 * base ? Blow::Crit : Blow::Hit);
}

int BossRounds::RollSkill() {
    int roll = Random::Whole(dice, 1, SidesOfDie(role.Vipscore2()));
    if (GameConfig::IOS() && mg.kill >= PunishmentDueOnIPhones)
        roll = Punishment;
    if (GameConfig::IOS() && roll >= 64)
        roll = Random::Whole(dice, 1, 100);
    if (role.Vipscore2() > Patron && (roll == 5 || roll == 6))
        roll = Swords;
    if (role.Vipscore2() > Patron && (roll == 22 || roll == 23))
        roll = Frenzy;
    if (mg.k3 >= HeavySwordDue || mg.k2 >= LightSwordDue)
        return Swords;
    return mg.kill >= PunishmentDue ? Punishment : roll;
}

BossRounds::Strike BossRounds::RoleSkill(int roll, double damage) {
    if (roll == Swords)
        return SwordArt(damage);
    if (roll == Punishment) {
        weak += 2;
        tallies.tfhit++;
        mg.kill = 0;
        double share = 0.017 - 0.003 * Tier(BossLevel(gang));
        return {Grand("red", Named("天罚", "小摔炮")), damage + std::min(share * bossMaxHp, 2e11), "", 10};
    }
    if (roll == 2) {
        weak += 3;
        return {InColor("green", Named("虚弱", "擦炮")), damage * 0.6, "", 10};
    }
    if (roll <= 4) {
        tallies.yzyyhit++;
        double left = std::max(bossHp / bossMaxHp, 0.0);
        return {Grand("white", Named("越战越勇", "窜天猴")), damage * (left < 0.6 ? std::pow(233, 1 - left) : 2), "",
                50};
    }
    if (roll <= 9) {
        double healed = 0.25 * role.maxHp2;
        roleHp += healed;
        return {Grand("green", Named("生命吸取", "二踢脚")), damage, "恢复生命" + ConvertNum2(healed) + "点", 10};
    }
    if (roll <= 14)
        return {InColor("green", Named("元素之力", "大摔炮")), damage + 2, "", 10};
    if (roll <= 19)
        return {InColor("green", "乾坤一掷"), damage + 2.0 * role.attack2};
    if (roll >= 23 && roll <= 24 && Favoured())
        return {InColor("green", Named("乾坤一掷", "冲天炮")), damage + 2.0 * role.attack2, "", 20};
    if (roll <= 24) {
        monsterActionCanNot = true;
        return {InColor("green", Named("麻痹", "麻雷子")), damage, "", 10};
    }
    if (roll <= 34)
        return {InColor("green", Named("会心一击", "大呲花")), damage * 2, "", 20};
    return {InColor("red", "基本剑术"), damage};
}

// Both forms are paid with life, but never with the last of it.
BossRounds::Strike BossRounds::SwordArt(double damage) {
    bool heavy = Random::Whole(dice, 1, 100) <= 10 || mg.k3 >= HeavySwordDue;
    double cost = (heavy ? 0.6 : 0.2) * role.maxHp2;
    roleHp = std::max(roleHp - cost, 1.0);
    weak += 2;
    damage *= 100;
    if (heavy) {
        tallies.dgjjhit++;
        mg.k3 = 0;
        return {Grand("red", Named("独孤九剑", "轰天雷")), damage < 3.3e11 ? 3.333311e11 : damage, "", 100};
    }
    mg.k2 = 0;
    damage *= Random::Real(dice, 0.08f, 0.55f);
    return {Grand("red", Named("仙法·基本剑术", "大地红")), damage < 3.3e10 ? 3.333311e10 : damage,
            "你消耗了" + ConvertNum2(cost) + "点生命使用了仙法", 60};
}

void BossRounds::Book(double damage) {
    bossHp -= damage;
    double counted = role.ce <= 5e15f ? std::trunc(damage) : damage;
    for (float* hits : {&mg.dayHit, &mg.allHit, &mg.cycleHit})
        *hits = numbers::ToFloat(std::max(*hits, 0.f) + counted);
    for (int* since : {&mg.kill, &mg.k2, &mg.k3})
        AddToTally(*since, 1);
}

// A round in which he is paralysed counts too.
void BossRounds::CountStrike() {
    tallies.strikes++;
    for (int* count : {&mg.dayCount, &mg.allCount, &mg.cycleCount})
        AddToTally(*count, 1);
    AddToTally(mg.allCon, ContributionAStrike);
}

// ---- the boss's turn

void BossRounds::AttackPlayer() {
    bool dodged = Random::Whole(dice, 1, 100) > 70;
    if (std::exchange(monsterActionCanNot, false))
        return Tell("怪物被麻痹中，行动不能", Fighter::Role);
    if (dodged)
        return Tell("你闪避了怪物的攻击", Fighter::Role);

    Strike strike = BossSkill(Random::Whole(dice, 1, 100));
    roleHp -= strike.damage;
    Tell("怪物使出" + strike.skill + "对你造成" + InColor("blue", ConvertNum2(strike.damage)) + "点伤害" +
             (strike.after.empty() ? "" : "\n" + RoundMark() + strike.after),
         Fighter::Role, strike.damage, Blow::Hit);
}

BossRounds::Strike BossRounds::BossSkill(int roll) {
    double life = role.maxHp2, scratch = Random::Real(dice, 0.005f, 0.012f) * life;
    if (roll == 1) {
        tallies.powerLost += newYear ? 50 : 0;
        return {Grand("white", "仙法·天罚"), roleHp > 0.32 * life ? 0.32 * life : roleHp - 1, Weaken(5)};
    }
    bool spared = Favoured() && ((roll >= 12 && roll <= 14) || (roll >= 18 && roll <= 23));
    if (roll <= 8 || spared)
        return {InColor("blue", "仙法·落雷"), 1e6, Weaken(2)};
    if (roll == 9)
        return {Grand("blue", "生命吸取"), 0.1 * life, Drain()};
    if (roll <= 14) {
        roleActionCanNot = true;
        return {InColor("blue", "麻痹"), scratch};
    }
    if (roll <= 23) {
        weak = 0;
        return {InColor("blue", "高级净化"), 1, "怪物使用了高级净化，消除了所有的负面状态"};
    }
    if (roll == Swords)
        return {Grand("white", "仙法·基本剑术"), Random::Real(dice, 0.05f, 0.45f) * life, Weaken(5)};
    return {InColor("blue", "基本剑术"), scratch};
}

std::string BossRounds::Weaken(int rounds) {
    weak += rounds;
    return "怪物使用了仙法进入虚弱状态\n  虚弱状态下所受伤害增加200%，持续" + numbers::Text(rounds) + "回合";
}

std::string BossRounds::Drain() {
    int level = BossLevel(gang);
    double greed = 1 + 0.3 * Tier(level);
    gang.oldhp = numbers::ToFloat(gang.oldhp + greed);
    if (gang.oldhp >= std::trunc((1 + std::max(level - 80, 0) * 0.0061) * 50)) {
        bossHp -= 6.66e10;
        return "怪物吸血过多遭到反噬HP降低666亿点";
    }
    double gain = bossMaxHp * 6.1e-5 * greed;
    bossHp += gain;
    tallies.xxhit++;
    return "怪物生命增加" + InColor("blue", ConvertNum2(gain)) + "点";
}
