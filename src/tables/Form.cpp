/*
 * Builds the list of all forms, which says for each text how it splits into rows and columns and
 * what the named columns hold. Small helpers turn a compact list of columns into Column entries
 * and add the path prefix and separators that a family of texts shares. Forms builds the list at
 * its first call and keeps it; FormOf searches it by path, and Find and At search one form by a
 * column's name or place. A search without a match gives null, so callers must test for it.
 */
#include "tables/Form.h"
#include "engine/Numbers.h"
#include "engine/Strings.h"

namespace tables {

namespace {

// Columns are written "1 id text, 3 level": index, name, and the kind when it isn't a plain number.
std::vector<Column> Columns(std::string_view list) {
    std::vector<Column> columns;
    // Entries are parted by a comma and a space, words by one space. "3 level whole" becomes index
    // 3, name "level" and Kind::Whole, while "11 price" has no third word and stays a Number.
    for (std::string_view entry : Split(list, ", ")) {
        auto words = Split(entry, " ");
        auto kind = Kind::Number;
        // Any word but these four gives Packed, a misspelt one too. A new kind therefore needs a
        // branch of its own here.
        if (words.size() > 2)
            kind = words[2] == "text"       ? Kind::Text
                   : words[2] == "whole"    ? Kind::Whole
                   : words[2] == "drops"    ? Kind::Drops
                   : words[2] == "monsters" ? Kind::Monsters
                                            : Kind::Packed;
        // Copies the name, so a form doesn't depend on the list it was read from.
        columns.push_back({numbers::ParseInt(words[0]), std::string(words[1]), kind});
    }
    return columns;
}

// Rows end with "#" and columns with ",". This leaves "^", "*", "+" and "/" free for the drops and
// monsters packed into a single column of these tables.
Form Config(std::string path, int firstRow, int width, std::string_view columns) {
    return {"Config/" + path, "#", ",", firstRow, width, Columns(columns)};
}

// Here "^" parts the columns, so a column of the kind Drops, which uses the same sign between its
// entries, would be cut apart.
Form Records(std::string path, int firstRow, int width, std::string_view columns) {
    return {"A_New_Config/" + path, "&", "^", firstRow, width, Columns(columns)};
}

// Each row is one piece, named "entry". The path is taken as it is, with no prefix added. The flag
// `packed` concerns the whole text, unlike Kind::Packed, which concerns one column; T12 needs the
// latter and so is written out in All.
Form List(std::string path, std::string separator, bool packed = false) {
    return {std::move(path), std::move(separator), "", 0, 1, Columns("0 entry text"), packed};
}

// Without separators the whole text is a single row with a single column, named "text".
Form FreeText(std::string path) {
    return {std::move(path), "", "", 0, 1, Columns("0 text text")};
}

// The compiler joins the two pieces of the string, so the space after the 7 is needed: without it
// "7 dodge" would become one word and lose its name.
constexpr auto DreamColumns = "0 picture text, 1 name text, 2 level whole, 3 attack, 4 defence, 5 life, 6 hit, 7 "
                              "dodge, 8 crit, 9 crit_resistance";

// Places 1, 20 and 22 to 32 have no name, yet they count: the forms that use this list have a
// width of 34, since the last index is 33. A width must stay above the highest index named.
constexpr auto SpecialColumns =
    "0 level whole, 2 name text, 3 base_attack, 4 base_defence, 5 base_life, 6 base_dodge, 7 base_hit, 8 attack, 9 "
    "hit, 10 crit, 11 defence, 12 life, 13 dodge, 14 strength, 15 health, 16 stamina, 17 agility, 18 points, "
    "19 crit_multiplier, 21 life_factor, 33 crit_resistance";

std::vector<Form> All() {
    // Numbers after a path are the first row of data and the width. RealmIncome with 1 and 3 skips
    // one row of titles and has three columns in each row after it.
    std::vector<Form> forms = {
        Config("LevelUp", 1, 15,
               "0 key whole, 1 exp, 2 heart_exp_2_5, 3 heart_exp_3_6_8, 4 heart_exp_1_4_7, 7 heart_gold_2_5, "
               "8 heart_gold_3_6_8, 9 heart_gold_1_4_7, 10 intensify_chance, 11 intensify_gold, 12 intensify_factor, "
               "13 heart_exp_9, 14 heart_gold_9"),
        Config("PlayerArt", 1, 17,
               "0 sect text, 10 attack, 11 defence, 12 life, 13 hit, 14 dodge, 15 crit, 16 crit_resistance"),
        Config(
            "Suit", 0, 16,
            "1 attack_final, 2 attack, 3 attack_final_2, 4 attack_points, 5 attack_final_3, 6 attack_points_2, 7 crit, "
            "9 reduction, 10 defence, 11 reduction_2, 12 shown, 13 reduction_3, 14 defence_points, 15 hit_dodge"),
        Config("Equipment", 0, 19,
               "2 prefix text, 3 base_attack, 4 base_defence, 5 base_life, 6 base_dodge, 7 base_hit, 8 attack, 9 hit, "
               "10 crit, 11 defence, 12 life, 13 dodge, 14 points_3, 17 agility, 18 points"),
        Config("Special_Base", 2, 34, SpecialColumns),
        Config("Special_Base2", 2, 34, SpecialColumns),
        Config("Skill", 2, 11,
               "1 heart_id whole, 2 heart text, 3 heart_text text, 4 learn_level whole, 6 id whole, 7 name text, "
               "8 text text, 9 sect whole, 10 main whole"),
        Config("BaseProp", 3, 21,
               "1 id text, 2 name text, 3 level whole, 4 quality whole, 5 text text, 9 use whole, 10 shop whole, 11 "
               "price, "
               "14 tab whole, 15 kind whole, 16 kind_name text, 18 smalltype whole, 19 value, 20 value_2"),
        Config("Card", 1, 0, "0 pack text"), // its columns are the items of all packs
        Config("MonsterTable", 3, 38,
               "1 id text, 2 name text, 3 power, 4 level whole, 5 quality, 6 text text, 7 element text, 8 attack, "
               "9 defence, 10 life, 11 life_again, 12 hit, 13 dodge, 14 crit, 15 crit_resistance, 29 gold, 34 exp, "
               "36 drops drops, 37 blow text"),
        Config(
            "BaseMap", 2, 10,
            "1 id text, 2 name text, 3 type whole, 4 level whole, 5 monsters monsters, 7 gathering text, 8 text text, "
            "9 entries whole"),
        Config("Portraits", 0, 2, "0 character text, 1 words text"),
        Config("PlaceSkies", 0, 2, "0 sky text, 1 words text"),
        Config("RealmIncome", 1, 3, "0 id text, 1 gold, 2 exp"),
        {"Config/MonsterSoar", "&", ",", 2, 11,
         Columns("1 id text, 2 name text, 3 level whole, 4 kind whole, 5 attack, 6 defence, 7 life, 10 skill text")},
        List("Config/Names", "^", true),
        List("Config/Names2", "+", true),
        List("Strategy", "^"),
        List("Help", "^"),
        List("Questions", "^"),
        List("About", "^"),
        List("PictureTexts", "^"),
        FreeText("QiLinHelp"),
        FreeText("copyIN"),
        FreeText("T2"),
        FreeText("T14"),
        FreeText("T01"),
        FreeText("BOSSSkill"),
        FreeText("PayerSkill"),
        {"T12", "^", "", 0, 1, Columns("0 address packed")},
        List("ShowvipGift", "^"),
        List("OutFieldName", "#"),
        List("A_Config/TeamCopy", "+"),
        {"BOSSTEXT", "+", ",", 0, 2, Columns("0 name text, 1 text text")},
        {"CityBOSSTEXT", "+", ",", 0, 2, Columns("0 name text, 1 text text")},
        Records("Prop", 0, 16,
                "0 id text, 1 name text, 2 text text, 3 price whole, 7 level whole, 8 quality whole, 9 use whole, "
                "10 kind text, 11 kind_2 text, 12 source text, 13 value whole, 14 use_max whole, 15 shop whole"),
        Records("Exp", 0, 3, "1 exp, 2 points"),
        Records("JobPanel", 0, 4, "0 rank whole, 1 name text, 2 bonus, 3 kills"),
        Records("EquipmentStrengthen", 0, 6, "0 level whole, 1 chance, 3 factor, 4 exp, 5 life"),
        Records(
            "Equipment", 0, 16,
            "1 skill_damage, 2 wear_level whole, 3 prefix text, 4 strength, 5 stamina, 6 vitality, 7 points, 8 attack, "
            "9 defence, 10 life, 11 final_damage, 12 reduction, 15 level_off whole"),
        Records("Artifact", 0, 11,
                "0 level whole, 1 name text, 2 attack, 3 defence, 4 life, 5 strength, 6 vitality, 7 stamina, 8 points, "
                "9 final_damage, 10 pieces"),
        Records("Monster", 0, 9,
                "0 id whole, 1 name text, 2 level whole, 3 attack, 4 defence, 5 life, 6 coins, 7 exp, 8 text text"),
        Records("Map_Normal", 0, 4, "0 id whole, 1 level whole, 2 name text, 3 text text"),
        Records("Monster_LingShouTa", 0, 10,
                "0 id whole, 1 name text, 2 level whole, 3 attack, 4 defence, 5 life, 6 exp, 7 fragments, 8 sweep_exp, "
                "9 sweep_fragments"),
        Records("VIPlist", 0, 3, "0 from, 1 to, 2 pages whole"),
        Records("xianjieFuben", 1, 7,
                "0 id text, 1 name text, 2 level whole, 3 line whole, 4 attack, 5 defence, 6 life"),
    };

    // These five share one layout and differ only in path, such as "Config/S0/DreamExp".
    // CheckCounts asks for them by these paths.
    for (auto name : {"DreamEquip", "DreamExp", "DreamGold", "DreamYB", "DreamVip"})
        forms.push_back(Config("S0/" + std::string(name), 1, 10, DreamColumns));
    return forms;
}

}

// Names must be unique within a form, because the first match wins and a second column of that
// name could never be reached.
const Column* Form::Find(std::string_view name) const {
    for (const Column& column : columns)
        if (column.name == name)
            return &column;
    return nullptr;
}

// Compares the index written in the list, not the position in the vector, as unnamed places leave
// gaps: in RealmIncome both agree, in BaseProp index 9 is the sixth entry.
const Column* Form::At(int index) const {
    for (const Column& column : columns)
        if (column.index == index)
            return &column;
    return nullptr;
}

const std::vector<Form>& Forms() {
    // Built once and never changed, so pointers to a form or its columns stay valid until the
    // program ends. Row keeps such a pointer.
    static const auto forms = All();
    return forms;
}

// The path must match in full, prefix and case included: "Config/Names" finds a form, "Names"
// gives null.
const Form* FormOf(std::string_view path) {
    for (const Form& form : Forms())
        if (form.path == path)
            return &form;
    return nullptr;
}

}
