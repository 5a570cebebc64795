/*
 * Estimates a role's chances by letting ComputeFight play many fights and counting the results.
 * OddsAgainst does so for one monster, and WinsAll and ClearChance combine its answers for a whole
 * map. SimulateIdleFights has a loop of its own, because it weights kinds of monsters by how often
 * they appear. Both loops start their dice from a fixed seed, so chances for different roles are
 * compared on the same sequence of luck.
 */
#include "Odds.h"
#include "battle/Fight.h"
#include "battle/Stages.h"
#include "engine/Strings.h"
#include "model/LoadConfig.h"
#include <algorithm>
#include <cmath>
#include <map>
#include <ranges>

Odds OddsAgainst(Player& role, const std::string& monster, int rounds, int fights) {
    Random::Source dice(1);
    Odds odds;
    for (int i = 0; i < fights; i++) {
        auto enemy = LoadConfig::instance->GetMonster(monster);
        FightLog fight = ComputeFight(role, *enemy, rounds, dice);
        if (!fight.thiswin)
            continue;
        odds.wins++;
        // Two entries of the log make a round, and an odd one at the end counts as a full round: 7
        // entries are 4 rounds.
        odds.rounds += (fight.logvalue.size() + 1) / 2;
        odds.life += role.hp / role.maxHp2;
    }
    // Must come before `wins` turns from a count into a share. With 150 of 200 fights won in 450
    // rounds, this gives 3 rounds and then 0.75 wins. The maximum avoids dividing by zero when no
    // fight is won.
    odds.rounds /= std::max(odds.wins, 1.);
    odds.wins /= fights;
    odds.life /= fights;
    return odds;
}

std::vector<std::string> IdsOf(const Map& map) {
    std::vector<std::string> ids;
    // Groups are parted by "+", and the id stands before the "/": "a/2+b/1+a/3" gives a and b.
    for (std::string_view group : Split(map.monsterID, "+"))
        if (std::string id(Split(group, "/").front()); std::ranges::find(ids, id) == ids.end())
            ids.push_back(id);
    return ids;
}

bool WinsAll(Player& role, const Map& map) {
    constexpr int fights = 10;
    // With ten fights the share moves in tenths, so this asks for at least nine wins.
    constexpr double surely = 0.85;
    auto ids = IdsOf(map);
    return std::ranges::all_of(
        ids, [&](const std::string& id) { return OddsAgainst(role, id, CostOf(map).rounds, fights).wins > surely; });
}

double ClearChance(Player& role, const Map& map) {
    std::map<std::string, int> waves;
    for (const auto& monster : GetMonsters(map, role))
        waves[monster->id]++;
    double share = 1;
    // Treats the waves as independent fights: two waves at 0.9 and one at 0.8 give 0.81 * 0.8 =
    // 0.648.
    for (const auto& [id, count] : waves)
        share *= std::pow(OddsAgainst(role, id, CostOf(map).rounds).wins, count);
    return share;
}

double IdleFights::ChanceToLast(double soManyFights) const {
    return std::pow(1 - loss, soManyFights);
}

double IdleFights::ChanceToLastHalfAnHour() const {
    constexpr double halfAnHour = 1800;
    // Energy may run out sooner than the half hour. At 20 seconds a fight the time allows 90
    // fights, but with energy for 60 only those count.
    return ChanceToLast(std::min(fights, halfAnHour / seconds));
}

// The monsters that beat the role appear once in thousands of fights. So each kind is fought equally often, and
// weighted by how often it appears.
IdleFights SimulateIdleFights(Player& role, const Map& map, int fightsOfAKind) {
    constexpr double secondsPerLine = 0.8, pause = 1;
    const int draws = 150 * fightsOfAKind;
    Random::Source dice(1);
    std::map<std::string, std::pair<Monster, double>> kinds;
    for (int i = 0; i < draws; i++) {
        auto monster = GetMonsters(map, role, dice).front();
        StrengthenByChance(*monster, role.level, dice);
        // The first monster drawn under a nickname stands for its kind; later draws just add to
        // its share. The shares of all kinds add up to 1.
        kinds.try_emplace(monster->nickName, *monster, 0).first->second.second += 1. / draws;
    }
    IdleFights run{.seconds = pause};
    for (const auto& [monster, share] : std::views::values(kinds))
        for (int i = 0; i < fightsOfAKind; i++) {
            // A copy, so that each fight begins with the monster as it was drawn.
            Monster enemy = monster;
            FightLog fight = ComputeFight(role, enemy, UsualRounds, dice);
            // A kind with a share of 0.001 that wins 100 of 200 fights adds 0.0005 to the loss.
            run.loss += fight.thiswin ? 0 : share / fightsOfAKind;
            run.seconds += (fight.log.size() + 1) * secondsPerLine / role.Fightspeed() * share / fightsOfAKind;
        }
    // Divides the full energy by what a fight costs after the energy regained during it. The
    // minimum cost of 1 keeps the result finite when as much comes back as is spent.
    run.fights = role.Maxenergy() / std::max(NormalEnergy - run.seconds * role.Excessenergy(), 1.);
    return run;
}

std::shared_ptr<Map> MapFor(float level, int type) {
    std::shared_ptr<Map> best;
    // On equal levels the map that comes first in the list stays.
    for (const auto& map : LoadConfig::instance->map)
        if (map->maptype == type && map->level <= level && (!best || map->level > best->level))
            best = map;
    return best;
}
