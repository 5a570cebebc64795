/*
 * Holds names to a length limit and a list of banned words, several texts to a least number of
 * entries, and two texts about skills to not being swapped. CheckWords runs the three checks one
 * after another on the same Checker, which collects their faults. None stops at its first fault or
 * relies on another having run.
 */
#include "engine/Strings.h"
#include "tables/Checker.h"

// Names, the guide and the other long texts.
namespace tables {

namespace {

// Gathers the banned words first, then tries each of them on every name, so a name that holds two
// of them gets two faults.
void CheckNames(Checker& checker) {
    constexpr auto names = "Config/Names";
    constexpr int longest = 7;
    std::vector<std::string_view> banned;
    for (const Row& row : checker.Rows("Config/Names2"))
        banned.push_back(row.Text("entry"));
    for (const Row& row : checker.Rows(names)) {
        std::string_view name = row.Text("entry");
        row.Need(CountCharacters(name) <= longest, "entry", "is longer than 7 characters");
        for (std::string_view word : banned)
            if (Contains(name, word))
                row.Fault("entry", "holds the banned word " + std::string(word));
    }
}

void CheckCounts(Checker& checker) {
    // Longer texts pass. With 46 entries Strategy gets one fault, set on the text as a whole
    // because no row is to blame.
    constexpr std::pair<const char*, std::size_t> least[] = {{"Strategy", 47},
                                                             {"Help", 7},
                                                             {"Questions", 10},
                                                             {"About", 3},
                                                             {"PictureTexts", 7},
                                                             {"ShowvipGift", 6},
                                                             {"T12", 2},
                                                             {"A_Config/TeamCopy", 10000},
                                                             {"Config/S0/DreamEquip", 100},
                                                             {"Config/S0/DreamExp", 100},
                                                             {"Config/S0/DreamGold", 100},
                                                             {"Config/S0/DreamYB", 100},
                                                             {"Config/S0/DreamVip", 100}};
    for (auto [path, count] : least)
        if (checker.Rows(path).size() < count)
            checker.Fault(path, "needs at least " + std::to_string(count) + " entries");
}

// Finds the two texts of the guild's boss swapped: only that of the players' skills may hold these words.
void CheckBossTexts(Checker& checker) {
    // One text must hold the mark and the other must lack it, so a swap brings two faults, one for
    // each text.
    constexpr auto mark = "玩家技能";
    if (checker.Text("PayerSkill").find(mark) == std::string::npos)
        checker.Fault("PayerSkill", "must hold 玩家技能");
    if (checker.Text("BOSSSkill").find(mark) != std::string::npos)
        checker.Fault("BOSSSkill", "can't hold 玩家技能");
}

}

void CheckWords(Checker& checker) {
    for (auto check : {CheckNames, CheckCounts, CheckBossTexts})
        check(checker);
}

}
