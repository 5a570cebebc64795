#pragma once
#include "model/Equipment2.h"
#include "model/Item2.h"
#include "model/LoadConfig.h"
#include <algorithm>

namespace partner {

inline constexpr auto AtTheTop = "已达最高"; // what the player reads at the end of a table

struct Monster2 {
    int id = 0;
    std::string nick;
    int level = 0;
    float attack = 0, defence = 0, maxHp = 0;
    int lingshi = 0, exp = 0; // what it pays
    std::string introduce = {};
};

// A place with five normal monsters, a copy (a dungeon) or a boss's lair.
struct MapNormal {
    int id = 0, level = 0;
    std::string nick, introduce;
};

struct LevelRow {
    float exp = 0; // to the next level
    int points = 0;
};

struct RankRow {
    std::string name;
    float bonus = 0;
    int prestige = 0;
};

struct StrengthenRow {
    int chance = 0;          // of the next attempt, out of 10,000
    float factor = 1;        // of a piece's base value
    float exp = 0, life = 0; // bonuses when all eight main slots have this enhancement
};

struct TreasureRow {
    Equipment2 values;
    int cost = 0; // of the next level, in crystals
};

struct TowerFloor {
    Monster2 beast;
    int fragments = 0; // half of them for attire, half for relics
    float sweepExp = 0;
    int sweepFragments = 0;
};

// The partner's tables, parsed; its items are in LoadConfig.
struct PartnerTables {
    static PartnerTables Load(const LoadConfig::Texts& read);

    std::vector<LevelRow> explist;       // by level
    std::vector<RankRow> joblist;        // by rank
    std::vector<StrengthenRow> ratelist; // by enhancement
    std::vector<Equipment2> equiplist;   // one for every ten levels: a piece with every affix, named without its slot
    std::vector<TreasureRow> treasures;  // by the treasure's level
    std::vector<Monster2> monsterlist;
    std::vector<MapNormal> mapnormallist;
    std::vector<TowerFloor> lingshoulist; // from the first floor up
};

// The row at that index; null outside the table.
template <class Row>
const Row* RowAt(const std::vector<Row>& table, int index) {
    return index >= 0 && index < std::ssize(table) ? &table[static_cast<std::size_t>(index)] : nullptr;
}

// The row at that index or, outside the table, the nearest one: a save may have been played with a longer table.
template <class Row>
const Row& NearestRow(const std::vector<Row>& table, int index) {
    static const Row none{};
    if (table.empty())
        return none;
    return table[std::min(static_cast<std::size_t>(std::max(index, 0)), table.size() - 1)];
}

// The catalogue's item of that id; an empty one when there is none.
const Item2& CatalogueItem(std::string_view id);

}
