/*
 * Turns a list of charges into a trade or into text for the player. A charge holds either an
 * item's name or a currency, and the helpers pick the label and the owned amount by which of the
 * two it is. Paying just fills a trade; nothing is taken until someone settles it, as Conclude
 * does before it announces the result.
 */
#include "equipment/Price.h"
#include "engine/Numbers.h"
#include "engine/Strings.h"
#include "model/NumberFormat.h"
#include "model/Player.h"
#include "model/QualityColor.h"
#include "model/World.h"
#include "progression/Looks.h"
#include <cmath>

namespace {
std::string Label(const Charge& charge) {
    const auto* item = std::get_if<std::string>(&charge.what);
    return item ? ColouredName(*item) : std::string(NameOf(std::get<Currency>(charge.what)));
}

double Owned(const Charge& charge) {
    const auto* item = std::get_if<std::string>(&charge.what);
    return item ? Held(*item) : Balance(*Player::current, std::get<Currency>(charge.what));
}

}

Price StonePrice(int starStones) {
    // Whole division rounds down: 61 star stones go with 12 ice stones, and fewer than five with
    // 0, which stays in the list as a charge.
    int iceStones = starStones / 5;
    return {{StarStone, static_cast<double>(starStones)}, {IceStone, static_cast<double>(iceStones)}};
}

Trade Paying(const Price& price) {
    Trade trade;
    for (const Charge& charge : price)
        std::visit([&](const auto& what) { trade.Take(what, charge.amount); }, charge.what);
    return trade;
}

bool CanPay(const Price& price) {
    return Paying(price).CanPay();
}

double Held(std::string_view item) {
    // A part of an item doesn't count: 2.7 in the bag is 2 here.
    return std::trunc(Player::current->bag.Count(item));
}

std::string Listed(const Price& price, std::string_view between) {
    return Joined(price, between, [](const Charge& charge) {
        // Money gets the game's format for numbers, while items are written out without decimals.
        bool money = std::holds_alternative<Currency>(charge.what);
        return Label(charge) + "*" + (money ? ConvertNum2(charge.amount) : numbers::Fixed(charge.amount, 0));
    });
}

std::string HeldOfNeeded(const Price& price, std::string_view between) {
    return Joined(price, between, [](const Charge& charge) {
        return Label(charge) + ":" + OwnedOfNeeded(Owned(charge), charge.amount);
    });
}

std::string Footnote(const Price& price) {
    return "\n\n<size=14>" + HeldOfNeeded(price, "\n") + "</size>";
}

void Announce(const std::string& result) {
    Game().UpdateTopUI(true, false);
    Game().SaveGame(false);
    Game().ShowTipALL(result);
}

// The announcement also saves, so it must follow the settled trade.
bool Conclude(Trade trade, int source, const std::string& result) {
    if (!trade.Settle(source))
        return false;
    Announce(result);
    return true;
}
