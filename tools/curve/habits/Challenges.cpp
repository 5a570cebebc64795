#include "Chores.h"
#include "challenges/Gathering.h"
#include "challenges/SkyTower.h"
#include "model/Calendar.h"
#include "model/Gates.h"
#include "screens/OutCity.h"

namespace {

constexpr double JobHours = 23; // over before he sits down at the same time the next day

}

void chores::Gather(Simulation& simulation) {
    std::string_view place = gathering::Places.front().name;
    if (gathering::IsWorking(simulation.role, ServerTime()))
        return;
    gathering::EndJob(simulation.role, place, ServerTime());
    if (gathering::CR2(simulation.role, place, JobHours, ServerTime()))
        simulation.diary.NoteOpening("采集");
}

void chores::ClimbTower(Simulation& simulation) {
    Player& role = simulation.role;
    if (role.level < gates::Tower || role.skycount < tower::TriesPerDay)
        return;
    tower::RushSKY(role, false);
    if (!tower::NormalFight(role))
        return;
    while (tower::StartFight(role).thiswin)
        simulation.diary.NoteOpening("通天塔");
    role.CalculateBaseAttribute();
    if (MayEnterCity(role))
        simulation.diary.NoteOpening("外城");
}

// Takes the number of his sign-ins for the age of his account, since he has signed in every day.
bool chores::MayEnterCity(const Player& role) {
    return OutCity::Lacking(role, role.GetSignt()).empty();
}
