/*
 * Works out a fight round by round and records it as lines and blows. ComputeFight makes a Battle,
 * whose Run lets the role strike first and then the monster, until one falls or the rounds run
 * out. Each strike of the role goes through UseSkill, which finds the skill's effect in a table
 * and lets it change the attack, the extra damage or the monster itself. The damage that the role
 * takes is kept in `reversal` for his next strike. All luck comes from the one `dice`, so adding,
 * removing or reordering draws changes how a given sequence of numbers plays out.
 */
#include "battle/Fight.h"
#include "battle/FightWords.h"
#include "battle/Formulas.h"
#include "engine/Numbers.h"
#include "model/NumberFormat.h"
#include "model/Tags.h"
#include <unordered_map>

namespace {

// Luck multiplies a blow: 1,000 points become something from 900 to 1,100.
constexpr float WeakestBlow = 0.9f, StrongestBlow = 1.1f;
constexpr float PunishmentPart = 0.12f; // of the monster's life, taken by 天罚

std::string Crit(bool crit) {
    return crit ? "(" + Red("暴") + ")" : "";
}

FightLog::Blow::Kind HitOr(bool crit) {
    return crit ? FightLog::Blow::Crit : FightLog::Blow::Hit;
}

// Good for a single Run, because the log is moved out at the end. It holds references only, so
// player, monster and dice must outlive it.
class Battle {
public:
    Battle(Player& player, Monster& monster, Random::Source& dice) : player(player), monster(monster), dice(dice) {}

    FightLog Run(int maxRoundNum) {
        player.hp = player.maxHp2;
        monster.hp = monster.maxHp2;
        result.log.reserve(2 * maxRoundNum + 8);
        result.logvalue.reserve(2 * maxRoundNum);
        result.log.push_back("即将挑战 " + monster.nickName);
        for (roundNum = 1; roundNum <= maxRoundNum; roundNum++) {
            AttackEnemy();
            // Checked before the monster's turn, so a beaten monster doesn't strike back.
            if (monster.hp <= 0)
                return Win();
            AttackPlayer();
            if (fallen)
                return Die(DefeatedBy(monster.nickName));
        }
        // Running out of rounds counts as a defeat: `thiswin` stays false although the role still
        // stands.
        result.log.push_back(LastWord(monster.nickName));
        return Die(monster.nickName);
    }

private:
    void Tell(const std::string& line, FightLog::Blow blow) { result.Tell(RoundMark(roundNum) + line, blow); }

    // The slots take turns: with four of them, round 5 uses the first again, as (5 - 1) % 4 is 0.
    // There must be at least one slot, but it may be empty; a plain skill then stands in, static
    // so that the reference stays valid.
    const Skill& CurrentSkill() const {
        static const Skill plain;
        const auto& skill = player.skill[(roundNum - 1) % player.skill.size()];
        return skill ? *skill : plain;
    }

    void AttackEnemy() {
        // A miss ends the turn before the skill is applied, so the monster keeps its values and
        // the skill waits until its slot comes round again.
        if (!ISHit(player.hitRate, monster.dodge, player.speHitrate, dice))
            return Tell("你的攻击被怪物闪避了", {Fighter::Enemy, monster.hp, 0, FightLog::Blow::Miss});

        const Skill& skill = CurrentSkill();
        float mattack = player.attack2, hit = 0;
        UseSkill(skill, player, monster, reversal, mattack, hit);
        // The extra damage is added after the defence and so isn't reduced by it. An attack of
        // 1,000 against a defence of 400 with 200 extra makes 800, and luck turns that into 720 to
        // 880.
        float damage = (BaseDamage(mattack, monster.defence2) + hit) * Random::Real(dice, WeakestBlow, StrongestBlow);
        if (skill.nickName == "越战越勇" && monster.hp / monster.maxHp2 < 0.6f)
            damage *= 3;
        bool crit = ISCrit(player.crit, monster.critRisistance, player.speCrit, dice);
        if (crit)
            damage *= player.critTime;
        damage *= player.finalHit;
        // Comes last, so that neither a critical hit nor `finalHit` multiplies the share of the
        // monster's life.
        damage = Punish(skill, damage);

        monster.hp -= damage;
        Tell(RoleStrikes(InColor("green", skill.nickName), InColor("green", ConvertNum(damage))) + Crit(crit),
             {Fighter::Enemy, monster.hp, damage, HitOr(crit)});
    }

