#include "Chores.h"
#include "challenges/Gathering.h"
#include "challenges/SkyTower.h"
#include "model/Calendar.h"
#include "model/Gates.h"
#include "screens/OutCity.h"

namespace {

constexpr double JobHours = 23; // over before he sits down at the same time the next day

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
    if (role.level < gates::Tower || role.skycount < tower::TriesADay)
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

// He has signed in on every day of his account.
bool chores::MayEnterCity(const Player& role) {
    return OutCity::Lacking(role, role.GetSignt()).empty();
}
