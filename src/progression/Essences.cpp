/*
 * Decides how many essences and sources a role may eat and registers what eating them does. An
 * essence must pass CheckMaxOri, which holds it to the limits for the role's level and keeps the
 * most-eaten kind from running too far ahead. A source needs 160 of its kind eaten first and then
 * draws on an allowance that grows with the level. Both end in Absorb and raise the same count,
 * which therefore runs on past 160.
 */
#include "progression/Essences.h"
#include "engine/Numbers.h"
#include "inventory/ItemUse.h"
#include "model/World.h"
#include <algorithm>
#include <limits>

namespace {
// {count, level}: a role that has eaten `count` needs that level to eat more.
constexpr std::pair<int, int> Gates[] = {{70, 270}, {100, 370}};

// How many more 本源 the role may eat up to that level.
int SourcesLeft(const Player& role, const Essence& essence, float level) {
    constexpr int levelsPerBreakthrough = 50, firstBreakthrough = 10, eachTime = 20;
    // The first ten blocks of 50 levels give nothing: level 549 still counts 0, and level 620
    // counts 12 - 10 = 2. The stored number falls as sources are eaten and may go below 0: with
    // -30 stored, level 620 leaves -30 + 20 * 2 = 10.
    int breakthroughs = std::max(0, numbers::ToInt(level) / levelsPerBreakthrough - firstBreakthrough);
    return (*role.mo).*essence.sources + eachTime * breakthroughs;
}
}

int MostEssences(float level) {
    return level >= 470 ? 160 : level >= 370 ? 130 : 100;
}

double LeftToEat(const Player& role, std::string_view item) {
    // Reckons with the highest level there is, so the result is what the role can still eat in the
    // long run, not today. Items of other names have no limit.
    for (const Essence& essence : Essences) {
        if (item == std::string(essence.name) + "の本质")
            return MostEssences(Player::maxLV) - (role.*essence.eaten)();
        if (item == std::string(essence.name) + "の本源")
            return SourcesLeft(role, essence, Player::maxLV);
    }
    return std::numeric_limits<double>::infinity();
}

bool CheckMaxOri(const Player& role, const Essence& essence) {
    World& world = Game();
    int eaten = (role.*essence.eaten)();
    // The lower gate comes first, so a role below level 270 that has eaten 100 is told about level
    // 270.
    for (auto [count, level] : Gates)
        if (eaten >= count && role.level < level) {
            world.ShowTip("当前最多可使用" + numbers::Text(count) + "个，" + numbers::Text(level) + "级可继续使用");
            return false;
        }
    if (int most = MostEssences(role.level); eaten >= most) {
        world.ShowTip("每种本质最多可以使用" + numbers::Text(most) + "个");
        return false;
    }

    // On a tie the first one leads.
    auto less = [&](const Essence& one, const Essence& other) { return (role.*one.eaten)() < (role.*other.eaten)(); };
    // Only the kind eaten most is held back; the others may always catch up.
    if (std::max_element(Essences.begin(), Essences.end(), less)->eaten != essence.eaten)
        return true;
    // The leader's own count is included. With 32 eaten, steps 25 and 30 apply and ask for 80 and
    // 96 in total, so 95 is refused with the tip for 96.
    int all = 0;
    for (const Essence& one : Essences)
        all += (role.*one.eaten)();
    // Past 25 and every fifth one after it, the leader waits until all four together have reached 3.2 times as many.
    for (int step = 25; step < eaten; step += 5)
        if (int needed = step * 16 / 5; all < needed) {
            world.ShowTip("所有本质数量需要达到" + numbers::Text(needed) + "才可以进入下一阶段，当前进度：" +
                          numbers::Text(all) + "/" + numbers::Text(needed));
            return false;
        }
    return true;
}

namespace {
// ---- eating essences (本质) and, beyond their cap, sources (本源)

constexpr int EssencesBeforeSources = 160;

void Absorb(ItemUse& use, const Essence& essence) {
    // The count rises only after the item has been paid for.
    if (!use.Pay(1))
        return;
    (use.role.*essence.setEaten)((use.role.*essence.eaten)() + 1);
    Game().UpdateTopUI(true, true);
    use.Say(std::string("使用成功，") + essence.name + "素质得到提高");
}

void EatEssence(ItemUse& use, const Essence& essence) {
    if ((use.role.*essence.eaten)() == EssencesBeforeSources)
        return Game().ShowTip("本质160以上需要在仙界商店购买本源才能使用\n仙界商店就是商城》仙坊");
    if (CheckMaxOri(use.role, essence))
        Absorb(use, essence);
}

void EatSource(ItemUse& use, const Essence& essence) {
    World& world = Game();
    if ((use.role.*essence.eaten)() < EssencesBeforeSources)
        return world.ShowTip("力量本质吃满160个才能吃本源");
    // Nothing left now may still mean more at a higher level, so the second line is added only
    // when even the highest level leaves none.
    if (SourcesLeft(use.role, essence, use.role.level) <= 0)
        return world.ShowTip(std::string("每次突破可使用20个本源") +
                             (SourcesLeft(use.role, essence, Player::maxLV) > 0 ? "" : "\n现在已经全部用完"));
    // Absorb doesn't report whether it paid. The change in the number used tells, so a failed
    // payment takes nothing from the allowance.
    int before = use.Used();
    Absorb(use, essence);
    (*use.role.mo).*essence.sources -= use.Used() - before;
}

void AddEssences(ItemEffects& effects) {
    for (const Essence& essence : Essences) {
        // The effects keep a reference to the table entry, so `Essences` must outlive them.
        effects[std::string(essence.name) + "の本质"] = Once([&essence](ItemUse& use) { EatEssence(use, essence); });
        effects[std::string(essence.name) + "の本源"] = Once([&essence](ItemUse& use) { EatSource(use, essence); });
    }
}

const RegisteredEffects registered{AddEssences};
}