    // Returns the damage after the effect of skills that depend on the monster's life instead of the blow.
    float Punish(const Skill& skill, float damage) {
        // With 1,000,000 life left of 2,000,000, this adds 120,000, while the stronger skill below
        // adds 240,000 for as long as the fight lasts.
        if (skill.nickName == "天罚")
            return damage + PunishmentPart * monster.hp;
        if (skill.nickName == "真·天罚")
            return damage + PunishmentPart * monster.maxHp2;
        // At level 100 the left side is 12.6, so rolls of 1 to 12 succeed: 12 in 100. Ten times
        // the full life then ends the fight at once.
        if (skill.nickName == "即死魔法" &&
            12 + 0.006f * player.heart1.CurrentLevel() > static_cast<float>(Random::Whole(dice, 1, 100)))
            return 10 * monster.maxHp2;
        return damage;
    }

    void AttackPlayer() {
        // Cleared before the dodge check, so that a dodged blow leaves nothing for 斗转星移 to return
        // in the next round.
        reversal = 0;
        // speDodge is kept as a negative number: it lowers the monster's chance.
        if (!ISHit(monster.hitRate, player.dodge, player.speDodge, dice))
            return Tell("你闪避了怪物的攻击", {Fighter::Role, player.hp, 0, FightLog::Blow::Miss});

        float damage = BaseDamage(monster.attack2, player.defence2);
        bool crit = ISCrit(monster.crit, player.critRisistance, 0, dice);
        if (crit)
            damage *= monster.critTime;
        damage *= Random::Real(dice, WeakestBlow, StrongestBlow) * (1 - player.reduceHit);
        player.hp -= damage;
        reversal = damage;

        // Must run before the blow is told, so that the log holds the life after a revival and not
        // the deadly value.
        std::string revival = player.hp < 1 ? Revive(damage) : "";
        fallen = player.hp < 1 && revival.empty();
        Tell("怪物使用<color=blue>" + monster.skill + "</color>对你造成<color=blue>" + ConvertNum(damage) +
                 "</color>点伤害" + Crit(crit) + revival,
             {Fighter::Role, player.hp, damage, HitOr(crit)});
    }

    // Tries the skills that revive the role. Returns what the log says of it, or "" if the role stays down.
    std::string Revive(float damage) {
        // The second skill gets its chance only if this one is off or fails. Nothing limits how
        // often a fight can revive the role.
        if (player.heart9.use && player.heart9.skill1.use) {
            int step = numbers::ToInt(player.heart9.CurrentLevel() / 10);
            // At level 50 the step is 5: 600 + 500 makes 1,100 in 10,000, or 11%, and the role
            // returns with 45% of full life. The cap holds only for the part from levels;
            // `speNoDie` comes on top.
            if (Random::Whole(dice, 0, 9999) < std::min(600 + 100 * step, 1800) + 100 * player.speNoDie) {
                player.hp = player.maxHp2 * (0.2f + 0.05f * static_cast<float>(step));
                return "\n恭喜你，你的" + Red("不死之身") + "效果触发\n你已经原地复活！";
            }
        }
        if (player.heart6.use && player.heart6.skill2.use) {
            // The seventh method feeds the fire that the sixth one lights.
            int step = numbers::ToInt(player.heart7.CurrentLevel() / 10);
            // At level 50 this gives 100 + 100, or 2%, before `speGreenFire` is added. The life
            // restored is the size of the blow that felled the role.
            if (Random::Whole(dice, 0, 9999) < std::min(100 + 20 * step, 1000) + 100 * player.speGreenFire) {
                player.hp = damage;
                return "\n恭喜你，你的" + Red("复活青炎") + "效果触发\n生命恢复" + ConvertNum2(damage) + "点";
            }
        }
        return "";
    }

    FightLog Win() {
        // `roundNum` hasn't moved since the last strike, so this names the skill that won.
        result.log.push_back(player.nickName + "对着" + monster.nickName + "使出了一招" + CurrentSkill().nickName);
        result.log.push_back("经验+" + ConvertNum2(monster.Exp() * player.speExp));
        result.log.push_back("金币+" + ConvertNum2(monster.Gold() * player.speGold));
        result.log.push_back("你赢了这场战斗");
        result.thiswin = true;
        return std::move(result);
    }

    FightLog Die(const std::string& tip) {
        result.log.push_back(tip);
        return std::move(result);
    }

    Player& player;
    Monster& monster;
    Random::Source& dice;
    FightLog result;
    int roundNum = 1;
    float reversal = 0;
    bool fallen = false;
};

// A blow while a skill's effect on it is worked out.
struct Blow {
    const Player& player;
    Monster& monster;
    float level, reversal;
    // References to the caller's variables, so an effect's changes reach the damage formula
    // directly.
    float &mattack, &hit;

