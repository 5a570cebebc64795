/*
 * Tests monsters, maps and the immortal realm by rules that span several rows or tables.
 * CheckWorld runs six checks on one Checker, and they share only its tables and its faults.
 * Lookups by id lead from a monster's drops to the items and from a map's groups to the monsters.
 * A broken rule is recorded and the check goes on, so later rows are still looked at.
 */
#include "engine/Numbers.h"
#include "tables/Checker.h"

// Monsters, maps, the chain of secret realms and the immortal realm.
namespace tables {

namespace {

constexpr auto Monsters = "Config/MonsterTable";
constexpr auto Maps = "Config/BaseMap";
constexpr int Level = 1, Copy = 2, Realm = 3, Boss = 4, Battlefield = 5; // types of maps
constexpr double BossQuality = 4.95;

// Cuts "7*500" into 7 and 500. An entry that doesn't split into two parts gets -1, which
// CheckDrops refuses as a chance below 1. The id is a view into the entry, so the entry's text
// must outlive it.
std::pair<std::string_view, double> Pair(std::string_view entry, std::string_view between) {
    auto parts = Split(entry, between);
    return {parts[0], parts.size() == 2 ? numbers::Parse(parts[1], -1) : -1};
}

void CheckDrops(const Row& monster, const std::map<std::string_view, const Row*>& items) {
    constexpr double certain = 1000000;
    // Drops with these eight ids are pieces of equipment and aren't looked up among the items. The
    // monster's level counts instead: 259 passes, 260 doesn't.
    constexpr int firstPiece = 70000, lastPiece = 70007;
    for (std::string_view drop : Split(monster.Text("drops"), "^")) {
        auto [id, chance] = Pair(drop, "*");
        monster.Need(chance >= 1 && chance <= certain, "drops", "needs a chance up to a million: " + std::string(drop));
        int code = numbers::ParseInt(id);
        if (code < firstPiece || code > lastPiece)
            monster.Need(items.contains(id), "drops", "no item has the id " + std::string(id));
        else
            monster.Need(monster.Number("level") >= 10 && monster.Number("level") < 260, "drops",
                         "pieces of equipment can only be made for levels 10 to 259");
    }
}

void CheckMonsters(Checker& checker) {
    const auto& rows = checker.Rows(Monsters);
    NeedUnique(rows, "id");
    NeedUnique(rows, "name");
    auto items = ByText(checker.Rows("Config/BaseProp"), "id");
    for (const Row& row : rows) {
        for (std::string_view column : {"life", "hit", "dodge", "crit_resistance"})
            row.Need(row.Number(column) > 0, column, "must be above 0");
        CheckDrops(row, items);
    }
}

// Adds the counts of all groups: "a/3+b/4" makes 7 waves. A group without a count takes one away,
// since Pair gives -1 for it.
int CountWaves(const Row& map) {
    double waves = 0;
    for (std::string_view group : Split(map.Text("monsters"), "+"))
        waves += Pair(group, "/").second;
    return numbers::ToInt(waves);
}

void CheckMaps(Checker& checker) {
    const auto& rows = checker.Rows(Maps);
    NeedUnique(rows, "id");
    NeedUnique(rows, "name");
    auto monsters = ByText(checker.Rows(Monsters), "id");
    int damageTests = 0;
    for (const Row& row : rows) {
        double type = row.Number("type");
        for (std::string_view group : Split(row.Text("monsters"), "+")) {
            auto monster = monsters.find(Pair(group, "/").first);
            if (monster == monsters.end())
                row.Fault("monsters", "no monster has the id of " + std::string(group));
            else
                row.Need(type != Boss || monster->second->Number("quality") >= BossQuality, "monsters",
                         "a boss map needs monsters of quality 4.95 or more");
        }
        bool groups = row.Text("monsters").find('+') != std::string_view::npos;
        row.Need(groups || (type != Copy && type != Realm), "monsters",
                 "needs two groups: from a single one comes one wave");
        // Both sides are truth values, so this fails either way: for a battlefield without 5 and
        // for a 5 on any other map.
        row.Need((row.Text("gathering") == "5") == (type == Battlefield), "gathering", "5 marks the battlefields");
        damageTests += type != Level && row.Number("level") == 1;
    }
    if (damageTests != 1)
        checker.Fault(Maps, "needs one damage test: the only map of level 1 that is no normal level");
}

// A realm has a level out of reach until the one before it, by id, is cleared.
void CheckChain(Checker& checker) {
    // Allowed are 5070103 to 5070133 and 5070191 to 5070228, which makes 31 + 38 = 69 ids, the
    // same as count. As the ids must also rise, a chain without faults holds each of them once. A
    // map with lastId itself is looked at, but refused.
    constexpr int firstId = 5070103, lastId = 5070229, count = 69, waves = 102, hidden = 999, firstLevel = 90;
    int found = 0, last = 0;
    for (const Row& row : checker.Rows(Maps)) {
        int id = numbers::ParseInt(row.Text("id"));
        if (id < firstId || id > lastId)
            continue;
        row.Need((id <= 5070133 || id >= 5070191) && id < lastId, "id", "no map but the chain's may have an id here");
        row.Need(row.Number("type") == Realm, "type", "must be 3 in the chain");
        row.Need(id > last, "id", "must rise along the chain");
        row.Need(row.Number("level") == (found == 0 ? firstLevel : hidden), "level",
                 "must be 90 for the first realm and 999 for all others");
        row.Need(CountWaves(row) >= waves, "monsters", "needs at least 102 waves, or the second half never opens");
        // Rows that broke a rule above count too, so a wrong level doesn't also bring a wrong
        // total.
        found++;
        last = id;
    }
    if (found != count)
        checker.Fault(Maps, "the chain needs 69 realms, not " + std::to_string(found));
}

void CheckMilestones(Checker& checker) {
    auto maps = ByText(checker.Rows(Maps), "id");
    // Gives null only for a map that is absent; one of the wrong type or level gets its faults and
    // is still returned.
    auto need = [&](int id, int type, int level) -> const Row* {
        auto map = maps.find(std::to_string(id));
        if (map == maps.end()) {
            checker.Fault(Maps, "lacks map " + std::to_string(id));
            return nullptr;
        }
        map->second->Need(map->second->Number("type") == type, "type", "must be " + std::to_string(type));
        map->second->Need(map->second->Number("level") == level, "level", "must be " + std::to_string(level));
        return map->second;
    };
    need(5070000, Level, 1);
    if (const Row* dojo = need(5070095, Realm, 90))
        dojo->Need(CountWaves(*dojo) == 101, "monsters", "the hall needs 101 waves");
    // The order of the list sets the levels, not the ids: 5070063 needs 70, 5070062 needs 80, and
    // the last one 160. The second loop goes on from the 170 left here, up to 250 for 5070241, so
    // an id added to the list shifts all levels after it.
    int level = 70;
    for (int id : {5070063, 5070062, 5070064, 5070100, 5070067, 5070066, 5070096, 5070097, 5070101, 5070102}) {
        need(id, Copy, level);
        level += 10;
    }
    for (int id = 5070233; id <= 5070241; id++, level += 10)
        need(id, Copy, level);
    need(5070230, Battlefield, 105);
    need(5070231, Battlefield, 150);
    need(5070232, Battlefield, 200);
}

void CheckGaps(Checker& checker) {
    constexpr int highest = 300, reach = 25;
    // Sorts the levels, whatever the order of the rows; of several maps with one level, the first
    // stands for all.
    std::map<double, const Row*> levels;
    for (const Row& row : checker.Rows(Maps))
        if (row.Number("type") == Level)
            levels.emplace(row.Number("level"), &row);
    // Starting at 1 lets the lowest map have at most level 26. After level 50, a next level of 75
    // passes and 76 is a fault on the row of 76. Without any normal level this stays 1, and the
    // test after the loop reports it.
    double last = 1;
    for (auto [level, row] : levels) {
        row->Need(level - last <= reach, "level", "leaves a gap above 25 levels, in which a role sees no new map");
        last = level;
    }
    if (last < highest)
        checker.Fault(Maps, "normal levels must go up to 300");
}

// A cleared stage is remembered by its level, so no two of a kind or line may have the same.
void CheckImmortal(Checker& checker) {
    std::map<std::string_view, double> last;
    for (const Row& row : checker.Rows("Config/MonsterSoar")) {
        // A new kind starts at 0, so its first level must be above 0. Rows of different kinds may
        // alternate, as each kind keeps its own last level.
        double& before = last[row.Text("kind")];
        row.Need(row.Number("level") > before, "level", "must rise within its kind");
        before = row.Number("level");
    }
    // Otherwise a kind "1" would hand its last level to line "1", and the test for lines without
    // floors would take that line as present.
    last.clear();
    for (const Row& row : checker.Rows("A_New_Config/xianjieFuben")) {
        double& before = last[row.Text("line")];
        row.Need(row.Number("level") > before, "level", "must rise within its line");
        before = row.Number("level");
    }
    for (std::string_view line : {"1", "2", "3", "4", "5", "6"})
        if (!last.contains(line))
            checker.Fault("A_New_Config/xianjieFuben", "line " + std::string(line) + " has no floors");
}

}

void CheckWorld(Checker& checker) {
    for (auto check : {CheckMonsters, CheckMaps, CheckChain, CheckMilestones, CheckGaps, CheckImmortal})
        check(checker);
}

}
