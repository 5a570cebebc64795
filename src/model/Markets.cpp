/*
 * Decides in which currency a good is sold and what one piece costs the role now. The two name
 * lists serve both as the shelves and as the lookup for the currency, so moving a name between
 * them also changes what its price is counted in. Prices that climb are worked out from purchase
 * counters kept in the role's records, which are read here but not changed.
 */
#include "model/Markets.h"
#include "engine/Lists.h"
#include "model/Player.h"
#include <cmath>

namespace {
constexpr std::string_view ForMagicCoins[] = {
    "玄灵丹",   "神级宝石精华", "皇级宝石精华", "帝级宝石精华", "真级宝石精华", "蛮级宝石精华",
    "鸿蒙紫气", "龙纹黑金",     "50颗玄星石",   "10颗极冰石胆", "一星龙珠",     "二星龙珠",
    "三星龙珠", "四星龙珠",     "五星龙珠",     "六星龙珠",     "七星龙珠"};
constexpr std::string_view ForSpiritStones[] = {
    "天灵丹",        "攻击秘术",      "仙法·越战越勇", "仙法·天罚",    "仙法·真天罚",    "仙法·治疗术", "仙法·圣疗术",
    "仙法·咸鱼跃击", "仙法·乾坤一掷", "霸级宝石精华",  "虚级宝石精华", "超脱级宝石精华", "力量の本源",  "生命の本源",
    "身法の本源",    "耐力の本源",    "三纹清灵丹",    "圣装碎片",     "圣器碎片",       "天晶石",      "燚焱炎火",
    "淡竹",          "风茄",          "茱萸",          "龙葵"};

// A run of purchases of 玄灵丹: `count` of them, the first at the price `first` and each further one `step` dearer.
struct PriceRun {
    int count, first, step;
};
constexpr PriceRun PillPrices[] = {
    {2, 100, 100},
    {2, 400, 400},
    {5, 1600, 800},
    {1, 9600, 0},
    {10, 15'000, 5000},
    {10, 70'000, 10'000},
    {10, 190'000, 30'000},
    {10, 510'000, 50'000},
    {10, 1'060'000, 100'000},
    {10, 2'460'000, 500'000},
};

// Walks the runs, taking each run's count off `bought` until the rest falls inside one. With 5
// bought, 5 - 2 - 2 leaves 1 in the third run: 1600 + 800 * 1 = 2400. The runs cover 70 pills;
// after those the price is SoldOut.
int PillPrice(int bought) {
    constexpr int SoldOut = 2'000'000'000;
    for (auto [count, first, step] : PillPrices) {
        if (bought >= 0 && bought < count)
            return first + step * bought;
        bought -= count;
    }
    return SoldOut;
}

// Both counters start at 5, so the first purchase costs 1.6^5 * 100, about 1048.6; the price isn't
// rounded here.
float RoomPrice(int bought) {
    return std::pow(1.6F, static_cast<float>(bought)) * 100;
}
}

std::span<const std::string_view> MarketGoods(Currency currency) {
    if (currency == Currency::MagicCoins)
        return ForMagicCoins;
    if (currency == Currency::SpiritStones)
        return ForSpiritStones;
    return {};
}

Currency PricedIn(std::string_view item) {
    for (Currency currency : {Currency::MagicCoins, Currency::SpiritStones})
        if (Has(MarketGoods(currency), item))
            return currency;
    return Currency::Ingots;
}

double PriceOf(const Player& role, const Item& good) {
    if (good.nickName == "纳戒")
        return RoomPrice(role.log->buyBagcount);
    if (good.nickName == "乾坤袋")
        return RoomPrice(role.log->buyItemcount);
    if (good.nickName == "玄灵丹")
        return PillPrice(role.mo->HJBC);
    return good.YBprice();
}
