/*
 * Checks the tables of the player's role, where the game's code expects certain rows at certain
 * places. Most checks first compare the number of rows and then match each row with a fixed list
 * or a count by its position. A wrong count is only reported, so the loops after it must cope with
 * too few or too many rows. CheckRole runs them in turn on one checker, which collects the faults.
 */
#include "engine/Strings.h"
#include "tables/Checker.h"

// Levels, sects, equipment, hearts and packs: mostly rows that the game's code expects in their places.
namespace tables {

namespace {

// Demands the exact number but doesn't stop the caller, which has to guard its own indexing.
void NeedRows(Checker& checker, const std::string& path, int count) {
    if (int found = static_cast<int>(checker.Rows(path).size()); found != count)
        checker.Fault(path, "must have " + std::to_string(count) + " rows, not " + std::to_string(found));
}

// Keys 2 to 1026 make 1025 rows, and row i must have the key 2 + i.
void CheckLevels(Checker& checker) {
    constexpr auto levels = "Config/LevelUp";
    constexpr int first = 2, last = 1026;
    const auto& rows = checker.Rows(levels);
    NeedRows(checker, levels, last - first + 1);
    for (std::size_t i = 0; i < rows.size(); i++)
        rows[i].Need(rows[i].Number("key") == first + static_cast<int>(i), "key", "must count up from 2 without a gap");
    // The same rows also serve intensifying, counted from +0 at the first. The test for empty is
    // needed because NeedRows lets an empty table through.
    if (!rows.empty())
        rows[0].Need(rows[0].Number("intensify_factor") == 1, "intensify_factor", "must be 1 for +0");
}

void CheckSects(Checker& checker) {
    constexpr auto sects = "Config/PlayerArt";
    // The largest value that the bars of the sect choice can show.
    constexpr std::pair<std::string_view, double> most[] = {
        {"attack", 30}, {"defence", 17},          {"life", 80}, {"hit", 17}, {"dodge", 6},
        {"crit", 0.1},  {"crit_resistance", 0.08}};
    NeedRows(checker, sects, 6);
    // The limit itself still fits: a crit of 0.1 passes, while 0 and 0.11 don't.
    for (const Row& row : checker.Rows(sects))
        for (auto [column, limit] : most)
            row.Need(row.Number(column) > 0 && row.Number(column) <= limit, column, "must be above 0 and fit its bar");
}

void CheckEquipment(Checker& checker) {
    constexpr auto equipment = "Config/Equipment";
    // Both are compared with Index(), which counts from the start of the text and not from the
    // first stored row.
    constexpr int giftRow = 26, firstGod = 32;
    constexpr std::string_view gods[] = {"星光", "沧溟", "神舞", "霸王", "咸鱼",  "天仙", "金仙", "玄仙",
                                         "仙王", "仙帝", "超圣", "绝圣", "霸圣",  "帝圣", "神圣", "神帝",
                                         "至尊", "主宰", "天道", "轮回", "往生",  "混沌", "虚无", "远古",
                                         "神魔", "本源", "神罚", "永恒", "Zorva", "乾坤"};
    // 32 rows before the gods and 30 gods make 62.
    NeedRows(checker, equipment, firstGod + static_cast<int>(std::size(gods)));
    for (const Row& row : checker.Rows(equipment)) {
        auto prefix = row.Text("prefix");
        // Guards the lookup in gods when the table is too long. Row 33 takes the second entry and
        // must be 沧溟の; rows outside the range may not hold の at all.
        if (row.Index() >= firstGod && row.Index() < firstGod + static_cast<int>(std::size(gods))) {
            std::string name = std::string(gods[row.Index() - firstGod]) + "の";
            row.Need(prefix == name, "prefix", "must be " + name);
        } else
            row.Need(!Contains(prefix, "の"), "prefix", "can't hold の, which marks god pieces");
        // Holds in both directions: row 26 must contain 村里, and no other row may.
        row.Need(Contains(prefix, "村里") == (row.Index() == giftRow), "prefix",
                 "村里 marks the gift pieces of row 26 and nothing else");
    }
    // Of these three tables only the number of rows is checked here.
    NeedRows(checker, "Config/Suit", 18);
    NeedRows(checker, "Config/Special_Base", 749);
    NeedRows(checker, "Config/Special_Base2", 30);
}

void CheckSkills(Checker& checker) {
    constexpr auto skills = "Config/Skill";
    // The skills, four for each heart; one that is "" here may be called anything.
    constexpr std::string_view names[] = {
        "基本剑术", "舍命一击", "即死魔法", "乾坤一掷", "不败佛指", "摧心魔咒", "飞雪龙闪", "圣火圣隐", "醉仙神剑",
        "断浪龙印", "金光乍现", "春木之歌", "鬼雾水刃", "火蛇之舞", "土流大河", "上苍之怒", "摩诃无量", "驾轻就熟",
        "化骨绵掌", "天火燃穹", "炎龙无双", "复活青炎", "天地明灭", "元素之力", "北冥神功", "耀阳蚀森", "",
        "越战越勇", "天罚",     "化功大法", "斗转星移", "棒打狗头", "不死之身", "易筋锻骨", "冰凝霜华", ""};
    // One heart for every four skills, so nine hearts must go with the 36 names above; adding
    // skills means extending both lists.
    constexpr std::string_view hearts[] = {"天机卷", "玄心卷", "秋水卷", "逍遥卷",  "离殇卷",
                                           "大雅卷", "七星卷", "阴阳卷", "战神图录"};
    const auto& rows = checker.Rows(skills);
    NeedRows(checker, skills, static_cast<int>(std::size(names)));
    NeedUnique(rows, "id");
    NeedUnique(rows, "name");
    // Stops at the shorter of table and list, since a wrong number of rows has only been reported.
    for (std::size_t i = 0; i < std::min(rows.size(), std::size(names)); i++) {
        const Row& row = rows[i];
        row.Need(names[i].empty() || row.Text("name") == names[i], "name", "must be " + std::string(names[i]));
        // Whole division groups the rows: 0 to 3 belong to the first heart, 4 to 7 to the second.
        row.Need(row.Text("heart") == hearts[i / 4], "heart", "must be " + std::string(hearts[i / 4]));
        // A sect below 0 means that the skill isn't tied to one, and then the phrase must be
        // absent.
        row.Need(Contains(row.Text("text"), "弟子可以学习") == (row.Number("sect") >= 0), "text",
                 "must hold 弟子可以学习 exactly when only one sect may learn it");
    }
}

// The first row of the packs holds the ids of all goods, each other row a pack's counts of them.
void CheckPacks(Checker& checker) {
    constexpr auto packs = "Config/Card";
    constexpr int pages = 16;
    const auto& rows = checker.Rows(packs);
    // Sixteen packs and the row of ids make 17.
    NeedRows(checker, packs, pages + 1);
    // front() below needs a row.
    if (rows.empty())
        return;
    auto items = ByText(checker.Rows("Config/BaseProp"), "id");
    const Row& ids = rows.front();
    // The first two and the last two columns hold no ids: with 10 columns, 2 to 7 are looked up.
    // The fault is given to the checker directly because the column is known by its index, not its
    // name.
    for (int i = 2; i < ids.Columns() - 2; i++)
        if (!items.contains(ids[i]))
            checker.Fault(packs, "no item has the id " + std::string(ids[i]), ids.Index(), i);
    // Counts belong to ids by their column, so each row must be as wide as the row of ids.
    for (const Row& row : rows)
        row.Need(row.Columns() == ids.Columns(), "", "has other columns than the row of ids");
}

// The bands must begin at 0 and join without gap or overlap: after one from 0 to 100, the next
// starts at 100. The end is taken from the row even after a fault, so one wrong start is reported
// once.
void CheckVipBands(Checker& checker) {
    double end = 0;
    for (const Row& row : checker.Rows("A_New_Config/VIPlist")) {
        row.Need(row.Number("from") == end, "from", "must be where the band before ends");
        end = row.Number("to");
    }
}

}

void CheckRole(Checker& checker) {
    for (auto check : {CheckLevels, CheckSects, CheckEquipment, CheckSkills, CheckPacks, CheckVipBands})
        check(checker);
}

}
