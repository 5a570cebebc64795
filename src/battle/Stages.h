#pragma once
#include "engine/Random.h"
#include "model/Map.h"
#include "model/Monster.h"
#include "model/Player.h"

// Where the role may fight, what an entry costs and who waits there.

using Maps = std::vector<std::shared_ptr<Map>>;
using Monsters = std::vector<std::shared_ptr<Monster>>;

// The role's record of a map; none before its first entry.
LogCopy* FindLogCopy(Player& role, const std::string& id);
const LogCopy* FindLogCopy(const Player& role, const std::string& id);

// Updates which secret realms are open. They form a chain: winning one opens the next. The state is kept in the maps'
// levels, which puts a realm that isn't open yet out of everybody's reach. Unless `maptype` is MapType::Fam, all from
// 5070191 on are closed.
void UpdateChain(Player& role, int maptype);

// The maps of that kind that the role can see, the easiest first. For secret realms, call UpdateChain before.
Maps MapsInReach(const Player& role, int maptype);

// The monsters that wait on a map, in the order in which they come. On a normal level it is a single one, drawn by
// chance.
Monsters GetMonsters(const Map& map, const Player& role, Random::Source& dice = Random::Dice());

// Makes a monster of a normal level stronger and richer, now and then.
void StrengthenByChance(Monster& monster, float roleLevel, Random::Source& dice = Random::Dice());

// Seconds until the boss is back; 0 when it is there.
std::int64_t UntilBossReturns(const LogCopy& stage, std::int64_t now);

constexpr float NormalEnergy = 60, BossEnergy = 1500.23f; // per fight

// The stone that a beaten wave of a copy leaves now and then. A sweep of a copy leaves a few.
constexpr auto CopyStoneId = "6001565";
constexpr int CopyStoneSource = 190;

struct EntryCost {
    float energy;
    int rounds;
};
EntryCost CostOf(const Map& map);

// Whether the role has an entry and the energy for it. Tells the player why not, except for a boss that isn't back yet:
// its slot says so.
bool MayEnter(const Player& role, const Map& map);
// Takes the energy and one of today's entries, if the role may enter. Not for normal levels, where each fight is paid
// for.
bool PayEntry(Player& role, const Map& map);
// Gives back the energy and the entry for a copy or a secret realm.
void RefundEntry(Player& role, const Map& map);

// Writes a win into the role's record of the map, which PayEntry has made, and gives what bosses and copies bring
// besides their drops. Returns what the log says of the progress; "" for normal levels and bosses.
std::string RecordWin(Player& role, const Map& map, int wavesLeft);

// The price in ingots of today's next entry to the copy, and of today's next food.
float CopyPrice(const LogCopy& stage);
float FoodPrice(const Player& role);
// The copies whose entries are bought together with this one's: those won before, from its level up.
std::vector<LogCopy*> CopiesFrom(Player& role, const Map& map);
float PriceOfAll(const std::vector<LogCopy*>& copies);
