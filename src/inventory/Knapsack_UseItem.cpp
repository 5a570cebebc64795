/*
 * Uses up items of one stack, found by name. Knapsack::UseItem turns down what can't be used,
 * picks the effect registered under the stack's name and lets UseAll call it until the asked
 * number is used or a call pays for nothing. The ItemUse carries the count from call to call.
 * Summary, save and redraw follow once, and only if something was used.
 */
#include "inventory/ItemUse.h"
#include "inventory/Knapsack.h"
#include "model/LoadConfig.h"
#include "model/World.h"
#include "shell/Batch.h"
#include <algorithm>

namespace {
constexpr int MostAtOnce = 100'000; // for ordinary roles
constexpr int FirstMuted = 100;     // so many would bury the player in tips

// Why the stack can't be used at all, or "".
std::string RefusalOf(const Item* stack) {
    const Player& role = *Player::current;
    if (!stack || stack->Count() < 1)
        return "无效物品";
    const Item* known = LoadConfig::instance->FindItem(stack->nickName, false);
    // With articlemaxlv 5, a role of level 45 may use an item of level 50 (45 < 45 is false) but
    // not of 51.
    if (known && role.level < known->level - static_cast<float>(role.articlemaxlv))
        return "装备或物品等级过高无法使用";
    return "";
}

int Limit(const Item& stack) {
    int limit = LimitCount(stack);
    return Player::current->cardB ? limit : std::min(limit, MostAtOnce);
}

bool PaysFor(ItemUse& use, const ItemEffect& effect) {
    int before = use.Used();
    effect(use);
    return use.Used() > before;
}

void UseAll(ItemUse& use, const ItemEffect& effect) {
    Switched unsaved(UIManager::save, false);
    // The first speaks aloud, so that a refusal is always heard.
    bool goesOn = PaysFor(use, effect);
    Switched muted(ZederAvar::noshowtip, ZederAvar::noshowtip || use.Asked() >= FirstMuted);
    // A call may pay for one item or several. One that pays for none must end the loop, as Left
    // would no longer shrink.
    while (goesOn && use.Left() > 0)
        goesOn = PaysFor(use, effect);
}
}

bool Knapsack::UseItem(const Item& item, int usecount) {
    World& world = World::Current();
    auto stack = FindItem(item.nickName);
    if (std::string refusal = RefusalOf(stack.get()); !refusal.empty()) {
        world.ShowTip(refusal);
        return false;
    }
    if (stack->lockItem) {
        world.ShowRollTip("请解锁物品再使用");
        return false;
    }
    auto effect = AllItemEffects().find(stack->nickName);
    if (effect == AllItemEffects().end()) {
        world.QuestionLog(15, "不能直接使用");
        return false;
    }

    // A count of 0 or less becomes 1. The clamp needs Limit to give at least 1.
    ItemUse use(stack, std::clamp(usecount, 1, Limit(*stack)));
    UseAll(use, effect->second);
    if (use.Used() == 0)
        return false;
    world.ShowRollTip(use.Summary());
    world.SaveGame(false);
    Redraw();
    return true;
}
