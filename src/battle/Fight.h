#pragma once
#include "battle/FightLog.h"
#include "engine/Random.h"
#include "model/Monster.h"
#include "model/Player.h"

constexpr int UsualRounds = 30;

// Fights a whole fight, which both sides begin with full life. It pays nothing, since a sweep only wants to know who
// won. Both keep the life that they end with, and the monster keeps what skills did to its values.
FightLog ComputeFight(Player& player, Monster& monster, int maxRoundNum, Random::Source& dice = Random::Dice());

// Applies a skill's effect to the attack value (`mattack`), the extra damage (`hit`) or the monster. `reversal` is the
// damage that the role took in the round before.
void UseSkill(const Skill& skill, const Player& player, Monster& monster, float reversal, float& mattack, float& hit);

// The damage of a blow before luck: the attack less the defence, or 1 if the attack isn't higher.
inline float BaseDamage(float attack, float defence) {
    return attack > defence ? attack - defence : 1;
}
