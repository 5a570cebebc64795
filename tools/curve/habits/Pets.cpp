#include "Chores.h"
#include "model/Gates.h"
#include "model/PetBonus.h"
#include "pets/Commander.h"
#include "pets/PetLevels.h"
#include "pets/Summoning.h"

// The last door asks for months of its meals. It eats every gem: for the door of 599 he needs them himself first.
bool chores::FeedsCommander(const Life& life) {
    constexpr float fedFrom = 520, gemsShownAt = 599;
    float level = life.role.level;
    return life.Spare("宠物等级") < 0 || level > gemsShownAt || (level >= fedFrom && !WantsHighGems(life));
}

void chores::FeedPets(Life& life) {
    constexpr int lot = 10; // the smallest that the page offers
    Player& role = life.role;
    if (role.level < gates::Pets)
        return;
    if (int count = role.LingShi() / lot * lot; count > 0 && Summon(role, count))
        life.diary.Opens("宠物");
    RaiseAllPets(role.mo->kenl);
    if (FeedsCommander(life))
        FeedCommander(role);
    while (CanLevelUP(role.mo->petinfo))
        LevelUP(role.mo->petinfo);
    UpdatePetAtt(role);
}
