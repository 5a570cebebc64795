#include "model/ActiveSkills.h"
#include "model/BasePlayer.h"

namespace {
// Finds the heart's skill that `copy` was made from, by its id, since a book can change its name.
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