    // Adds 5% per level: level 10 makes the attack 1.5 times as high.
    void Grow() { mattack *= 1 + 0.05f * level; }
    // Lowers the monster's defence by that part, and never raises it: a `part` above 1 makes it negative, and the next
    // such blow would turn it back.
    void Pierce(float part) { monster.defence2 = std::min(monster.defence2, monster.defence2 * (1 - part)); }
};

constexpr float PointWeight = 4.86f;

// A skill missing from this table still gets Grow from UseSkill. One that should do nothing at all
// needs an entry with an empty effect, as 元素之力 has.
const std::unordered_map<std::string_view, void (*)(Blow&)>& Effects() {
    static constexpr auto Halved = [](Blow& b) { b.mattack *= 0.5f; };
    static constexpr auto Doubled = [](Blow& b) {
        // At level 2 this doubles the attack, and Grow then makes it 2.2 times the original.
        b.mattack *= 1.5f + 0.25f * b.level;
        b.Grow();
    };
    static constexpr auto Agile = [](Blow& b) {
        b.hit += b.player.bodyPoint * PointWeight * (4.5f + 0.7f * b.level);
        b.Grow();
    };
    static const std::unordered_map<std::string_view, void (*)(Blow&)> effects = {
        {"上苍之怒", Halved},
        {"土流大河", Halved},
        {"金光乍现", Halved},
        {"火蛇之舞", Halved},
        {"春木之歌", Halved},
        {"鬼雾水刃", Doubled},
        {"炎龙无双", Doubled},
        {"棒打狗头", Doubled},
        {"不败佛指", Agile},
        {"醉仙神剑", Agile},
        {"乾坤一掷",
         [](Blow& b) {
             // At level 5 the attack rises by half and the defence falls by a quarter. The defence
             // stays lowered, so a second use takes a quarter of the rest: 1,000, 750, 562.5.
             b.mattack *= 1 + 0.1f * b.level;
             b.Pierce(0.05f * b.level);
         }},
        {"摩诃无量",
         [](Blow& b) {
             b.Pierce(0.01f * b.level);
             b.Grow();
         }},
        {"化功大法",
         [](Blow& b) {
             // At level 100 the monster keeps 55% of its attack and of its present life. This loss
             // of life isn't part of the damage in the log line.
             float left = 1 - 0.0045f * b.level;
             b.monster.attack2 *= left;
             b.monster.hp *= left;
             b.Grow();
         }},
        {"北冥神功",
         [](Blow& b) {
             // At level 10 an attack of 1,000 drops to 750 for the rest of the fight, and the role
             // gains 250 * 2.5 = 625 before Grow.
             float taken = 0.25f * b.monster.attack2;
             b.monster.attack2 -= taken;
             b.mattack += taken * (1 + 0.15f * b.level);
             b.Grow();
         }},
        {"断浪龙印",
         [](Blow& b) {
             float points = b.player.staminaPoint + b.player.strongPoint + b.player.healthPoint + b.player.bodyPoint;
             b.hit += points * PointWeight * (1 + 0.68f * b.level);
             b.Grow();
         }},
        {"斗转星移",
         [](Blow& b) {
             // Brings nothing in the first round or after a dodge. With 1,000 damage taken, level
             // 3 adds 21,000.
             b.hit += b.reversal * b.level * 7;
             b.Grow();
         }},
        {"摧心魔咒",
         [](Blow& b) {
             float points = b.player.healthPoint + b.player.strongPoint * PointWeight + b.player.staminaPoint;
             b.hit += points * (1.1f + 0.15f * b.level);
             b.Grow();
         }},
        {"飞雪龙闪",
         [](Blow& b) {
             b.hit += (b.player.strongPoint + b.player.bodyPoint * PointWeight) * (1.5f + 0.45f * b.level);
             b.Grow();
         }},
        {"圣火圣隐",
         [](Blow& b) {
             b.hit += (b.player.staminaPoint + b.player.healthPoint * PointWeight) * (2 + 0.3f * b.level);
             b.Grow();
         }},
        {"元素之力", [](Blow&) {}},
    };
    return effects;
}

}

FightLog ComputeFight(Player& player, Monster& monster, int maxRoundNum, Random::Source& dice) {
    return Battle(player, monster, dice).Run(maxRoundNum);
}

void UseSkill(const Skill& skill, const Player& player, Monster& monster, float reversal, float& mattack, float& hit) {
    Blow blow{player, monster, static_cast<float>(skill.Level()), reversal, mattack, hit};
    auto effect = Effects().find(skill.nickName);
    if (effect != Effects().end())
        effect->second(blow);
    else
        blow.Grow();
}
