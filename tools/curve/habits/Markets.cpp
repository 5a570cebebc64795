#include "model/Markets.h"
#include "Chores.h"
#include "model/Gates.h"
#include "model/ItemNames.h"
#include "progression/Skills.h"
#include "shop/ShopGoods.h"
#include <algorithm>

namespace {

constexpr auto DreamPill = "玄灵丹", RealmPill = "天灵丹", AttackArt = "攻击秘术";

// In the order of their slots.
constexpr const char* Spells[skills::Slots] = {"仙法·咸鱼跃击", "仙法·乾坤一掷", "仙法·天罚", "仙法·治疗术",
                                               "仙法·越战越勇"};

constexpr int KeptPurchases = 10; // of the black market's week, for what a door may ask

const Item* OnOffer(const Player& role, ShopTab market, std::string_view name) {
    auto goods = GoodsOf(role, market);
    auto good = std::ranges::find(goods, name, &Item::nickName);
    return good == goods.end() ? nullptr : *good;
}

// False when it isn't on offer, or he has to save for it.
bool BuyOne(Life& life, ShopTab market, std::string_view name) {
    const bool black = market == ShopTab::CityShop;
    const Item* good = OnOffer(life.role, market, name);
    if (!good)
        return false;
    life.diary.SavesFor(black ? Purse::MagicCoins : Purse::SpiritStones, PriceOf(life.role, *good));
    if (!BuyItem(life.role, *good, market, 1))
        return false;
    life.diary.Opens(black ? "黑市" : "仙坊");
    return true;
}

// False while the market has something that the door still lacks.
bool BuyForTheDoor(Life& life, ShopTab market) {
    bool served = true;
    for (const Item* good : GoodsOf(life.role, market)) {
        while (life.Spare(good->nickName) < 0 && BuyOne(life, market, good->nickName))
            ;
        served &= life.Spare(good->nickName) >= 0;
    }
    return served;
}

void SpendMagicCoins(Life& life) {
    auto buy = [&](std::string_view name) {
        return life.role.shtc > KeptPurchases && BuyOne(life, ShopTab::CityShop, name);
    };
    while (life.role.level >= gates::DreamRealms && buy(DreamPill) && life.Use(DreamPill))
        life.diary.Opens(DreamPill);
    while (buy(BlackGold))
        ;
}

// False while he saves for one.
bool LearnSpells(Life& life) {
    for (int slot = 0; slot < skills::Slots; slot++) {
        if (!OnOffer(life.role, ShopTab::GodShop, Spells[slot]))
            continue;
        if (!BuyOne(life, ShopTab::GodShop, Spells[slot]) || !life.Use(Spells[slot]))
            return false;
        skills::SelectExtraSkill(life.role, slot, *life.role.mo->skillList.back());
        life.diary.Opens(Spells[slot]);
    }
    return true;
}

// From their level on the pets take what is left.
void SpendSpiritStones(Life& life) {
    if (!LearnSpells(life))
        return;
    for (const char* good : {AttackArt, RealmPill})
        while (BuyOne(life, ShopTab::GodShop, good) && life.Use(good))
            life.diary.Opens(good);
}

}

void chores::VisitMarkets(Life& life) {
    if (life.role.level < gates::ImmortalRealm)
        return;
    if (BuyForTheDoor(life, ShopTab::CityShop) && !WantsHighGems(life))
        SpendMagicCoins(life);
    BuyForTheDoor(life, ShopTab::GodShop);
    SpendSpiritStones(life);
}
