/*
 * Checks the partner's tables: goods that the game asks for by id or name, monsters, the stages
 * that lead to them, and the starting rows of growth. The stage check computes a monster's id from
 * that of a stage, copy or boss, and this works because the monster check demands ids without a
 * gap from the same first number. The checks share only the checker, which holds the rows and
 * collects the faults.
 */
#include "engine/Numbers.h"
#include "tables/Checker.h"
#include <limits>

// The partner's tables, whose ids are computed from each other.
namespace tables {

namespace {

constexpr auto Items = "A_New_Config/Prop";
constexpr auto Monsters = "A_New_Config/Monster";
constexpr auto Stages = "A_New_Config/Map_Normal";
// CheckStages tells the three apart by size alone, so copies must stay below bosses and bosses
// below stages. FirstStage is also the id of the first monster.
constexpr int FirstStage = 5000001, FirstCopy = 1000001, FirstBoss = 2000001;

// The items that the game asks for by id: "id" alone, or "id name" where the name must match, too.
constexpr std::string_view KnownItems[] = {"50101",          "50102 祝福石",
                                           "50107",          "50108",
                                           "50109",          "50110",
                                           "50111",          "50112",
                                           "50113",          "50114",
                                           "50115",          "50116",
                                           "50117",          "50118 薛定谔之石",
                                           "62101 狂风剑法", "62102 天罚",
                                           "62103 越战越勇", "62131",
                                           "62132",          "62133",
                                           "64106 转职凭证", "65032",
                                           "70101 九天魔晶", "70201 宝石转换符",
                                           "70202 重铸石",   "70205 升星石"};

// These must be in the table under exactly this spelling and have a use of 1. Note that the names
// with 100 and 百 differ: 百 stands only before R and S.
constexpr std::string_view UsedByName[] = {
    "6R充值卡",    "29R充值卡",   "57R充值卡",   "122R充值卡",  "330R充值卡",  "650R充值卡", "10万KB",
    "20万KB",      "50万KB",      "100万KB",     "黄金月卡",    "钻石月卡",    "至尊月卡",   "龙之证明",
    "转性丹",      "改名卡",      "藏天丹",      "5倍界王拳",   "5倍界王拳R",  "5倍界王拳S", "10倍界王拳",
    "10倍界王拳R", "10倍界王拳S", "20倍界王拳",  "20倍界王拳R", "20倍界王拳S", "50倍界王拳", "50倍界王拳R",
    "50倍界王拳S", "100倍界王拳", "百倍界王拳R", "百倍界王拳S"};

// Finds goods by id and by name through maps that keep the first of any repeated rows; the repeats
// themselves are reported at the start.
void CheckGoods(Checker& checker) {
    const auto& rows = checker.Rows(Items);
    NeedUnique(rows, "id");
    NeedUnique(rows, "name");
    auto byId = ByText(rows, "id"), byName = ByText(rows, "name");
    for (std::string_view known : KnownItems) {
        auto parts = Split(known, " ");
        auto row = byId.find(parts[0]);
        if (row == byId.end())
            checker.Fault(Items, "lacks id " + std::string(known));
        else if (parts.size() > 1)
            row->second->Need(row->second->Text("name") == parts[1], "name", "must be " + std::string(parts[1]));
    }
    // Builds 72 ids from four kinds, nine grades and an optional 6 in front: kind 901 at grade 1
    // gives 90101 and 690101.
    for (std::string_view kind : {"901", "902", "903", "907"})
        for (int grade = 1; grade <= 9; grade++)
            for (std::string_view evil : {"", "6"})
                if (std::string id = std::string(evil) + std::string(kind) + "0" + std::to_string(grade);
                    !byId.contains(id))
                    checker.Fault(Items, "lacks the gem " + id);
    for (std::string_view name : UsedByName)
        if (auto row = byName.find(name); row == byName.end())
            checker.Fault(Items, "lacks '" + std::string(name) + "', which the game asks for by name");
        else
            row->second->Need(row->second->Text("use") == "1", "use", "must be 1");
    // Searches the raw text, so a '#' in any column counts, and the fault names the table instead
    // of a row.
    if (checker.Text(Items).find('#') != std::string::npos)
        checker.Fault(Items, "can't hold '#', which would cut the partner's saved bag");
}

void CheckMonsters(Checker& checker) {
    // The products are formed as doubles, so they can pass the limit of an int without
    // overflowing. They allow at most 1431655 coins and 35791394 exp.
    constexpr double most = std::numeric_limits<int>::max(), bossCoins = 1500, bossExp = 60;
    int id = FirstStage;
    for (const Row& row : checker.Rows(Monsters)) {
        // The expected id rises with each row whatever the row holds, so one missing monster also
        // gives faults for the rows after it.
        row.Need(row.Number("id") == id++, "id", "must count up from 5000001 without a gap");
        row.Need(row.Number("coins") * bossCoins < most, "coins", "is too much once a boss pays 1500 times as much");
        row.Need(row.Number("exp") * bossExp < most, "exp", "is too much once a boss pays 60 times as much");
    }
}

// Every stage, copy and boss finds its monster by its own id.
void CheckStages(Checker& checker) {
    auto monsters = ByText(checker.Rows(Monsters), "id");
    // The id expected of the next stage, and how many copies and bosses have been seen so far.
    int next = FirstStage, copies = 0, bosses = 0;
    for (const Row& row : checker.Rows(Stages)) {
        // A stage's monster has the stage's own id. Copy 1000001 leads to monster 5000019 and copy
        // 1000002 to 5000024; boss 2000001 leads to 5000030 and boss 2000002 to 5000035.
        int id = numbers::ParseInt(row.Text("id")), monster = id;
        if (id >= FirstStage) {
            // Stages must run 5000001, 5000006, 5000011 and so on, and none may follow a copy or a
            // boss.
            row.Need(id == next && copies + bosses == 0, "id", "stages come first and count up by five");
            // Counts on from the id found, not the one expected, so a single jump gives a single
            // fault.
            next = id + 5;
        } else if (id >= FirstBoss)
            monster = FirstStage + 29 + 5 * (id - FirstBoss), bosses++;
        else
            monster = FirstStage + 18 + 5 * (id - FirstCopy), copies++;
        row.Need(monsters.contains(std::to_string(monster)), "id",
                 "its monster " + std::to_string(monster) + " is missing");
    }
    if (copies < 7 || bosses < 7)
        checker.Fault(Stages, "needs at least 7 copies and 7 bosses");
}

// The first row of each of these three tables is the starting state, so it must hold the value
// that changes nothing: 1 for a factor or points, 0 for a bonus.
void CheckGrowth(Checker& checker) {
    const auto& levels = checker.Rows("A_New_Config/Exp");
    levels.front().Need(levels.front().Number("points") == 1, "points", "must be 1 for a new partner");
    const auto& ranks = checker.Rows("A_New_Config/JobPanel");
    ranks.front().Need(ranks.front().Number("bonus") == 0, "bonus", "must be 0 for a new partner");
    const auto& strengthen = checker.Rows("A_New_Config/EquipmentStrengthen");
    strengthen.front().Need(strengthen.front().Number("factor") == 1, "factor", "must be 1 for +0");
    // Thirty steps and the row for +0 make 31. Equipment below may have more than its 110 rows,
    // but not fewer.
    if (strengthen.size() != 31)
        checker.Fault("A_New_Config/EquipmentStrengthen", "must have rows for +0 to +30");
    if (checker.Rows("A_New_Config/Equipment").size() < 110)
        checker.Fault("A_New_Config/Equipment", "must have 110 rows, one for ten drop levels each");
}

}

void CheckPartner(Checker& checker) {
    for (auto check : {CheckGoods, CheckMonsters, CheckStages, CheckGrowth})
        check(checker);
}

}
