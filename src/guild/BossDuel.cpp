/*
 * Holds the arithmetic and words that the boss fights share: counters that make rare skills
 * certain, the cost of the sword arts, the weakness, and the keys of kills. The counters live in
 * the fighter's entry. CountSinceRareSkills raises them, and DrawSwords clears the one whose art
 * came.
 */
#include "guild/BossDuel.h"
#include "engine/Numbers.h"
#include "model/Tags.h"
#include <algorithm>
#include <cmath>

namespace duel {
namespace {
constexpr int LightSwordDue = 120, HeavySwordDue = 800; // strikes
}

void CountSinceRareSkills(GangGroup& fighter) {
    for (int* since : {&fighter.kill, &fighter.k2, &fighter.k3})
        AddToTally(*since, 1);
}

bool AreSwordsDue(const GangGroup& fighter) {
    return fighter.k2 >= LightSwordDue || fighter.k3 >= HeavySwordDue;
}

SwordArt DrawSwords(Random::Source& dice, GangGroup& fighter, double& life, double maxLife) {
    constexpr int HeavyPercent = 10;
    bool heavy = Random::Whole(dice, 1, 100) <= HeavyPercent || fighter.k3 >= HeavySwordDue;
    (heavy ? fighter.k3 : fighter.k2) = 0;
    double cost = (heavy ? 0.6 : 0.2) * maxLife;
    // With a maxLife of 1000 and 500 left, the heavy art reports a cost of 600 but leaves 1.
    life = std::max(life - cost, 1.0);
    return {heavy, cost};
}

double FrenzyFactor(double left, double early) {
    // With half of the life left the factor is 233^0.5, about 15.3; at exactly 0.6 it is still
    // `early`.
    return left < 0.6 ? std::pow(233, 1 - left) : early;
}

std::string Weakness::Exploit(double& damage) {
    if (left <= 0)
        return "";
    damage *= 3;
    return Red("[虚" + numbers::Text(--left) + "]");
}

double PunishmentDamage(double life, double maxLife) {
    // A late role has so much life that one point less rounds back to all of it.
    double heavy = 0.32 * maxLife, allButOne = std::min(life - 1, std::nextafter(life, 0));
    return life > heavy ? heavy : std::max(allButOne, 0.0);
}

std::string WeaknessText(int rounds) {
    return "怪物使用了仙法进入虚弱状态\n  虚弱状态下所受伤害增加200%，持续" + numbers::Text(rounds) + "回合";
}

std::string DamageSummary(const std::string& damage, double share) {
    return "\n\n本次累计输出: " + damage + "占boss总血量的" + numbers::Fixed(100 * share, 4) + "%";
}

std::string WinKey(std::size_t winsBefore, int boss) {
    return std::to_string(winsBefore) + "_" + numbers::Text(boss);
}

std::string LastWinKey(const std::vector<std::string>& wins) {
    if (wins.empty())
        return "";
    std::string_view win = wins.back();
    auto number = [](std::string_view digits) { return std::max(numbers::ParseInt(digits), 0); };
    // Without a "_" both numbers come from the whole text, as npos + 1 is 0; negative ones become
    // 0.
    return WinKey(number(win.substr(0, win.find('_'))), number(win.substr(win.find('_') + 1)));
}

std::string KillMark(const std::string& killerId, DateTime now) {
    return killerId + "-" + numbers::Text(now.Month()) + "m" + numbers::Text(now.DayOfMonth()) + "-";
}

}
