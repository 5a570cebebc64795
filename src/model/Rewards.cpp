/*
 * Keeps rewards as a list of names and counts, and turns it into bag places, a trade or a line of
 * text.
 */
#include "model/Rewards.h"
#include "engine/Numbers.h"
#include "engine/Strings.h"
#include "model/Player.h"
#include "model/QualityColor.h"
#include <algorithm>

void AddTo(Rewards& rewards, std::string_view name, int count) {
    // A listed name has its count changed in place, even by a negative number. A new name needs a
    // count above 0, so a negative one starts no entry either.
    if (auto same = std::ranges::find(rewards, name, &Reward::name); same != rewards.end())
        numbers::AddSaturating(same->count, count);
    else if (count > 0)
        rewards.push_back({std::string(name), count});
}

int PlacesFor(const Player& role, const Rewards& rewards) {
    auto isNew = [&](const Reward& reward) { return !role.bag.FindItem(reward.name); };
    return static_cast<int>(std::ranges::count_if(rewards, isNew));
}

Trade GiftOf(const Rewards& rewards) {
    Trade trade;
    for (const auto& [name, count] : rewards)
        trade.Give(name, count);
    return trade;
}

std::string RewardsText(const Rewards& rewards, std::string_view between) {
    return Joined(rewards, between,
                  [](const Reward& one) { return ColouredName(one.name) + "*" + numbers::Text(one.count); });
}
