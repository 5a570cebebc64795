#include "equipment/Price.h"
#include "engine/Numbers.h"
#include "model/LoadConfig.h"
#include "model/NumberFormat.h"
#include "model/Player.h"
#include "model/QualityColor.h"

namespace {
std::string Label(const Cost& cost) {
    const auto* item = std::get_if<std::string>(&cost.what);
    return item ? Coloured(*item) : std::string(NameOf(std::get<Currency>(cost.what)));
}

double Owned(const Cost& cost) {
    const auto* item = std::get_if<std::string>(&cost.what);
    return item ? Held(*item) : Balance(*Player::current, std::get<Currency>(cost.what));
}

std::string Joined(const Price& price, std::string_view between, std::string (*write)(const Cost&)) {
    std::string text;
    for (const Cost& cost : price)
        text.append(text.empty() ? "" : between).append(write(cost));
    return text;
}
}

Price StonePrice(int starStones) {
    int iceStones = starStones / 5;
    return {{StarStone, static_cast<double>(starStones)}, {IceStone, static_cast<double>(iceStones)}};
}

Trade Paying(const Price& price) {
    Trade trade;
    for (const Cost& cost : price)
        std::visit([&](const auto& what) { trade.Take(what, cost.amount); }, cost.what);
    return trade;
}

bool CanPay(const Price& price) {
    return Paying(price).CanPay();
}

double Held(std::string_view item) {
    return std::trunc(Player::current->bag.Count(item));
}

std::string Coloured(std::string_view item) {
    const Item* known = LoadConfig::instance->FindItem(std::string(item), false);
    return known ? GetQualityColor(*known) : std::string(item);
}

std::string Listed(const Price& price, std::string_view between) {
    return Joined(price, between, [](const Cost& cost) { return Label(cost) + "*" + numbers::Fixed(cost.amount, 0); });
}

std::string HeldOfNeeded(const Price& price, std::string_view between) {
    return Joined(price, between, [](const Cost& cost) {
        double owned = Owned(cost);
        return Label(cost) + (owned >= cost.amount ? ":<color=green>" : ":<color=red>") + ConvertNum2(owned) + "/" +
               ConvertNum2(cost.amount) + "</color>";
    });
}

std::string Footnote(const Price& price) {
    return "\n\n<size=14>" + HeldOfNeeded(price, "\n") + "</size>";
}
