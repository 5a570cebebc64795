#include "model/Gems.h"
#include "Chores.h"
#include "engine/Numbers.h"
#include "equipment/GemPresets.h"
#include "equipment/HighGems.h"
#include "equipment/Inlay.h"
#include "model/Clearing.h"
#include "model/Currency.h"
#include "model/Gates.h"
#include "model/LoadConfig.h"
#include "shop/ShopGoods.h"

namespace {

constexpr int LastCommonGem = 9;

// The market sells this essence only to players who wear gems of that level.
constexpr auto GuardedEssence = "霸级宝石精华";
constexpr int ShownGem = 17;

// Makes the gem, with an essence from the black market when he has none.
bool Make(Player& role, const Item& gem) {
    const Item& essence = *LoadConfig::instance->FindItem(std::get<std::string>(HighGemPrice(gem).front().what));
    if (Held(essence.nickName) < 1)
        BuyItem(role, essence, ShopTab::CityShop, 1);
    return MakeHighGem(gem);
}

// Stocks gems that are used in place of points. They are made of the lowest essence, of which the immortal copies bring
// thousands.
void StockPoints(int kind) {
    constexpr double enough = 70; // for one gem that is made of points
    const Item& gem = *FindGem(kind, FirstHighGem);
    while (Held(gem.nickName) < enough && MakeHighGem(gem))
        ;
}

// Makes a gem of the level that the market wants to see, out of two of the level below.
bool MakeShownGem(Player& role, int kind) {
    const Item& twin = *FindGem(kind, ShownGem - 1);
    while (Held(twin.nickName) < 2) {
        StockPoints(kind);
        if (!Make(role, twin))
            return false;
    }
    return Make(role, *FindGem(kind, ShownGem));
}

}

int chores::NextGemLevel(const Player& role) {
    const Item* worn = GemsOf(role).front();
    for (const GemPreset& preset : GetCode())
        if (!worn || preset.level > GemLevel(*worn))
            return preset.level;
    return 0;
}

double chores::GemPointsLacking(const Player& role) {
    if (role.level < gates::Home || NextGemLevel(role) == 0)
        return 0;
    double price = CalculationPrice(SectGems(role.art, NextGemLevel(role))) - CalculationPrice(GemsOf(role));
    return std::max(price - Balance(role, Currency::GemPoints), 0.);
}

void chores::SetGems(Simulation& simulation) {
    if (simulation.role.level < gates::Home)
        return;
    for (auto stacks = simulation.bag.itemList; const auto& stack : stacks)
        if (stack->nickName.ends_with("原石"))
            simulation.UseAll(stack->nickName);
    RecycleGems(simulation.bag, LastCommonGem);
    if (int level = NextGemLevel(simulation.role); level > 0 && PastGem(level))
        simulation.diary.NoteOpening(numbers::Text(level) + "级宝石");
}

bool chores::WantsHighGems(const Simulation& simulation) {
    return simulation.Spare(GuardedEssence) < 0;
}

void chores::MakeHighGems(Simulation& simulation) {
    if (!MayEnterCity(simulation.role) || simulation.role.level < static_cast<float>(RoleLevelForGem(ShownGem)))
        return;
    for (int slot = Equipment::Ring + 1; slot <= Equipment::HiddenWeapon; slot++)
        for (int hole = 0; hole < std::ssize(simulation.role.HoleList(slot)); hole++) {
            const Item worn = simulation.role.HoleList(slot)[hole];
            if (!worn.use || GemLevel(worn) >= ShownGem)
                continue;
            if (!WantsHighGems(simulation) || !MakeShownGem(simulation.role, GemKind(worn)))
                return;
            if (TakeOutGem(slot, hole) && InlayGem(slot, *FindGem(GemKind(worn), ShownGem)))
                simulation.diary.NoteOpening(numbers::Text(ShownGem) + "级宝石");
        }
}
