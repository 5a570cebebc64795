/*
 * Computes the chances to hit and to crit, draws against them, and writes chances and large
 * numbers as text. The draws and the texts use the same two chance functions, so what the player
 * reads is what the dice are held against. Chances are counted in 100,000ths and capped at 95,000.
 */
#include "battle/Formulas.h"
#include "engine/Numbers.h"

namespace {

constexpr float Certain = 100000;
constexpr float Limit = 95000;
constexpr float DodgeWeight = 1.61f;

// Whether a draw against the chance succeeds. If attacker and defender have no value at all, the chance is 0 / 0, and
// no draw does.
bool Draw(float chance, Random::Source& dice) {
    // A chance of 95,000 succeeds for the draws 0 to 94,999. A chance of 0 or less succeeds for
    // none.
    return chance > static_cast<float>(Random::Whole(dice, 0, 99999));
}

// The chance as text. Bonuses may push it below zero, which reads as 0 %.
std::string Percent(float chance) {
    return numbers::Fixed(std::max(0.f, chance) / Certain * 100, 2) + "%" + (chance >= Limit ? "(满)" : "");
}

struct Unit {
    double size;
    const char* name;
    int decimals;
};
constexpr Unit Units[] = {{1e32, "沟", 1}, {1e28, "穰", 1}, {1e24, "秭", 1}, {1e20, "垓", 1},
                          {1e16, "京", 2}, {1e12, "兆", 2}, {1e8, "亿", 2},  {1e4, "万", 2}};
constexpr int RealmUnits = 2;

std::string WithUnit(float num, const Unit* largest) {
    // The units run from large to small, so the first one that fits is the largest. 10,000 itself
    // stays whole, because it isn't above the unit.
    for (const Unit* unit = largest; unit != std::end(Units); unit++)
        if (num > static_cast<float>(unit->size))
            return numbers::Fixed(num / unit->size, unit->decimals) + unit->name;
    return numbers::Fixed(num, 0);
}

}

float HitChance(float hit, float dodge, float additional) {
    // Equal values of 100 give 100,000 * 100 / 261, about 38,314 or 38.31 %.
    return std::min(additional + Certain * hit / (hit + DodgeWeight * dodge), Limit);
}

float CritChance(float crit, float critdistance, float additional) {
    // With both values at 100 this gives 10,000, or 10 %.
    return std::min(additional + Certain * crit / (critdistance * 10), Limit);
}

bool ISHit(float hit, float dodge, float additional, Random::Source& dice) {
    return Draw(HitChance(hit, dodge, additional), dice);
}

bool ISCrit(float crit, float critdistance, float additional, Random::Source& dice) {
    return Draw(CritChance(crit, critdistance, additional), dice);
}

std::string ISHitPercont(float hit, float dodge, float additional, bool mon) {
    float chance = HitChance(hit, dodge, additional);
    // What the attacker misses is dodged: a hit chance of 95 % leaves 5 %. The second cap holds
    // for an attacker who hardly hits.
    return Percent(mon ? std::min(Certain - chance, Limit) : chance);
}

std::string ISCritPercent(float crit, float critdistance, float additional) {
    return Percent(CritChance(crit, critdistance, additional));
}

std::string ConvertNum(float num) {
    return WithUnit(num, Units + RealmUnits);
}

std::string ConvertRealmNum(float num) {
    return WithUnit(num, Units);
}
