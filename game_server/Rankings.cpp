#include "game_server/Rankings.h"
#include "engine/Numbers.h"
#include <algorithm>

namespace {

// A request's word becomes a column's name, so only these are taken.
constexpr std::string_view Kinds[] = {"level", "ce", "pvp", "endles", "answer"};
constexpr int MostPlaces = 100;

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
    // The list of areas, "1,2", is read as a JSON array.
    std::string areas = request.areaId.find_first_not_of("0123456789,") == std::string::npos ? request.areaId : "";
    std::string question = "SELECT role_id, area, name, icon, sect, " + request.rankType +
                           " AS value FROM ranks WHERE area IN (SELECT value FROM json_each(?)) AND value > 0 "
                           "ORDER BY value DESC, role_id LIMIT ?";
    return database.Read([&](Connection& db) {
        std::vector<GetRank> places;
        Rows rows = db.Ask(question.c_str(), "[" + areas + "]", std::clamp(request.limit, 0, MostPlaces));
        while (rows.Next()) {
            GetRank& place = places.emplace_back();
            place.rank = static_cast<int>(places.size());
            place.roleId = static_cast<int>(rows.Whole(0));
            place.areaId = static_cast<int>(rows.Whole(1));
            place.nickName = rows.Text(2);
            place.iconPath = static_cast<int>(rows.Whole(3));
            place.artstr = rows.Text(4);
            place.value = numbers::ToFloat(rows.Real(5));
        }
        return places;
    });
}
