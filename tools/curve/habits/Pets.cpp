#include "Chores.h"
#include "model/Gates.h"
#include "model/PetBonus.h"
#include "pets/Commander.h"
#include "pets/PetLevels.h"
#include "pets/Summoning.h"

// It eats every gem, and up to the door of 599 he needs them himself.
bool chores::FeedsCommander(const Life& life) {
    constexpr float gemsShownAt = 599;
    return life.Spare("宠物等级") < 0 || life.role.level > gemsShownAt;
}

void chores::FeedPets(Life& life) {
    Player& role = life.role;
    if (role.level < gates::Pets)
        return;
    if (role.LingShi() > 0 && Summon(role, role.LingShi()))
        life.diary.Opens("宠物");
    RaiseAllPets(role.mo->kenl);
    if (FeedsCommander(life))
        FeedCommander(role);
    while (CanLevelUP(role.mo->petinfo))
        LevelUP(role.mo->petinfo);
    UpdatePetAtt(role);
}
