/*
 * Checks the item table against what the game's code takes for granted about it: items asked for
 * by name or id, gems whose ids, names and prices follow from kind and level, and words and
 * numbers that carry a meaning. CheckItems runs the checks one after another on the same rows,
 * which they look up by name or id through ByText. A broken rule adds a fault to the checker and
 * the check goes on, so one run reports as much as it can.
 */
#include "engine/Numbers.h"
#include "model/BaseRole.h"
#include "model/Food.h"
#include "tables/Checker.h"
#include "tables/KnownItems.h"
#include <array>

namespace tables {

namespace {

constexpr auto Items = "Config/BaseProp";
constexpr double GemTab = 3;

// What the list of known items demands of a row: whether its use must be 1, and its tab and kind.
struct Known {
    bool use;
    int tab, kind;
};

// Reads lines of the form "use 2/14: A B", which here would give A and B the tab 2, the kind 14
// and a use; without "use " in front they must have none. Names are parted by spaces, so none can
// hold one, and a name listed twice keeps its last entry.
std::map<std::string_view, Known> ReadKnownItems() {
    std::map<std::string_view, Known> known;
    for (std::string_view line : Split(KnownItems, "\n")) {
        auto colon = line.find(": ");
        // Skips blank lines and others that hold no list of names.
        if (colon == std::string_view::npos)
            continue;
        std::string_view place = line.substr(0, colon);
        bool use = place.starts_with("use ");
        auto tabAndKind = Split(place.substr(use ? 4 : 0), "/");
        for (std::string_view name : Split(line.substr(colon + 2), " "))
            known[name] = {use, numbers::ParseInt(tabAndKind[0]), numbers::ParseInt(tabAndKind[1])};
    }
    return known;
}

// Portraits are known by their number: 易容丹100 to 149 for men, 200 to 249 for women.
constexpr std::string_view PortraitPill = "易容丹";

// Gives 105 for 易容丹105, and 0 for a name that doesn't begin with the pill, which callers take as
// "no portrait".
int PortraitOf(std::string_view name) {
    return name.starts_with(PortraitPill) ? numbers::ParseInt(name.substr(PortraitPill.size())) : 0;
}

// Works in both directions: each listed item must be in the table with its tab, kind and use, and
// a usable item in the table must be on the list.
void CheckKnownItems(Checker& checker) {
    const auto& rows = checker.Rows(Items);
    auto byName = ByText(rows, "name");
    auto known = ReadKnownItems();
    for (const auto& [name, item] : known) {
        auto row = byName.find(name);
        if (row == byName.end()) {
            checker.Fault(Items, "lacks '" + std::string(name) + "', which the game asks for by name");
            continue;
        }
        const Row& found = *row->second;
        found.Need(found.Number("tab") == item.tab, "tab", "must be " + std::to_string(item.tab));
        found.Need(found.Number("kind") == item.kind, "kind", "must be " + std::to_string(item.kind));
        found.Need((found.Text("use") == "1") == item.use, "use",
                   item.use ? "must be 1" : "must be 0: using it would fail");
    }
    // Asks for all hundred pills, 100 to 149 and 200 to 249, by their full names.
    for (int first : {100, 200})
        for (int number = first; number < first + 50; number++)
            if (!byName.contains(std::string(PortraitPill) + std::to_string(number)))
                checker.Fault(Items, "lacks the portrait pill " + std::to_string(number));
    // Portrait pills are excused from the list, because their number alone tells what they show.
    for (const Row& row : rows)
        if (row.Text("use") == "1" && !known.contains(row.Text("name")) && !PortraitOf(row.Text("name")))
            row.Fault("use", "must be 0: src/tables/KnownItems.cpp lists no use for it");
}

// Each line of KnownIds holds an id, a space and the name that the row must have. Ids are compared
// as text, so a leading zero would make a different id.
void CheckIds(Checker& checker) {
    const auto& rows = checker.Rows(Items);
    auto byId = ByText(rows, "id");
    for (std::string_view line : Split(KnownIds, "\n")) {
        if (line.empty())
            continue;
        auto parts = Split(line, " ");
        auto row = byId.find(parts[0]);
        if (row == byId.end())
            checker.Fault(Items, "lacks id " + std::string(line));
        else
            row->second->Need(row->second->Text("name") == parts[1], "name",
                              "must be " + std::string(parts[1]) + ", which the game asks for by this id");
    }
    // An id that the table lacks may be a code that starts a purchase. These are the codes.
    for (auto [first, last] : {std::pair{6000001, 6000009}, {6001001, 6001009}, {6901001, 6901015}})
        for (int id = first; id <= last; id++)
            if (auto row = byId.find(std::to_string(id)); row != byId.end())
                row->second->Fault("id", "is a purchase code and can't be an item");
    // The highest gem id that CheckGems builds, 9025020, just fits.
    for (const Row& row : rows)
        row.Need(row.Text("id").size() <= 7, "id", "has more than 7 digits");
}

// The number in holes is what the gem's smalltype must be.
struct GemKind {
    std::string_view name;
    int holes;
};

// The order is part of the gems' ids: 命中宝石 stands 23rd, so its ids run from 9023001 to 9023020.
// Moving an entry would demand other names for existing ids.
constexpr std::array<GemKind, 25> GemKinds = {
    {{"生命宝石", 9}, {"体力宝石", 10}, {"身法宝石", 11}, {"力量宝石", 11}, {"耐力宝石", 10},
     {"攻击宝石", 3}, {"防御宝石", 7},  {"金攻石", 1},    {"木攻石", 1},    {"水攻石", 1},
     {"火攻石", 1},   {"土攻石", 1},    {"金防石", 6},    {"木防石", 6},    {"水防石", 6},
     {"火防石", 6},   {"土防石", 6},    {"金晶石", 2},    {"木晶石", 2},    {"水晶石", 2},
     {"火晶石", 2},   {"土晶石", 2},    {"命中宝石", 4},  {"暴击宝石", 5},  {"闪避宝石", 8}}};

// One grade for each level from 1 to 20, in order. The bracket at the start also decides where
// CheckGems puts the grade in the name.
constexpr std::array<std::string_view, 20> GemGrades = {"一级", "二级", "三级",   "四级",   "五级",   "六级",  "七级",
                                                        "八级", "九级", "[洪荒]", "[混沌]", "[鸿蒙]", "[神]",  "[皇]",
                                                        "[帝]", "[真]", "[蛮]",   "[霸]",   "[虚]",   "[超脱]"};

// Returns the kind that a gem of this level must have. Levels 1 to 9 give 52 to 60, and levels 10
// to 20 go on at 195 to 205.
int GemShelf(int level) {
    constexpr int first = 52, firstNamed = 195, named = 10;
    return level < named ? first + level - 1 : firstNamed + level - named;
}

// Walks through 25 kinds of 20 levels, so 500 gems must exist, and derives from kind and level
// what each row must hold.
void CheckGems(Checker& checker) {
    auto byId = ByText(checker.Rows(Items), "id");
    for (int kind = 1; kind <= 25; kind++) {
        const GemKind& gem = GemKinds[kind - 1];
        // The price of the last level found, started afresh for each kind so that kinds aren't
        // compared with each other.
        double cheaper = 0;
        for (int level = 1; level <= 20; level++) {
            // Kind 3 at level 12 gives 9003012.
            std::string id = std::to_string(9000000 + kind * 1000 + level);
            auto found = byId.find(id);
            if (found == byId.end()) {
                checker.Fault(Items, "lacks the gem " + id);
                continue;
            }
            const Row& row = *found->second;
            // A plain grade goes before the name and a bracketed one after it: level 1 of the
            // first kind is 一级生命宝石, level 10 is 生命宝石[洪荒].
            std::string grade(GemGrades[level - 1]), name(gem.name);
            std::string whole = grade.starts_with("[") ? name + grade : grade + name;
            row.Need(row.Text("name") == whole, "name", "must be " + whole);
            row.Need(row.Number("quality") == level, "quality", "must be the gem's level");
            row.Need(row.Number("kind") == GemShelf(level), "kind", "must be " + std::to_string(GemShelf(level)));
            row.Need(row.Number("tab") == GemTab, "tab", "must be 3");
            row.Need(row.Number("smalltype") == gem.holes, "smalltype", "must be " + std::to_string(gem.holes));
            // Only the five kinds with smalltype 2 may have a value_2 above 0, and they must have
            // one.
            row.Need((row.Number("value_2") > 0) == (gem.holes == 2), "value_2", "belongs to spars");
            // Five gems make the next one; a dearer next one would make gem points from nothing.
            double price = row.Number("price");
            // Allows 2 above five times the lower price: after a gem of 100, the next may cost up
            // to 502. Level 1 has nothing below it to compare with.
            row.Need(level == 1 || price <= 5 * cheaper + 2, "price", "is above five gems of the level below");
            cheaper = price;
        }
    }
}

// Goes from the small type to the item, where CheckGems goes from the gem to its small type. The
// number is tested before the name, so the portrait rule applies only outside 1 to 13: 易容丹105 must
// have 105. Other items may have any type above 13 or below 1.
void CheckSmallTypes(Checker& checker) {
    for (const Row& row : checker.Rows(Items)) {
        auto name = row.Text("name");
        int type = numbers::ParseInt(row.Text("smalltype"));
        if (type >= 1 && type <= 11)
            row.Need(row.Number("tab") == GemTab, "smalltype", "1 to 11 belong to gems");
        else if (type == 12)
            row.Need(name.starts_with("卷轴·强化"), "smalltype", "12 belongs to the intensify scrolls");
        else if (type == 13)
            row.Need(name == "防爆符", "smalltype", "13 belongs to 防爆符");
        else if (int portrait = PortraitOf(name))
            row.Need(type == portrait, "smalltype", "must be the portrait's number");
    }
}

// What a part of a name means, or makes the game do, and which items may have it.
struct ReservedWord {
    std::string_view word, why;
    bool (*allowed)(const Row& row);
};

// Each function tells whether a row may keep the word. For 元宝 the name must repeat the price, so a
// price of 500 allows only 500元宝. 晶石 is limited among gems alone; items on other tabs may use it
// freely.
const ReservedWord ReservedWords[] = {
    {"元宝", "is counted as money",
     [](const Row& row) { return row.Text("name") == std::string(row.Text("price")) + "元宝"; }},
    {"原石", "is skipped when gems are cleared", [](const Row& row) { return row.Number("kind") == 22; }},
    {"易容丹", "shows a portrait", [](const Row& row) { return row.Number("tab") == 7; }},
    {"副本", "means the dungeons", [](const Row& row) { return row.Text("name") == "副本重置卡"; }},
    {"速度", "is recycled as a speed scroll", [](const Row& row) { return row.Number("kind") == 27; }},
    {"晶石", "marks a spar among gems",
     [](const Row& row) { return row.Number("tab") != GemTab || row.Number("smalltype") == 2; }},
    {"*", "separates a name from its count", [](const Row&) { return false; }},
    {"<", "begins a tag", [](const Row&) { return false; }},
    {">", "ends a tag", [](const Row&) { return false; }},
};

// A name that holds several of the words must be allowed by each of them.
void CheckWordsInNames(Checker& checker) {
    for (const Row& row : checker.Rows(Items))
        for (const ReservedWord& reserved : ReservedWords)
            if (row.Text("name").find(reserved.word) != std::string_view::npos)
                row.Need(reserved.allowed(row), "name",
                         "can't hold '" + std::string(reserved.word) + "', which " + std::string(reserved.why));
}

// Asks the food code itself, with a default role, whether a name gives energy, so table and code
// can't drift apart unnoticed.
void CheckFood(Checker& checker) {
    constexpr double everyday = 20;
    const BaseRole beginner;
    for (const Row& row : checker.Rows(Items)) {
        if (row.Number("kind") != FoodMadeType)
            continue;
        auto name = row.Text("name");
        row.Need(row.Text("text").find("恢复精力") != std::string_view::npos, "text",
                 "must hold 恢复精力, by which players know food");
        // A food must give energy, and its level must be 20 exactly when it is also a ration;
        // either one without the other is a fault.
        row.Need(FoodEnergy(name, beginner) > 0, "name", "gives no energy: Foods in src/model/Food.cpp lacks it");
        row.Need((row.Number("level") == everyday) == (RationEnergy(name, beginner) > 0), "level",
                 "must be 20 for the foods of quick meals, the Rations in src/model/Food.cpp, and another for others");
    }
}

// Compares two yes-or-no answers, so both the phrase in another item's text and its absence from
// 副本重置卡 are faults.
void CheckTexts(Checker& checker) {
    for (const Row& row : checker.Rows(Items))
        row.Need((row.Text("text").find("233级后") != std::string_view::npos) == (row.Text("name") == "副本重置卡"),
                 "text",
                 "233级后 belongs in the text of 副本重置卡 and nowhere else: the game shows copyIN in its place");
}

}

// No check changes the rows, so their order here sets only the order of the faults.
void CheckItems(Checker& checker) {
    NeedUnique(checker.Rows(Items), "id");
    NeedUnique(checker.Rows(Items), "name");
    for (auto check : {CheckKnownItems, CheckIds, CheckGems, CheckSmallTypes, CheckWordsInNames, CheckFood, CheckTexts})
        check(checker);
}

}
