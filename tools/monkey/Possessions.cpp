/*
 * Takes stock of the loaded role and its partner as a map from names to amounts, and turns such a
 * map into text and back. Different things are kept apart by the wording of their names, and
 * whatever has the same name is added up. Since the map is sorted, equal possessions also give
 * equal text.
 */
#include "Possessions.h"
#include "engine/Numbers.h"
#include "engine/Strings.h"
#include "model/ActiveSkills.h"
#include "model/Currency.h"
#include "model/Player.h"
#include "shell/developers/CaseCommands.h"
#include <cmath>
#include <iomanip>
#include <sstream>

namespace {

// Counts a piece whether it is worn or not, since a new level may put a gift on. Of an accessory the levels are
// counted, since it changes its name as it grows.
void CountPiece(const Equipment& piece, Possessions& has) {
    // Two accessories of one type at level 3 +2 and level 4 +0 give 9 levels together. Other
    // pieces are counted by name, level and intensifying, so raising one moves it to another
    // entry.
    if (piece.WornAt() >= Equipment::Fashion)
        has["levels of " + piece.type] += piece.level + piece.intensifyLV;
    else
        has[piece.nickName + " Lv." + numbers::Text(piece.level) + " +" + numbers::Text(piece.intensifyLV)]++;
}

// A line of the bag's list ends in a count or is a single thing. "Iron Ore 12" adds 12 to
// "partner's Iron Ore", while "Iron Sword" has no number after its last blank and adds one under
// its whole name.
void CountPartner(const PlayerCopy& partner, Possessions& has) {
    has["partner's level"] = partner.level;
    has["partner's gold"] = partner.gold;
    has["partner's K coins"] = partner.lingshi;
    for (PartnerBag* bag : Panel::All<PartnerBag>()) {
        // Kept in a variable because the lines are views, which need the text to live through the
        // loop.
        std::string list = bag->List();
        for (std::string_view line : Split(Trim(list), "\n")) {
            auto blank = line.rfind(' ');
            double count = numbers::Parse(line.substr(blank + 1), NAN);
            if (std::isnan(count))
                has["partner's " + std::string(line)]++;
            else
                has["partner's " + std::string(line.substr(0, blank))] += count;
        }
    }
}

}

Possessions CountPossessions() {
    Player& role = *Player::current;
    Possessions has{{"level", role.level}};
    for (int i = 0; i < static_cast<int>(Currency::Experience); i++)
        has[std::string(NameOf(static_cast<Currency>(i)))] = Balance(role, static_cast<Currency>(i));
    for (const auto& stack : role.bag.itemList)
        has[stack->nickName] += stack->Count();
    for (const auto& piece : role.bag.equipmentList)
        CountPiece(*piece, has);
    // A slot may be empty, hence the check for null before `use`.
    for (const auto& piece : role.equipmentlist)
        if (piece && piece->use)
            CountPiece(*piece, has);
    for (int index = 1; index <= HeartCount; index++)
        has["level of heart " + numbers::Text(index)] = role.HeartAt(index).CurrentLevel();
    if (!role.pc.nick.empty())
        CountPartner(role.pc, has);
    return has;
}

std::string ToText(const Possessions& possessions) {
    std::ostringstream text;
    // With this many digits a double is read back exactly as it was.
    text.precision(std::numeric_limits<double>::max_digits10);
    for (const auto& [name, count] : possessions)
        text << std::quoted(name) << ' ' << count << '\n';
    return text.str();
}

// Names are quoted because they contain blanks. Reading stops at the first name or count that
// can't be read, and such a count stays 0.
Possessions FromText(const std::string& text) {
    Possessions possessions;
    std::istringstream lines(text);
    for (std::string name; lines >> std::quoted(name);)
        lines >> possessions[name];
    return possessions;
}
