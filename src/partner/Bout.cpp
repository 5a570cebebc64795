/*
 * Plays a partner's fight against a monster and returns its log with the result. Exchange runs the
 * rounds, taking the partner's damage from Strike and the monster's answer from pc.hp. The
 * caller's pc is changed: hp stays as the fight left it, and a win raises killdog.
 */
#include "partner/Bout.h"
#include "battle/Fight.h"
#include "battle/FightWords.h"
#include "partner/Skills.h"
#include "partner/Words.h"

namespace partner {
namespace {

constexpr int MostRounds = 100;

struct Blow {
    float damage;
    const char* color; // of the skill's name
};

Blow Strike(const PlayerCopy& pc, const SkillInfo& skill, const Monster2& monster, float life) {
    float damage = ::BaseDamage(pc.attack, monster.defence), level = static_cast<float>(skill.level);
    if (skill.id == SwordArt)
        return {pc.finalHit * (damage * (1 + 0.1F * level) * pc.moreSkill), "orange"};
    if (skill.id == Wrath) {
        // Wrath takes a share of any monster's life, so its multipliers are capped.
        constexpr float MostSkill = 1.63F, MostFinal = 3.78F;
        damage += monster.maxHp * (0.01F + 0.005F * level);
        return {std::min(pc.finalHit, MostFinal) * (damage * std::min(pc.moreSkill, MostSkill)), "red"};
    }
    if (skill.id == Frenzy) {
        float left = life / monster.maxHp;
        // Grows as the monster weakens. At level 10 with 0.31 of its life left, it is 1.05 + 0.3 *
        // 0.61 * 10 = 2.88; above 0.6 it stays 1.05.
        float fury = 1.05F + (left > 0.6F ? 0 : (0.61F - left) * 0.61F * level);
        return {pc.finalHit * (damage * fury * pc.moreSkill), "purple"};
    }
    return {pc.finalHit * damage, "blue"};
}

FightLog Exchange(PlayerCopy& pc, const Monster2& monster, Stakes stakes) {
    FightLog fight;
    float life = monster.maxHp;
    pc.hp = pc.maxHp;
    for (int round = 0; round < MostRounds; round++) {
        std::string number = RoundMark(round);
        // The skills take turns in the order of their slots, so all SkillSlots entries must exist.
        const SkillInfo& skill = pc.skilllist[static_cast<std::size_t>(round) % SkillSlots];
        auto [damage, color] = Strike(pc, skill, monster, life);
        life -= damage;
        fight.Tell(number + "你使用<color=" + color + ">" + SkillName(skill) + "</color>对" + monster.nick + "造成了" +
                       Red(ConvertNum2(damage)) + "点伤害",
                   {Fighter::Enemy, life, damage});
        // Less than one point of life counts as dead, for either side.
        fight.thiswin = life < 1;
        if (fight.thiswin)
            return fight;

        float answer = ::BaseDamage(monster.attack, pc.defence) * (1 - pc.reduceHit);
        pc.hp -= answer;
        fight.Tell(number + "怪物对你造成了<color=green>" + ConvertNum2(answer) + "</color>点伤害",
                   {Fighter::Role, pc.hp, answer});
        // When the stakes are CannotLose, the fight goes on even with hp below zero.
        if (pc.hp < 1 && stakes == Stakes::CanLose)
            return fight;
    }
    // After the last round the stakes decide: a monster still standing is declared beaten or the
    // fight is lost.
    fight.thiswin = stakes == Stakes::CannotLose;
    if (fight.thiswin)
        fight.Tell("大战一百回合，" + monster.nick + "力竭倒下", {Fighter::Enemy, 0, life});
    else
        fight.log.push_back("大战一百回合，你没能拿下" + monster.nick);
    return fight;
}

}

Bout Fight(PlayerCopy& pc, const Monster2& monster, Stakes stakes) {
    Bout bout{monster, Exchange(pc, monster, stakes)};
    if (bout.fight.thiswin)
        pc.killdog++;
    else
        bout.after.push_back("你被 " + Lv(monster.level) + monster.nick + " 击败");
    return bout;
}

}
