#pragma once
#include "battle/FightLog.h"
#include "engine/Random.h"
#include "model/Monster.h"
#include "model/Player.h"

constexpr int UsualRounds = 30;

// A whole fight of the role against a monster, both with full life at the start. It pays nothing: a replay shows what
// it leaves, a sweep only wants to know who won. Both keep the life they ended with, the monster also what skills took
// from it.
FightLog ComputeFight(Player& player, Monster& monster, int maxRoundNum, Random::Source& dice = Random::Dice());

// What a skill does to the attack value, to the extra damage or to the monster. `reversal` is the damage the role took
// in the round before.
void UseSkill(const Skill& skill, const Player& player, Monster& monster, float reversal, float& mattack, float& hit);

// A blow before luck: what the defence leaves of an attack, at least 1.
inline float Strike(float attack, float defence) {
    return attack > defence ? attack - defence : 1;
}
