/*
 * Merges, counts, gives and displays lists of rewards, which are pairs of an item's name and a
 * count. Names are the key throughout: they find an entry to merge with, a stack in the bag and
 * the item to draw.
 */
#include "shop/Rewards.h"
#include "engine/Layouter.h"
#include "engine/Numbers.h"
#include "engine/Object.h"
#include "inventory/ItemSlot.h"
#include "model/LoadConfig.h"
#include "model/Player.h"
#include <algorithm>

// A negative count lowers an existing entry, which stays in the list even at zero, but doesn't
// create one. The sum is made in double so that two large counts can't overflow an int.
void AddTo(Rewards& rewards, std::string_view name, int count) {
    if (auto same = std::ranges::find(rewards, name, &Reward::name); same != rewards.end())
        same->count = numbers::ToInt(static_cast<double>(same->count) + count);
    else if (count > 0)
        rewards.push_back({std::string(name), count});
}

// An item already in the bag needs no new place. A name listed twice counts twice, so merge with
// AddTo first.
int PlacesFor(const Player& role, const Rewards& rewards) {
    auto isNew = [&](const Reward& reward) { return !role.bag.FindItem(reward.name); };
    return static_cast<int>(std::ranges::count_if(rewards, isNew));
}

// Only prepares the trade; the caller checks its Refusal and then calls Settle.
Trade GiftOf(const Rewards& rewards) {
    Trade trade;
    for (const auto& [name, count] : rewards)
        trade.Give(name, count);
    return trade;
}

std::string Listed(const Rewards& rewards, std::string_view between) {
    std::string text;
    for (const auto& [name, count] : rewards)
        text.append(text.empty() ? "" : between).append(ColouredName(name) + "*" + numbers::Text(count));
    return text;
}

void ShowRewards(Object& grid, const Rewards& rewards) {
    grid.DestroyChildren();
    for (const auto& [name, count] : rewards) {
        Object& shown = grid.CreateFrom("Shop/Reward");
        if (auto item = GetItem(name, 0))
            ShowInSlot(shown.At("Slot"), *item);
        shown.At("Name").SetText(ColouredName(name));
        shown.At("Count").SetText("×" + numbers::Text(count));
    }
}

void ShowRewardCard(Object& card, const std::string& title, const Rewards& rewards, Offer offer,
                    const std::string& state) {
    constexpr float Faded = 0.55F;
    card.At("Title").SetText(title);
    card.At("State").SetText(state);
    Layouter::SetStyles(card.At("State"), offer == Offer::Open ? "tag tag-open" : "tag");
    card.SetAlpha(offer == Offer::Taken ? Faded : 1);
    ShowRewards(card.At("Goods"), rewards);
}
