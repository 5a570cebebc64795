/*
 * Formats and draws what several panels share: coloured amounts, the mark of a chosen button and a
 * price row with item, count and bar.
 */
#include "progression/Looks.h"
#include "engine/Layout.h"
#include "engine/Layouter.h"
#include "engine/Numbers.h"
#include "engine/Object.h"
#include "engine/Strings.h"
#include "inventory/ItemSlot.h"
#include "model/LoadConfig.h"
#include "model/NumberFormat.h"
#include "model/Player.h"
#include "model/QualityColor.h"
#include <cmath>

namespace {
// Below this amount every digit is shown, so that a player sees when he is just one short.
constexpr double LongestExact = 1e6;

// Cut off, not rounded, so 99.9 never looks like a full 100.
std::string Amount(double count) {
    return count < LongestExact ? numbers::Fixed(std::trunc(count), 0) : ConvertNum2(count);
}
}

std::string GreenOrRed(const std::string& text, bool met) {
    return (met ? "<color=#8fd0bb>" : "<color=#f08a7a>") + text + "</color>";
}

std::string OwnedOfNeeded(double owned, double needed) {
    // The colour compares the exact numbers, not the shortened texts.
    return GreenOrRed(Amount(owned), owned >= needed) + "/" + Amount(needed);
}

void SetChosen(Object& object, bool chosen) {
    // The old mark is removed first, so repeated calls don't pile it up.
    std::string styles = Replace(object.layout().Styles(), " chosen", "");
    Layouter::SetStyles(object, chosen ? styles + " chosen" : styles);
}

void ShowPrice(Object& row, const Player& role, std::string_view item, double needed) {
    double owned = role.bag.Count(item);
    // For an unknown item the cell is left as it was; name, count and bar are still set.
    if (const Item* known = LoadConfig::instance->FindItem(std::string(item)))
        ShowInSlot(row.At("Cell"), *known);
    row.At("Name").SetText(ColouredName(item));
    row.At("Count").SetText(OwnedOfNeeded(owned, needed));
    // Owning 30 of 20 still gives 1, a full bar.
    row.At("Bar").SetFill(numbers::ToFloat(std::min(owned / needed, 1.0)));
}
