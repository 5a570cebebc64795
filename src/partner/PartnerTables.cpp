/*
 * Turns the texts of the configuration tables into the typed rows of PartnerTables. Load pairs
 * each table with its parser, and ReadTable runs that parser over the rows and collects the
 * results in the order in which they come. The rules look rows up by index, so that order carries
 * meaning. Items are not copied here: CatalogueItem finds them in LoadConfig.
 */
#include "partner/PartnerTables.h"
#include "engine/Lists.h"

namespace partner {
namespace {

// The row type follows from what `parse` returns, so a new table needs only a parser and a line in
// Load. The parser must run before Good() is asked, since the answer concerns the cells it has
// just read.
template <class Parse>
auto ReadTable(const LoadConfig::Texts& read, const std::string& name, int columns, Parse parse) {
    std::string path = "A_New_Config/" + name, text = read(path);
    std::vector<std::invoke_result_t<Parse, TableRow&>> rows;
    for (TableRow row : Table(path, text, Table::NewConfig).CompleteRows(0, columns))
        if (auto parsed = parse(row); row.Good())
            rows.push_back(std::move(parsed));
    return rows;
}

// The base values are not set here, as CreatEquipment works them out from the affixes of this row.
Equipment2 GearIn(TableRow& row) {
    Equipment2 gear;
    gear.skillHit = row.Number(1);
    gear.level = row.Whole(2);
    gear.nick = row.Text(3);
    gear.attackPoint = row.Number(4);
    gear.defencePoint = row.Number(5);
    gear.hpPoint = row.Number(6);
    gear.allPoint = row.Number(7);
    gear.attack = row.Number(8);
    gear.defence = row.Number(9);
    gear.maxHp = row.Number(10);
    gear.finalHit = row.Number(11);
    gear.reduce = row.Number(12);
    gear.lvReduce = row.Whole(15);
    return gear;
}

TreasureRow TreasureIn(TableRow& row) {
    Equipment2 treasure;
    treasure.nick = row.Text(1);
    treasure.baseAttack = row.Number(2);
    treasure.defence = row.Number(3);
    treasure.maxHp = row.Number(4);
    treasure.attackPoint = row.Number(5);
    treasure.hpPoint = row.Number(6);
    treasure.defencePoint = row.Number(7);
    treasure.allPoint = row.Number(8);
    treasure.finalHit = row.Number(9);
    return {treasure, row.Whole(10)};
}

// Reads the columns that the tables of monsters and of tower beasts have in common.
Monster2 FighterIn(TableRow& row) {
    return {row.Whole(0), row.Text(1), row.Whole(2), row.Number(3), row.Number(4), row.Number(5)};
}

Monster2 MonsterIn(TableRow& row) {
    Monster2 monster = FighterIn(row);
    monster.lingshi = row.Whole(6);
    monster.exp = row.Whole(7);
    monster.introduce = row.Text(8);
    return monster;
}

// The experience has its own column here, and `lingshi` keeps its 0, so a beast pays no K coins of
// its own.
TowerFloor FloorIn(TableRow& row) {
    TowerFloor floor{FighterIn(row), row.Whole(7), row.Number(8), row.Whole(9)};
    floor.beast.exp = row.Whole(6);
    return floor;
}

LevelRow LevelIn(TableRow& row) {
    return {row.Number(1), row.Whole(2)};
}

RankRow RankIn(TableRow& row) {
    return {row.Text(1), row.Number(2), row.Whole(3)};
}

StrengthenRow StrengthenIn(TableRow& row) {
    return {row.Whole(1), row.Number(3), row.Number(4), row.Number(5)};
}

MapNormal StageIn(TableRow& row) {
    return {row.Whole(0), row.Whole(1), row.Text(2), row.Text(3)};
}

}

// Each number is one more than the highest column that the parser reads: GearIn reads up to column
// 15, so it asks for 16. A parser that reads further needs a higher number here.
PartnerTables PartnerTables::Load(const LoadConfig::Texts& read) {
    return {.explist = ReadTable(read, "Exp", 3, LevelIn),
            .joblist = ReadTable(read, "JobPanel", 4, RankIn),
            .ratelist = ReadTable(read, "EquipmentStrengthen", 6, StrengthenIn),
            .equiplist = ReadTable(read, "Equipment", 16, GearIn),
            .treasures = ReadTable(read, "Artifact", 11, TreasureIn),
            .monsterlist = ReadTable(read, "Monster", 9, MonsterIn),
            .mapnormallist = ReadTable(read, "Map_Normal", 4, StageIn),
            .lingshoulist = ReadTable(read, "Monster_LingShouTa", 10, FloorIn)};
}

const Item2& CatalogueItem(std::string_view id) {
    // Static, so that the reference returned for an unknown id stays valid.
    static const Item2 none;
    const Item2* item = FindIn(LoadConfig::instance->itemlist, id, &Item2::id);
    return item ? *item : none;
}

}
