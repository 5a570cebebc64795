#include "Chores.h"
#include "challenges/Gathering.h"
#include "challenges/SkyTower.h"
#include "model/Calendar.h"

namespace {

constexpr float TowerLevel = 180;
constexpr double JobHours = 23; // over before he sits down at the same time the next day
constexpr int TriesADay = 10;

// The gate of the outer city.
constexpr float CityPower = 1e9F, CityLevel = 257;
constexpr int CityFloor = 1000;

}

void chores::Gather(Life& life) {
    std::string_view place = gathering::Places.front().name;
    if (gathering::IsWorking(life.role, ServerTime()))
        return;
    gathering::EndJob(life.role, place, ServerTime());
    if (gathering::CR2(life.role, place, JobHours, ServerTime()))
        life.diary.Opens("采集");
}

void chores::ClimbTower(Life& life) {
    Player& role = life.role;
    if (role.level < TowerLevel || role.skycount < TriesADay)
        return;
    tower::RushSKY(role, false);
    if (!tower::NormalFight(role))
        return;
    while (tower::StartFight(role).thiswin)
        life.diary.Opens("通天塔");
    role.CalculateBaseAttribute();
    if (MayEnterCity(role))
        life.diary.Opens("外城");
}

bool chores::MayEnterCity(const Player& role) {
    return role.ce > CityPower && role.Sky3() > CityFloor &&
           role.level + static_cast<float>(role.articlemaxlv) >= CityLevel;
}
