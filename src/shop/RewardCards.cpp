/*
 * Fills the grid of rewards and the card around it from data that the caller has already worked
 * out, including the state.
 */
#include "shop/RewardCards.h"
#include "engine/Layouter.h"
#include "engine/Numbers.h"
#include "engine/Object.h"
#include "inventory/ItemSlot.h"
#include "model/LoadConfig.h"
#include "model/QualityColor.h"

// Rebuilds the grid from nothing, so it can be called again to refresh. A name without an item
// still gets its tile, with the slot left unfilled.
void ShowRewards(Object& grid, const Rewards& rewards) {
    grid.DestroyChildren();
    for (const auto& [name, count] : rewards) {
        Object& shown = grid.CreateFrom("Shop/Reward");
        if (auto item = GetItem(name, ByName))
            ShowInSlot(shown.At("Slot"), *item);
        shown.At("Name").SetText(ColouredName(name));
        shown.At("Count").SetText("×" + numbers::Text(count));
    }
}

// Open highlights the label and Taken fades the whole card; Locked does neither.
void ShowRewardCard(Object& card, const std::string& title, const Rewards& rewards, CardState state,
                    const std::string& label) {
    constexpr float Faded = 0.55F;
    card.At("Title").SetText(title);
    card.At("State").SetText(label);
    Layouter::SetStyles(card.At("State"), state == CardState::Open ? "tag tag-open" : "tag");
    card.SetAlpha(state == CardState::Taken ? Faded : 1);
    ShowRewards(card.At("Goods"), rewards);
}
