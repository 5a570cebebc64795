/*
 * Runs an item's effect until the request is met, and keeps the table of effects that features
 * register. CarryOut repeats the effect through UseAll, and the effect reports progress by calling
 * Pay on the ItemUse. Only afterwards are the summary shown and the game saved, once for the whole
 * batch.
 */
#include "inventory/ItemUse.h"
#include "engine/Numbers.h"
#include "model/Batch.h"
#include "model/World.h"

// The items join whatever the trade already holds, so all of it is settled together. A refusal
// leaves both counters as they were, which ends the loop in UseAll.
bool ItemUse::Pay(int count, Trade trade, int source) {
    trade.Take(item->nickName, count);
    if (!trade.Settle(source))
        return false;
    used += Knapsack::MovedCount(count);
    left -= count;
    return true;
}

void ItemUse::Say(std::string text, bool always) {
    tip = std::move(text);
    alwaysTip = always;
}

std::string ItemUse::Summary() const {
    if (!tip.empty() && (asked == 1 || alwaysTip))
        return tip;
    return "消耗了 " + item->nickName + "*" + numbers::Text(used);
}

namespace {
constexpr int FirstMuted = 100; // from this many on the tips would bury the player

bool ApplyOnce(ItemUse& use, const ItemEffect& effect) {
    int before = use.Used();
    effect(use);
    return use.Used() > before;
}

void UseAll(ItemUse& use, const ItemEffect& effect) {
    // Holds back saving until UseAll returns, so CarryOut must save after it, not within.
    ScopedSwitch unsaved(World::save, false);
    // The first use isn't muted, so that the player always learns of a refusal.
    bool goesOn = ApplyOnce(use, effect);
    // Keeps a mute that was already set by a caller.
    ScopedSwitch muted(World::noshowtip, World::noshowtip || use.Asked() >= FirstMuted);
    while (goesOn && use.Left() > 0)
        goesOn = ApplyOnce(use, effect);
}
}

bool CarryOut(ItemUse& use, const ItemEffect& effect) {
    // Read before the effects run, since they may raise the level.
    float levelBefore = use.role.level;
    UseAll(use, effect);
    if (use.Used() == 0)
        return false;
    Game().ShowRollTip(use.Summary());
    Game().SaveGame(use.role.HasLevelToUpload(levelBefore));
    return true;
}

ItemEffect Once(ItemEffect effect) {
    return [effect = std::move(effect)](ItemUse& use) {
        effect(use);
        use.Stop();
    };
}

namespace {
std::vector<void (*)(ItemEffects&)>& Adders() {
    // Built on first use, so it exists whichever file's static objects are set up first.
    static std::vector<void (*)(ItemEffects&)> adders;
    return adders;
}
}

RegisteredEffects::RegisteredEffects(void (*add)(ItemEffects&)) {
    Adders().push_back(add);
}

const ItemEffects& AllItemEffects() {
    // Built at the first call; effects registered after that are not taken in.
    static const ItemEffects effects = [] {
        ItemEffects all;
        for (auto add : Adders())
            add(all);
        return all;
    }();
    return effects;
}
