#include "model/Markets.h"
#include "Chores.h"
#include "model/Gates.h"
#include "model/ItemNames.h"
#include "progression/Skills.h"
#include "shop/ShopGoods.h"
#include <algorithm>

namespace {

constexpr auto DreamPill = "玄灵丹", RealmPill = "天灵丹", AttackArt = "攻击秘术";

// The immortal skills that he buys, in the order of their slots.
constexpr const char* Spells[skills::Slots] = {"仙法·咸鱼跃击", "仙法·乾坤一掷", "仙法·天罚", "仙法·治疗术",
                                               "仙法·越战越勇"};

constexpr int KeptPurchases = 10; // of the black market's weekly limit, for what a door may ask for

const Item* OnOffer(const Player& role, ShopTab market, std::string_view name) {
    auto goods = GoodsOf(role, market);
    auto good = std::ranges::find(goods, name, &Item::nickName);
    return good == goods.end() ? nullptr : *good;
}

// Buys one of the good. Returns false when it isn't on offer, or he has to save for it.
bool BuyOne(Simulation& simulation, ShopTab market, std::string_view name) {
    const bool black = market == ShopTab::CityShop;
    const Item* good = OnOffer(simulation.role, market, name);
    if (!good)
        return false;
    simulation.diary.NoteSavingGoal(black ? Purse::MagicCoins : Purse::SpiritStones, PriceOf(simulation.role, *good));
    if (!BuyItem(simulation.role, *good, market, 1))
        return false;
    simulation.diary.NoteOpening(black ? "黑市" : "仙坊");
    return true;
}

// Buys what the next breakthrough lacks. Returns false while the market has something that it still lacks.
bool BuyForTheDoor(Simulation& simulation, ShopTab market) {
    bool served = true;
    for (const Item* good : GoodsOf(simulation.role, market)) {
        while (simulation.Spare(good->nickName) < 0 && BuyOne(simulation, market, good->nickName))
            ;
        served &= simulation.Spare(good->nickName) >= 0;
    }
    return served;
}

void SpendMagicCoins(Simulation& simulation) {
    auto buy = [&](std::string_view name) {
        return simulation.role.shtc > KeptPurchases && BuyOne(simulation, ShopTab::CityShop, name);
    };
    while (simulation.role.level >= gates::DreamRealms && buy(DreamPill) && simulation.Use(DreamPill))
        simulation.diary.NoteOpening(DreamPill);
    while (buy(BlackGold))
        ;
}

// Buys and learns the immortal skills that are on offer. Returns false while he saves for one.
bool LearnSpells(Simulation& simulation) {
    for (int slot = 0; slot < skills::Slots; slot++) {
        if (!OnOffer(simulation.role, ShopTab::GodShop, Spells[slot]))
            continue;
        if (!BuyOne(simulation, ShopTab::GodShop, Spells[slot]) || !simulation.Use(Spells[slot]))
            return false;
        skills::SelectExtraSkill(simulation.role, slot, *simulation.role.mo->skillList.back());
        simulation.diary.NoteOpening(Spells[slot]);
    }
    return true;
}

// Spends spirit stones on skills and pills. The rest goes into pets, once he has the level for them.
void SpendSpiritStones(Simulation& simulation) {
    if (!LearnSpells(simulation))
        return;
    for (const char* good : {AttackArt, RealmPill})
        while (BuyOne(simulation, ShopTab::GodShop, good) && simulation.Use(good))
            simulation.diary.NoteOpening(good);
}

}

void chores::VisitMarkets(Simulation& simulation) {
    if (simulation.role.level < gates::ImmortalRealm)
        return;
    if (BuyForTheDoor(simulation, ShopTab::CityShop) && !WantsHighGems(simulation))
        SpendMagicCoins(simulation);
    BuyForTheDoor(simulation, ShopTab::GodShop);
    SpendSpiritStones(simulation);
}
