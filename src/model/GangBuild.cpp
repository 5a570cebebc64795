/*
 * Expands the record code of the guild's building levels and limits them for use.
 */
#include "model/GangBuild.h"
#include "engine/RecordCode.h"
#include "model/SharedLimits.h"

RECORD_CODE(GangBuild)

GangBuild GangBuild::Bounded() const {
    GangBuild build = *this;
    // The pointers lead into the copy, so the stored levels stay as they are. A level of 0 becomes
    // 1; the element fields pass through unclamped.
    for (int* level : {&build.Level, &build.Gold, &build.Shop, &build.Attack, &build.Defence, &build.HP, &build.Money,
                       &build.Hitrate, &build.Dodge, &build.Crit, &build.EXP, &build.Reduce, &build.CritValue,
                       &build.FinalValue, &build.NoDie, &build.GreenFire, &build.BattleCry})
        *level = std::clamp(*level, 1, shared_limits::HighestBuilding);
    return build;
}
