/*
 * Translates roles, monsters, maps and plain names into the names, lives and sprite paths that the
 * fight view shows. Portraits and skies are both chosen by words found inside a name. Two tables
 * of such hints are read on first use and kept from then on, so later changes to them have no
 * effect while the program runs.
 */
#include "battle/Fighters.h"
#include "engine/Numbers.h"
#include "engine/Resources.h"
#include "engine/RichText.h"
#include "engine/Strings.h"
#include "model/Map.h"
#include "model/Monster.h"
#include "model/Player.h"
#include "model/Portraits.h"
#include "model/Table.h"
#include <algorithm>

namespace {
constexpr auto Itself = "本字", Nameless = "妖", UsualSky = "mountain", RealmSky = "realm";

// A word that a name may contain, and what the name then means.
struct Hint {
    std::string word, meaning;
};

std::vector<Hint> ReadHints(const char* path) {
    std::vector<Hint> hints;
    for (TableRow row : Table(path, Resources::Text(path), Table::Config).CompleteRows(0, 2)) {
        std::string meaning = row.Text(0), words = row.Text(1);
        // One row can list several words for the same meaning. With 本字 as the meaning, each of
        // them stands for itself.
        for (std::string_view word : Words(words))
            hints.push_back({std::string(word), meaning == Itself ? std::string(word) : meaning});
    }
    return hints;
}

// The name without its additions, as in 石狮·3阶, 巨蟹【攻】 or 童子[仙界].
std::string_view BareName(std::string_view name) {
    // The search starts at 1, so a name that begins with a bracket isn't cut down to nothing. If
    // there is no bracket, `npos` keeps the whole name.
    for (std::string_view added : {"【", "[", "(", "（"})
        name = name.substr(0, name.find(added, 1));
    return name.substr(0, name.find_first_of("0123456789", 1));
}

std::string Land(std::string_view sky, std::string_view seed) {
    return "Land/" + std::string(sky) + "/" + std::string(seed);
}

std::string Level(float level) {
    return "Lv." + numbers::WholeText(level) + " ";
}
}

FightView::Side RoleSide(const Player& role) {
    return {Level(role.level) + role.nickName + "[" + role.artstr + "]", role.maxHp2, PortraitPath(role.iconpath)};
}

FightView::Side EnemySide(const Monster& monster) {
    return {Level(monster.level) + monster.nickName + (monster.boss ? "[BOSS]" : ""), monster.maxHp2,
            PortraitOf(monster.nickName)};
}

std::string PortraitOf(std::string_view name) {
    static const auto hints = ReadHints("Config/Portraits");
    name = BareName(name);
    std::string_view character = LastChinese(name, Nameless);
    std::pair<std::size_t, std::size_t> best; // where the word ends, and how long it is
    for (const auto& [word, meaning] : hints) {
        std::size_t at = name.rfind(word);
        // Pairs compare by their end first and their length second. If 龙, 王 and 龙王 were all hints,
        // 火龙王 would take 龙王: it ends as late as 王 and is longer. On a tie the earlier hint stays.
        if (std::pair found{at + word.size(), word.size()}; at != name.npos && found > best) {
            best = found;
            character = meaning;
        }
    }
    return "Brush/" + std::string(character);
}

std::string LandOf(const Map& map) {
    return map.maptype == MapType::Fam ? Land(RealmSky, map.nickName) : LandOf(map.nickName);
}

std::string LandOf(std::string_view place) {
    static const auto hints = ReadHints("Config/PlaceSkies");
    // Here the first hint in the table's order wins, wherever it stands in the name, so the order
    // of the rows matters.
    auto hint = std::ranges::find_if(hints, [&](const Hint& hint) { return Contains(place, hint.word); });
    return Land(hint == hints.end() ? UsualSky : hint->meaning, place);
}
