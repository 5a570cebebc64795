/*
 * Makes monsters stronger in one respect and marks that in their names. Each Strengthen method
 * takes its factor from GetName, which also appends the mark, so every call lengthens the name and
 * multiplies the values again.
 */
#include "model/BaseRole.h"
#include "engine/RecordCode.h"

RECORD_CODE(Vossel)
LARGE_RECORD_CODE(BaseRole)

namespace {

// The factor of a strength and the brackets around its mark in the name.
struct Tier {
    float factor;
    const char *open, *close;
};
constexpr Tier Tiers[] = {
    {1.2f, "[", "]"}, {1.5f, "【", "】"}, {1.95f, "[强", "]"}, {2.33f, "【强", "】"}, {3.21f, "[强", "]"}};

// The value that a monster is strengthened in, except gold, grows by this on top of the strength's factor.
constexpr float Emphasis = 5;

}

void BaseRole::GetMainAttribute() {
    constexpr const char* elements[] = {"金", "木", "水", "火", "土", "全"};
    // NONE is negative and must not reach the array; the text then stays as it was.
    if (art != Art::NONE)
        artAttribute = elements[static_cast<int>(art)];
}

float BaseRole::GetName(MonsterStrength strength, const std::string& nick) {
    // A strength outside the known range counts as Lord.
    bool known = strength >= MonsterStrength::Normal && strength <= MonsterStrength::EVIL;
    const Tier& tier = Tiers[static_cast<int>(known ? strength : MonsterStrength::Lord)];
    nickName += tier.open + nick + tier.close;
    return tier.factor;
}

void BaseRole::StrengthenAttack(MonsterStrength strength, bool addexp) {
    float factor = GetName(strength, "攻");
    // With a factor of 1.5, attack grows 7.5 times but experience only 1.5 times.
    attack2 *= factor * Emphasis;
    if (addexp)
        SetExp(factor * Exp());
}

void BaseRole::StrengthenDefence(MonsterStrength strength, bool addexp) {
    float factor = GetName(strength, "防");
    defence2 *= factor * Emphasis;
    if (addexp)
        SetExp(factor * Exp());
}

void BaseRole::StrengthenHp(MonsterStrength strength, bool addexp) {
    float factor = GetName(strength, "体");
    // Current life is set to the new maximum, so the monster starts at full life.
    hp = maxHp2 *= factor * Emphasis;
    if (addexp)
        SetExp(factor * Exp());
}

void BaseRole::StrengthenGold(MonsterStrength strength, bool addexp) {
    float factor = GetName(strength, "金");
    SetGold(factor * Gold());
    if (addexp)
        SetExp(factor * Exp());
}

void BaseRole::StrengthenExp(MonsterStrength strength) {
    float factor = GetName(strength, "经");
    SetGold(factor * Gold());
    SetExp(factor * Emphasis * Exp());
}
