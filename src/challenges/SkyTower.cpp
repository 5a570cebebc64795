/*
 * Works out the tower's monsters from their floor number alone, fights them blow by blow, and
 * moves the role up by many floors for each win. A climb calls NormalFight once, which pays the
 * try and sets the tower's bonus, and then StartFight for each fight; a sweep goes through
 * QuickFight in batches of five. RushSKY skips fighting and sets the floor by combat power. The
 * floor, Sky3, is what all these ways share.
 */
#include "challenges/SkyTower.h"
#include "battle/FightWords.h"
#include "battle/Formulas.h"
#include "engine/Numbers.h"
#include "engine/Random.h"
#include "engine/Resources.h"
#include "engine/Strings.h"
#include "model/Batch.h"
#include "model/Player.h"
#include "model/Tags.h"

namespace tower {

namespace {
constexpr int Rounds = 30, FightsPerBatch = 5;
constexpr float RoleWeight = 12, MonsterWeight = 6; // of every blow

constexpr std::int64_t LowerTower = 350'000, FloorsPerStep = 50'000, FullStrength = 1'000'000, UpperTower = 50'000'000;
// The factors of the upper tower, one for each hundred million floors.
constexpr std::int64_t FloorsPerBand = 100'000'000;
// The last factor also holds for every floor above 2.2 billion, since UpperFactor caps the index.
constexpr std::array BandFactors{1.f,    1.061f, 1.081f, 1.101f, 1.131f, 1.161f, 1.191f, 1.241f,
                                 1.291f, 1.291f, 1.352f, 1.423f, 1.504f, 1.595f, 1.696f, 1.807f,
                                 1.928f, 2.059f, 2.2f,   2.351f, 2.512f, 2.683f, 6.1f};

// How many floors a win is worth above that floor.
constexpr std::pair<std::int64_t, int> Gains[] = {{200'000'000, 500'001}, {150'000'000, 400'001},
                                                  {100'000'000, 300'001}, {80'000'000, 200'001},
                                                  {50'000'000, 100'001},  {30'000'000, 50'001},
                                                  {10'000'000, 20'001},   {1'000'000, 10'001},
                                                  {10'000, 1001},         {1000, 101}};
constexpr int FirstGain = 21;

// The floors to which combat power leads: rungs at even distances, from the highest down.
struct Ladder {
    double power, powerStep;
    int floor, floorStep, rungs;
};
// Read from the top, and the first rung that is exceeded counts, so the ladders have to stay in
// falling order. A power of 3.2e10 misses the first ladder, whose lowest rung is 5e10, and passes
// the fourth rung of the second, 3e10: floor 29000 - 3 * 3000 = 20000.
constexpr Ladder Ladders[] = {{2e11, 5e9, 62'000, 1000, 31}, {4.5e10, 5e9, 29'000, 3000, 5},
                              {2e10, 5e9, 13'000, 3000, 3},  {9.5e9, 5e8, 6600, 400, 10},
                              {4.5e9, 5e8, 2800, 400, 3},    {3e9, 5e8, 1700, 200, 5},
                              {9e8, 1e8, 800, 100, 7}};

// The names repeat in a cycle over the floors. The floor mustn't be negative, which GetMonster
// sees to.
std::string NameOn(std::int64_t floor) {
    static const std::string text = Replace(Resources::Text("OutFieldName"), "\r\n", "");
    static const auto names = Split(text, "#");
    return std::string(names[static_cast<std::size_t>(floor) % names.size()]);
}

float UpperFactor(std::int64_t floor) {
    if (floor <= UpperTower)
        return 1;
    // Floor 100,000,000 still belongs to band 0, the next one to band 1. Floor 150,000,000 gives
    // about (1 + 161) * 1.061 = 172.
    auto band = std::min(static_cast<std::size_t>((floor - 1) / FloorsPerBand), BandFactors.size() - 1);
    return (1 + static_cast<float>(floor - UpperTower) * 0.00000161f) * BandFactors[band];
}

float Luck() {
    return Random::Real(0.9f, 1.1f);
}

// Rounds count from 1 and go through the skill slots in turn, starting over after the last. An
// empty slot strikes under the name of a default Skill.
std::string SkillOf(const Player& role, int round) {
    const auto& skill = role.skill[static_cast<std::size_t>(round - 1) % role.skill.size()];
    return skill ? skill->nickName : Skill().nickName;
}

// The damage of the role's blow. Only three skills count in the tower.
double RoleBlow(const Player& role, const std::string& skill, const NewMonster& monster, double life) {
    double damage = PlainBlow(role, monster) * Luck();
    // Stronger the less life the monster has left: 2.05 times above 60%, about 3.94 times at 30%,
    // and nearly 5.8 times close to death.
    if (skill == "越战越勇") {
        float left = monster.maxhp > 0 ? numbers::ToFloat(life / monster.maxhp) : 0;
        return damage * (left > 0.6f ? 2.05f : 2.05f + (0.61f - left) * 0.61f * 10);
    }
    // This adds 14.4% of the life that is left, the skill below 12% of the full life. Neither
    // share depends on attack or luck, so nine blows of the latter fell any monster.
    if (skill == "天罚")
        return damage + life * 0.012 * RoleWeight;
    return skill == "真·天罚" ? damage + monster.maxhp * 0.01 * RoleWeight : damage;
}
}

std::string ConvertNum(double value) {
    return ConvertRealmNum(numbers::ToFloat(value));
}

// On floor 100 this gives attack 5e6, defence 2.43e6 and life 1.15e12. Above LowerTower the base
// also grows by a step every 50,000 floors, and attack and defence get factors of their own. Below
// FullStrength attack and defence are halved, but not life. Near TopFloor life comes to about
// 3.2e37, roughly a tenth of what a float holds, so steeper factors can overflow.
NewMonster GetMonster(std::int64_t floor) {
    floor = std::max<std::int64_t>(floor, 0);
    bool lower = floor <= LowerTower;
    auto height = static_cast<float>(floor);
    float base = lower ? height : static_cast<float>((floor - LowerTower) / FloorsPerStep + 1) * 1.1f * height;
    // Multiplied as long double, because the square of a floor near the top doesn't fit 64 bits.
    auto square = static_cast<float>(static_cast<long double>(floor) * static_cast<long double>(floor));
    float upper = UpperFactor(floor), strength = floor < FullStrength ? 0.5f : upper;
    return {.attack = (lower ? base : base * 12) * 1e5f * strength,
            .defence = (lower ? 1 : 1.61f) * square * 486 * strength,
            .maxhp = (1 + 0.0015f * height) * (base * 1e10f) * upper,
            .nickName = NameOn(floor),
            .level = floor};
}

// The bounds are exclusive: a win on floor 1000 is worth 21 floors, on floor 1001 it is 101. Gains
// has to run from the highest bound down, as the first match counts.
int FloorsPerWin(std::int64_t floor) {
    for (auto [above, gain] : Gains)
        if (floor > above)
            return gain;
    return FirstGain;
}

int FloorsPerSweptWin(std::int64_t floor) {
    return FloorsPerWin(floor) / 3;
}

// ---- one fight

double PlainBlow(const Player& role, const NewMonster& monster) {
    // An attack that doesn't exceed the defence still counts as 1 before the factors, so no blow
    // is turned into healing.
    return (monster.defence < role.attack2 ? role.attack2 - monster.defence : 1) * role.finalHit * RoleWeight;
}

float PlainBlow(const NewMonster& monster, const Player& role) {
    return (monster.attack > role.defence2 ? monster.attack - role.defence2 : 1) * (1 - role.reduceHit) * MonsterWeight;
}

// The role strikes first, and a felled monster doesn't strike back. Whoever stands after the last
// round, the fight isn't won.
FightLog NoShow(Player& role, const NewMonster& monster) {
    const std::string& name = monster.nickName;
    FightLog fight;
    double life = monster.maxhp;
    // Each fight starts at full health, so wounds don't add up over a climb or sweep.
    role.hp = role.maxHp2;
    fight.log.push_back("你遇到了Lv." + numbers::Text(monster.level) + " " + name);
    for (int round = 1; round <= Rounds; round++) {
        std::string mark = RoundMark(round), skill = SkillOf(role, round);
        double dealt = RoleBlow(role, skill, monster, life);
        life -= dealt;
        fight.Tell(mark + RoleStrikes(Red(skill), InColor("yellow", ConvertNum(dealt))), {Fighter::Enemy, life, dealt});
        if (life <= 0) {
            fight.log.push_back(role.nickName + "对着" + name + "使出了一招" + skill);
            fight.thiswin = true;
            return fight;
        }
        float taken = PlainBlow(monster, role) * Luck();
        role.hp -= taken;
        fight.Tell(mark + "怪物使用<color=blue>普通攻击</color>对你造成<color=blue>" + ConvertNum(taken) +
                       "</color>点伤害",
                   {Fighter::Role, role.hp, taken});
        if (role.hp < 1) {
            fight.log.push_back(DefeatedBy(name));
            return fight;
        }
    }
    fight.log.insert(fight.log.end(), {LastWord(name), name});
    return fight;
}

// ---- the ways up

bool SpendTry(Player& role) {
    if (role.skycount <= 0) {
        Game().ShowTip("今日挑战次数已经用完\n签到后可重置");
        return false;
    }
    role.skycount--;
    return true;
}

// Called after SpendTry, so a role at the top loses the try it has just paid along with the rest.
bool StopAtTheTop(Player& role) {
    if (role.Sky3() < TopFloor)
        return false;
    role.skycount = 0;
    Game().ShowTip("恭喜你！通天塔已经通关");
    return true;
}

bool NormalFight(Player& role) {
    if (!SpendTry(role) || StopAtTheTop(role))
        return false;
    // The switch is on only while the attributes are worked out here; the results keep the bonus
    // after it falls back.
    ScopedSwitch inTower(role.outfield, true);
    role.CalculateBaseAttribute();
    Game().ShowRollTip("今日挑战次数剩余" + numbers::Text(role.skycount) + "次\n签到后可重置");
    return true;
}

FightLog StartFight(Player& role) {
    FightLog fight = NoShow(role, GetMonster(role.Sky3()));
    if (fight.thiswin) {
        role.SetSky3(role.Sky3() + FloorsPerWin(role.Sky3()));
        fight.log.insert(fight.log.end(), {"通天塔内无法获得经验", "通天塔内无法获得金币", "你赢了这场战斗"});
    }
    return fight;
}

// A lost fight doesn't end the batch: the next one is fought on the same floor, and floors won are
// kept even when the result is false. Five wins from floor 1000 lead to 1007, 1040, 1073, 1106 and
// 1139, since the gain is looked up anew each time.
bool QuickFight(Player& role) {
    int won = 0;
    for (int i = 0; i < FightsPerBatch; i++)
        if (NoShow(role, GetMonster(role.Sky3())).thiswin) {
            role.SetSky3(role.Sky3() + FloorsPerSweptWin(role.Sky3()));
            won++;
        }
    return won == FightsPerBatch;
}

int FloorByPower(float power) {
    for (const Ladder& ladder : Ladders)
        for (int rung = 0; rung < ladder.rungs; rung++)
            if (power > numbers::ToFloat(ladder.power - rung * ladder.powerStep))
                return ladder.floor - rung * ladder.floorStep;
    return 0;
}

// With floor 20000 allowed, a role on 25000 stays there, unless `rush` is set, which puts it back
// to 20000.
void RushSKY(Player& role, bool rush) {
    int floor = FloorByPower(role.ce);
    if (floor > 0 && (role.Sky3() < floor || rush)) {
        role.SetSky3(floor);
        Game().ShowTip("根据你的战力，已经扫荡至 " + numbers::Text(floor) + " 层");
    } else {
        Game().ShowTip("已经达到推荐层数，无需扫荡");
    }
    if (floor > 0)
        Game().SaveGame(true);
}

}
