#pragma once
#include "battle/FightLog.h"
#include "model/Monster.h"
#include "model/Player.h"
#include <optional>
#include <set>

// Fights a whole fight in the immortal realm. Every blow lands, but for the first ones on a role with a keepsake of the
// tiger year; the skills in use and the number of rounds decide. The monster draws one of `moves` moves each round, ten
// of which have a name.
FightLog ComputeRealmFight(Player& player, Monster& monster, int moves);

// The levels and the bosses of the immortal realm, in the order in which they are fought.
std::vector<Monster> RealmLevels();
std::vector<Monster> RealmBosses();
// The floors of one of the six copy lines, 1 to 6.
std::vector<Monster> RealmFloors(int line);

// One of the six copy lines, with what it gives.
struct RealmLine {
    const char* name;
    const char* material;
    int firstClear;                // pieces of the material for the first win on a floor
    int daily;                     // pieces that the daily sweep brings for each floor won
    const char* comma;             // stands before the material in the sweep's report
    std::vector<int> MMOrpg::*won; // the floors won
};
const RealmLine& LineOf(int line);

// Each fights a stage and pays a win. The first win on a floor also brings the line's material, so FightRealmFloor
// returns nothing until the bag has room for it.
FightLog FightRealmStage(Player& role, Monster& levelOrBoss);
std::optional<FightLog> FightRealmFloor(Player& role, Monster& floor, int line);
// Why the line's next floor can't be fought yet, or "".
std::string RealmFloorRefusal(int line);

// What the sweep buttons in the realm's lists say. They do nothing else.
constexpr auto SweptOnceADay = "每天只能扫荡一次\n3665版本开始，签到会自动扫荡";
// The realm's daily sweep: gives spirit stones and materials for all that was ever won there.
void ClearSoar(Player& role);
// The materials that ClearSoar would put into the bag.
std::set<std::string> SweptMaterials(const Player& role);
