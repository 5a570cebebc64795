/*
 * Shows a row for each infusion tier and passes clicks on its button to AskToInfuse. Start writes
 * what stays the same, which is names, seals and handlers. Fill writes what depends on the role:
 * bonus, stones, terms and the state of the buttons.
 */
#include "progression/SzZhuling.h"
#include "engine/Numbers.h"
#include "engine/Strings.h"
#include "model/Brief.h"
#include "progression/Infusions.h"
#include "progression/Looks.h"

namespace {
const Registered<SzZhuling> registered{"SzZhuling"};

std::string Terms(const Player& role, int tier) {
    if (infusions::IsInfused(role, tier))
        return "攻防血 <color=gold>+3%</color>";
    int price = infusions::PriceOf(tier);
    // The price turns green only when the role has more than that: for a price of 100 it takes 101
    // stones.
    return numbers::Text(infusions::LevelOf(tier)) + "级装备 " +
           OwnedOfNeeded(infusions::CountPieces(role, tier), infusions::PiecesNeeded) + "    灵石 " +
           GreenOrRed(numbers::Text(price), role.LingShi() > price);
}
}

void SzZhuling::Start() {
    for (int tier = 0; tier < infusions::Tiers; tier++) {
        Object& row = RowOf(tier);
        row.At("Text").SetText(infusions::NameOf(tier));
        row.At("Seal/Mark").SetText(FirstCharacter(infusions::NameOf(tier)));
        row.At("Button").OnClick([tier] { infusions::AskToInfuse(*Player::current, tier); });
    }
}

Object& SzZhuling::RowOf(int tier) {
    return At("Scroll View/Viewport/Content/Item0 (" + numbers::Text(tier) + ")");
}

void SzZhuling::Fill() {
    const Player& role = *Player::current;
    // The bonus is a fraction, so 0.06 is shown as 6%.
    SetText("Bonus", "攻防血 +" + numbers::Fixed(role.GetSzZhuling() * 100, 0) + "%");
    SetText("Stones", "现有灵石 <color=gold>" + BriefText(role.LingShi()) + "</color>，要比价格多一个");
    for (int tier = 0; tier < infusions::Tiers; tier++) {
        Object& row = RowOf(tier);
        bool infused = infusions::IsInfused(role, tier);
        SetChosen(row.At("Seal"), infused);
        row.At("Terms").SetText(Terms(role, tier));
        // Highlighted only when the infusion is possible, yet clickable until the tier is infused.
        // AskToInfuse therefore gets clicks for tiers that aren't ready, too.
        SetChosen(row.At("Button"), infusions::CanInfuse(role, tier));
        row.At("Button").SetInteractable(!infused);
        row.At("Button/Text").SetText(infused ? "已注灵" : "注灵");
    }
}
