/*
 * Keeps a row of figures for a role and turns such rows into ranked lists. Enter replaces a role's
 * row, and Best reads the top of one column area by area, merges the areas and numbers the places.
 * Nothing is cached here, so a ranking is worked out afresh for each request.
 */
#include "game_server/Rankings.h"
#include "engine/Numbers.h"
#include "engine/Strings.h"
#include "model/Gates.h"
#include <algorithm>
#include <map>
#include <set>

namespace {

// The rankings that are kept. A request's word becomes a column's name, so no other is taken.
constexpr std::string_view Kinds[] = {"level", "ce", "pvp", "endles", "answer"};
constexpr int MostPlaces = 100;
constexpr std::size_t MostAreas = 32;

// A set, so that an area named twice is asked once and its roles don't take two places. Once 32
// different areas are in, further ones are dropped silently.
std::set<int> AreasIn(std::string_view list) {
    std::set<int> areas;
    for (std::string_view area : Split(list, ","))
        if (areas.size() < MostAreas)
            areas.insert(numbers::ParseInt(area, -1));
    return areas;
}

}

void Rankings::Enter(std::int64_t roleId, int area, const PCRank& entry) {
    database.Write([&](Connection& db) {
        return db.Do("INSERT OR REPLACE INTO ranks VALUES (?, ?, ?, ?, ?, ?, ?, ?, ?, ?)", roleId, area,
                     entry.nick_name, numbers::ParseInt(entry.icon_path), entry.artstr, entry.level, entry.ce,
                     entry.pvp, entry.endles, entry.answer);
    });
}

std::vector<GetRank> Rankings::Best(const PGRank& request) {
    if (std::ranges::find(Kinds, request.rankType) == std::end(Kinds))
        return {};
    // SQLite takes a negative LIMIT as no limit at all, so a negative request becomes 0 and gets
    // no places.
    int limit = std::clamp(request.limit, 0, MostPlaces);
    // Area by area, so that only the top of each index is read.
    std::string question = Replace("SELECT role_id, name, icon, sect, KIND FROM ranks WHERE area = ? AND KIND > 0 "
                                   "AND level BETWEEN ? AND ? "
                                   "AND NOT (SELECT banned FROM accounts WHERE role_id = ranks.role_id) "
                                   "ORDER BY KIND DESC, role_id LIMIT ?",
                                   "KIND", request.rankType);
    auto found = database.Read([&](Connection& db) {
        std::multimap<std::pair<double, int>, GetRank> best;
        for (int area : AreasIn(request.areaId)) {
            for (Rows rows = db.Ask(question.c_str(), area, gates::Rankings, gates::LastOfRankings, limit);
                 rows.Next();) {
                GetRank place;
                place.roleId = static_cast<int>(rows.Whole(0));
                place.areaId = area;
                place.nickName = rows.Text(1);
                place.iconPath = static_cast<int>(rows.Whole(2));
                place.artstr = rows.Text(3);
                place.value = numbers::ToFloat(rows.Real(4));
                // Negated values put the highest first, and the smaller role id wins a tie, as in
                // the query. With 50 for role 7, 80 for role 9 and 50 for role 3, the order is 9,
                // 3, 7, with ranks 1, 2 and 3.
                best.emplace(std::pair(-rows.Real(4), place.roleId), place);
            }
        }
        return best;
    });
    std::vector<GetRank> places;
    for (auto& [order, place] : found) {
        if (std::ssize(places) == limit)
            break;
        place.rank = static_cast<int>(places.size()) + 1;
        places.push_back(std::move(place));
    }
    return places;
}
