#pragma once
#include "battle/FightLog.h"
#include "engine/Random.h"
#include "model/Monster.h"
#include "model/Player.h"
#include <optional>
#include <set>

// A fight in the immortal realm. Every blow lands; the skills in use and the number of rounds decide. The monster
// draws among so many moves, ten of which have a name.
FightLog ComputeRealmFight(Player& player, Monster& monster, int moves, Random::Source& dice = Random::Dice());

// Each in their order.
std::vector<Monster> RealmLevels();
std::vector<Monster> RealmBosses();
// The floors of one of the six copy lines, 1 to 6.
std::vector<Monster> RealmFloors(int line);

// The six lines of copies, with what they give.
struct RealmLine {
    const char* name;
    const char* material;
    int firstClear;                // pieces for the first win on a floor
    int daily;                     // pieces a floor that the daily sweep brings
    const char* comma;             // before the material, in what the sweep tells
    std::vector<int> MMOrpg::*won; // the floors won
};
const RealmLine& LineOf(int line);

// Each fights a stage and pays a win. The first win on a floor brings the line's material too, so that a floor waits
// until the bag has room for it.
FightLog FightRealmStage(Player& role, Monster& levelOrBoss);
std::optional<FightLog> FightRealmFloor(Player& role, Monster& floor, int line);
// Why the line's next floor has to wait; "" when it hasn't.
std::string RealmFloorRefusal(int line);

// What the lists of the realm say in place of a clear of their own.
constexpr auto SweptOnceADay = "每天只能扫荡一次\n3665版本开始，签到会自动扫荡";
// Once a day: spirit stones and materials for all that was ever won in the realm.
void ClearSoar(Player& role);
// The kinds that it would put into the bag.
std::set<std::string> SweptMaterials(const Player& role);
