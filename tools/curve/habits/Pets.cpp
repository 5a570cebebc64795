#include "Chores.h"
#include "model/Gates.h"
#include "model/PetBonus.h"
#include "pets/Commander.h"
#include "pets/PetLevels.h"
#include "pets/Summoning.h"

// Whether he feeds the pets' commander. The last door asks for one that was fed for months, but it eats every gem, and
// the door of 599 asks for gems, too.
bool chores::FeedsCommander(const Simulation& simulation) {
    constexpr float fedFrom = 520, gemsShownAt = 599;
    float level = simulation.role.level;
    return simulation.Spare("宠物等级") < 0 || level > gemsShownAt || (level >= fedFrom && !WantsHighGems(simulation));
}

void chores::FeedPets(Simulation& simulation) {
    constexpr int lot = 10; // the smallest that the page offers
    Player& role = simulation.role;
    if (role.level < gates::Pets)
        return;
    if (int count = role.LingShi() / lot * lot; count > 0 && Summon(role, count))
        simulation.diary.NoteOpening("宠物");
    RaiseAllPets(role.mo->kenl);
    if (FeedsCommander(simulation))
        FeedCommander(role);
    while (CanLevelUP(role.mo->petinfo))
        LevelUP(role.mo->petinfo);
    UpdatePetAtt(role);
}
