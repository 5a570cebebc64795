/*
 * Spends an immortal's materials in the city and then fights as far as he can through the realm's
 * stages, bosses, copies and dreams. Ascend leads the way: the city depends on MayEnterCity alone,
 * the rest also on level, and the copies on power too. Materials are measured with Spare or
 * DoorTakes where the next breakthrough may want them. The fights run until a loss, with the
 * player's own lists of wins marking where to go on.
 */
#include "Chores.h"
#include "battle/RealmFight.h"
#include "challenges/DreamRealms.h"
#include "equipment/Artifacts.h"
#include "model/Gates.h"
#include "progression/Infusions.h"
#include "progression/MaterialSlots.h"
#include <functional>

namespace {

// Fights on from the first stage that he hasn't won until he loses.
void FightThrough(Simulation& simulation, const std::string& name, const std::vector<Monster>& stages,
                  const std::vector<int>& won, const std::function<FightLog(Monster&)>& fight) {
    // The size of won is the index of the next stage, so it has to refer to the player's own list,
    // which grows with his wins. With a copy the loop would repeat one stage.
    while (won.size() < stages.size()) {
        // A copy, since the fight takes a monster that it may change and the list of stages must
        // stay as it is.
        Monster monster = stages[won.size()];
        if (!fight(monster).thiswin)
            return;
        simulation.diary.NoteOpening(name);
        if (monster.boss)
            simulation.diary.NoteOpening(monster.nickName, Diary::Opening::Place);
    }
}

void Dream(Simulation& simulation) {
    dreams::SweepAll(simulation.role);
    // Each realm goes on until it waits for a sweep, is complete or a fight isn't won. An empty
    // result is read as a default FightLog and ends the realm like a defeat.
    for (const dreams::Realm& realm : dreams::Realms)
        while (!dreams::WaitsForSweep(simulation.role, realm) && !dreams::IsComplete(simulation.role, realm) &&
               dreams::InitFight(simulation.role, realm).value_or(FightLog{}).thiswin)
            simulation.diary.NoteOpening("幻境");
}

void FillSlots(Simulation& simulation, const slots::Track& track) {
    Player& role = simulation.role;
    for (int slot = 0; slot < slots::Count(role, track); slot++) {
        if (slots::IsBought(role, track, slot))
            continue;
        // The first slot that he can't afford ends the visit to this track, so strengthening waits
        // until every slot is bought. Spare is asked again for each slot because the last purchase
        // has used some up.
        if (simulation.Spare(track.material) < slots::NeededFor(track, slot))
            return;
        slots::Buy(role, track, slot);
        simulation.diary.NoteOpening(track.name);
    }
    // At most one strengthening per call, and none for a track without strength.
    if (track.strength && simulation.Spare(track.material) >= slots::StrengthPrice(role, track)) {
        slots::Strengthen(role, track);
        simulation.diary.NoteOpening(track.name + std::string("强化"));
    }
}

void SpendInTheCity(Simulation& simulation) {
    Player& role = simulation.role;
    // The door is asked again before each artifact, so fragments that it takes aren't spent here.
    for (int artifact = 0; artifact < std::ssize(Artifacts); artifact++)
        if (!simulation.DoorTakes(ArtifactFragment) && GetArt(artifact))
            simulation.diary.NoteOpening(Artifacts[artifact].name);
    if (!simulation.DoorTakes(ArtifactFragment))
        StrongOneKey();
    for (int tier = 0; tier < infusions::Tiers; tier++)
        if (infusions::CanInfuse(role, tier))
            infusions::Infuse(role, tier);
    // Each track stops on its own, so a shortage in one doesn't keep the next from being filled.
    FillSlots(simulation, slots::WarSouls);
    FillSlots(simulation, slots::Attire);
    if (role.GetP() > 0) // relics only multiply what 攻击秘术 gives
        FillSlots(simulation, slots::Relics);
    if (role.level >= gates::Pets)
        FillSlots(simulation, slots::PetAssists);
}

}

bool chores::IsImmortal(const Player& role) {
    return role.rb >= Rebirth::Nine;
}

void chores::Ascend(Simulation& simulation) {
    Player& role = simulation.role;
    if (MayEnterCity(role))
        SpendInTheCity(simulation);
    if (role.level < gates::ImmortalRealm)
        return;
    // Levels and bosses share this fight; they differ in the stages and in the list of wins that
    // they are given.
    auto stage = [&](Monster& monster) { return FightRealmStage(role, monster); };
    FightThrough(simulation, "仙界", RealmLevels(), role.mo->normalLV, stage);
    FightThrough(simulation, "仙界BOSS", RealmBosses(), role.mo->boss, stage);
    // Lines count from 1, and each has its own list of wins, picked through the member pointer in
    // LineOf. A loss in one line still leaves the next to be tried.
    if (role.level >= gates::ImmortalCopies && role.ce2 >= gates::ImmortalCopyPower)
        for (int line = 1; line <= RealmLines; line++)
            FightThrough(simulation, "仙界副本", RealmFloors(line), (*role.mo).*LineOf(line).won,
                         [&](Monster& floor) { return FightRealmFloor(role, floor, line).value_or(FightLog{}); });
    simulation.diary.BookPurses();
    if (role.level >= gates::DreamRealms && MayEnterCity(role))
        Dream(simulation);
}
