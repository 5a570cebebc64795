/*
 * Makes the first accessory of a kind from its material by a small table, and works out what later
 * levels and stars cost.
 */
#include "inventory/AccessoryExchange.h"
#include "engine/Numbers.h"
#include "model/Player.h"
#include "model/Trade.h"
#include "model/World.h"
#include <algorithm>
#include <cmath>
#include <string>

namespace {
constexpr AccessoryExchange Exchanges[] = {
    {"龙血石", 100, Equipment::Mount, "坐骑", &Player::BaseMounts, 47},
    {"龙鳞", 100, Equipment::Fashion, "时装", &Player::BaseArmor, 46},
    {"绿松石", 50, Equipment::HiddenWeapon, "暗器", &Player::BaseHiddenWeapon, 49},
};
constexpr int FirstLevel = 10;
}

const AccessoryExchange& ExchangeOf(Equipment::Place place) {
    // Only places with a row in Exchanges may be asked for, as the result of the search is used
    // unchecked.
    return *std::ranges::find(Exchanges, place, &AccessoryExchange::place);
}

void ExchangeForAccessory(std::string_view material) {
    Player& role = *Player::current;
    for (const AccessoryExchange& exchange : Exchanges) {
        const auto& worn = role.equipmentlist[exchange.place];
        // A piece in the slot whose use flag is off doesn't block the exchange.
        if (exchange.material != material || (worn && worn->use))
            continue;
        Trade trade;
        trade.Take(material, exchange.price);
        // Paying comes first, so a failed payment makes no accessory.
        if (!trade.CanPay() || !trade.Settle(exchange.source))
            return;
        (role.*exchange.make)(FirstLevel);
        Game().ShowRollTip(std::string("兑换") + exchange.accessory + "成功，消耗" + numbers::Text(exchange.price) +
                           "个" + std::string(material));
    }
}

int AccessoryPrice(float level) {
    constexpr float FlatAbove = 100;
    constexpr int FlatPrice = 100;
    // Level 10 gives 10 to the power of 1.19, about 15.
    return level > FlatAbove ? FlatPrice : numbers::ToInt(std::pow(10.F, level / 100 + 1.09F));
}

int StarPrice(const Player& role) {
    int plus = static_cast<int>(role.artifact2), stars = static_cast<int>(role.artifact);
    // Plus 2 with 3 stars costs 180 + 30 + 10 = 220.
    return plus < FlatStarsFrom ? 90 * plus + 10 * stars + 10 : FlatStarPrice;
}
