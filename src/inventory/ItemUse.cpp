#include "inventory/ItemUse.h"
#include "engine/Numbers.h"

bool ItemUse::Pay(int count, Trade trade, int source) {
    trade.Take(item->nickName, count);
    if (!trade.Settle(source))
        return false;
    used += Knapsack::Moved(count);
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

ItemEffect Once(ItemEffect effect) {
    return [effect = std::move(effect)](ItemUse& use) {
        effect(use);
        use.Stop();
    };
}

namespace {
std::vector<void (*)(ItemEffects&)>& Adders() {
    static std::vector<void (*)(ItemEffects&)> adders;
    return adders;
}
}

RegisteredEffects::RegisteredEffects(void (*add)(ItemEffects&)) {
    Adders().push_back(add);
}

const ItemEffects& AllItemEffects() {
    static const ItemEffects effects = [] {
        ItemEffects all;
        for (auto add : Adders())
            add(all);
        return all;
    }();
    return effects;
}
