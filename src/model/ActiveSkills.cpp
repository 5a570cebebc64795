#include "model/ActiveSkills.h"
#include "model/BasePlayer.h"

namespace {
// A book can change a skill's name, but not its place in its heart.
const Skill* OriginalOf(const Skill& copy, BasePlayer& role) {
    if (copy.heartIndex < 1 || copy.heartIndex > HeartCount)
        return nullptr;
    for (const Skill* skill : role.HeartAt(copy.heartIndex).Skills())
        if (skill->id == copy.id)
            return skill;
    return nullptr;
}
}

void RefreshActiveSkills(BasePlayer& role) {
    for (auto& slot : role.skill)
        if (const Skill* original = slot ? OriginalOf(*slot, role) : nullptr)
            *slot = *original;
}
