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

// The secret realms form a chain: winning one opens the next. Writes that into the maps' levels; a realm that isn't
// open yet is out of everybody's reach.
void UpdateChain(Player& role, int maptype);

// The maps of that kind that the role can see, the easiest first. UpdateChain comes before it.
Maps MapsInReach(const Player& role, int maptype);

// The monsters that wait on a map, in the order they come. On a normal level one of them, by chance.
Monsters GetMonsters(const Map& map, const Player& role, Random::Source& dice = Random::Dice());

// Makes a monster of a normal level stronger and richer, now and then.
void StrengthenByChance(Monster& monster, float roleLevel, Random::Source& dice = Random::Dice());

// Seconds until the boss is back; 0 when it is there.
std::int64_t UntilBossReturns(const LogCopy& stage, std::int64_t now);

constexpr float NormalEnergy = 60, BossEnergy = 1500.23f; // a fight

// Copies leave such a stone now and then, sweeps of them a few.
constexpr auto CopyStoneId = "6001565";
constexpr int CopyStoneSource = 190;

struct EntryCost {
    float energy;
    int rounds;
};
EntryCost CostOf(const Map& map);

// Whether the role has an entry and the energy for it. Tells the player why not; a boss's slot says so itself.
bool MayEnter(const Player& role, const Map& map);
// Takes the energy and one of today's entries, if it may enter. Normal levels are paid by the fight.
bool PayEntry(Player& role, const Map& map);
// Gives both back, for a copy or a secret realm.
void RefundEntry(Player& role, const Map& map);

// Writes a win into the role's record of the map, which the entry made, with what bosses and copies give besides their
// drops. Returns what the log says of the way still to go; nothing for normal levels and bosses.
std::string RecordWin(Player& role, const Map& map, int wavesLeft);

// What a further entry of a copy costs today, or a food, in ingots.
float CopyPrice(const LogCopy& stage);
float FoodPrice(const Player& role);
// The copies that are bought together with this one: those won before, from its level up.
std::vector<LogCopy*> CopiesFrom(Player& role, const Map& map);
float PriceOfAll(const std::vector<LogCopy*>& copies);
