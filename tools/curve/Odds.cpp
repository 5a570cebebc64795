#include "Odds.h"
#include "battle/Fight.h"
#include "battle/Stages.h"
#include "engine/Numbers.h"
#include "engine/Strings.h"
#include "model/LoadConfig.h"
#include <algorithm>

Odds Meet(Player& role, const std::string& monster, int rounds, int fights) {
    Random::Source dice(1);
    Odds odds;
    for (int i = 0; i < fights; i++) {
        auto enemy = LoadConfig::instance->GetMonster(monster);
        FightLog fight = ComputeFight(role, *enemy, rounds, dice);
        if (!fight.thiswin)
            continue;
        odds.wins++;
        odds.hits += (fight.logvalue.size() + 1) / 2;
        odds.life += role.hp / role.maxHp2;
    }
    odds.hits /= std::max(odds.wins, 1.);
    odds.wins /= fights;
    odds.life /= fights;
    return odds;
}

std::vector<std::string> IdsOf(const Map& map) {
    std::vector<std::string> ids;
    for (std::string_view group : Split(map.monsterID, "+"))
        if (std::string id(Split(group, "/").front()); std::ranges::find(ids, id) == ids.end())
            ids.push_back(id);
    return ids;
}

bool WinsAll(Player& role, const Map& map) {
    constexpr int fights = 10;
    constexpr double surely = 0.85;
    auto ids = IdsOf(map);
    return std::ranges::all_of(
        ids, [&](const std::string& id) { return Meet(role, id, CostOf(map).rounds, fights).wins > surely; });
}
