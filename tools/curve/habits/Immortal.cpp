#include "Chores.h"
#include "battle/RealmFight.h"
#include "challenges/DreamRealms.h"
#include "equipment/Artifacts.h"
#include "model/Gates.h"
#include "progression/Infusions.h"
#include "progression/MaterialSlots.h"
#include <functional>

namespace {

// From the first stage that isn't won, as far as he wins.
void FightThrough(Life& life, const std::string& name, const std::vector<Monster>& stages, const std::vector<int>& won,
                  const std::function<FightLog(Monster&)>& fight) {
    while (won.size() < stages.size()) {
        Monster monster = stages[won.size()];
        if (!fight(monster).thiswin)
            return;
        life.diary.Opens(name);
        if (monster.boss)
            life.diary.Opens(monster.nickName, Diary::Opening::Place);
    }
}

void Dream(Life& life) {
    dreams::SweepAll(life.role);
    for (const dreams::Realm& realm : dreams::Realms)
        while (!dreams::WaitsForSweep(life.role, realm) && !dreams::IsComplete(life.role, realm) &&
               dreams::InitFight(life.role, realm).value_or(FightLog{}).thiswin)
            life.diary.Opens("幻境");
}

void FillSlots(Life& life, const slots::Track& track) {
    Player& role = life.role;
    for (int slot = 0; slot < slots::Count(role, track); slot++) {
        if (slots::Bought(role, track, slot))
            continue;
        if (life.Spare(track.material) < slots::NeededFor(track, slot))
            return;
        slots::Buy(role, track, slot);
        life.diary.Opens(track.name);
    }
    if (track.strength && life.Spare(track.material) >= slots::StrengthPrice(role, track)) {
        slots::Strengthen(role, track);
        life.diary.Opens(track.name + std::string("强化"));
    }
}

void SpendInTheCity(Life& life) {
    Player& role = life.role;
    for (int artifact = 0; artifact < std::ssize(Artifacts); artifact++)
        if (!life.DoorTakes(Fragment) && GetArt(artifact))
            life.diary.Opens(Artifacts[artifact].name);
    if (!life.DoorTakes(Fragment))
        StrongOneKey();
    for (int tier = 0; tier < infusions::Tiers; tier++)
        if (infusions::CanInfuse(role, tier))
            infusions::Infuse(role, tier);
    FillSlots(life, slots::WarSouls);
    FillSlots(life, slots::Attire);
    if (role.GetP() > 0) // relics only multiply what 攻击秘术 gives
        FillSlots(life, slots::Relics);
    if (role.level >= gates::Pets)
        FillSlots(life, slots::PetAssists);
}

}

bool chores::IsImmortal(const Player& role) {
    return role.rb >= Rebirth::Nine;
}

void chores::Ascend(Life& life) {
    Player& role = life.role;
    if (MayEnterCity(role))
        SpendInTheCity(life);
    if (role.level < gates::ImmortalRealm)
        return;
    auto stage = [&](Monster& monster) { return FightRealmStage(role, monster); };
    FightThrough(life, "仙界", RealmLevels(), role.mo->normalLV, stage);
    FightThrough(life, "仙界BOSS", RealmBosses(), role.mo->boss, stage);
    if (role.level >= gates::ImmortalCopies && role.ce2 >= gates::ImmortalCopyPower)
        for (int line = 1; line <= RealmLines; line++)
            FightThrough(life, "仙界副本", RealmFloors(line), (*role.mo).*LineOf(line).won,
                         [&](Monster& floor) { return FightRealmFloor(role, floor, line).value_or(FightLog{}); });
    life.diary.Count();
    if (role.level >= gates::DreamRealms && MayEnterCity(role))
        Dream(life);
}
