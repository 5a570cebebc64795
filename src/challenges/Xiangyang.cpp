/*
 * Holds the rules of the battlefields: which maps belong to them, the sweep that turns food into
 * kills, and the shop that takes war merit. Foods offers what can be eaten, and Sweep checks the
 * chosen names again before it trades them for souls and, on some fields, merit, experience and
 * gold. Wares builds the shop's list from the role's present state, and NewMethod sells one of its
 * entries. Sweep and purchase each settle as one trade and save afterwards.
 */
#include "challenges/Xiangyang.h"
#include "engine/Lists.h"
#include "engine/Numbers.h"
#include "guild/Buildings.h"
#include "model/Food.h"
#include "model/LoadConfig.h"
#include "model/NumberFormat.h"
#include "model/Trade.h"
#include "model/World.h"
#include "progression/Essences.h"
#include "shop/ShopGoods.h"
#include <cmath>

namespace xiangyang {

namespace {
constexpr auto Battlefield = "5"; // a map's plant
constexpr std::array PayingFields{"5070230", "5070231", "5070232"};
constexpr int SweepSource = 195, WareSource = 196; // sources

constexpr double FirstEssence = 5.2e7, EachFurtherEssence = 1.56e7;
constexpr int HerbsPerPack = 49;

// The herbs of the shop, for the second to the sixth tier of the meridians. The later ones are sold for spirit stones.
struct Herb {
    const char* name;
    double price;
    int MMOrpg::*packsLeft;
};
// In the order of the meridian stages: stage 1 is offered the first entry, stage 5 the last. The
// price is for the whole pack of 49.
constexpr Herb Herbs[] = {{"落葵", 1.4945e10, &MMOrpg::lv1},
                          {"佩兰", 4.4835e10, &MMOrpg::lv2},
                          {"风藤", 7.4725e10, &MMOrpg::lv3},
                          {"蝉衣", 1.04615e11, &MMOrpg::lv4},
                          {"莲心", 1.2e11, &MMOrpg::lv5}};

// An essence as the shop sells it. Essences in the bag raise its price like those already eaten.
Ware EssenceWare(const Player& role, std::string_view of) {
    // The name has to be one of Essences, as the result of the search is used unchecked.
    const Essence& essence = *std::ranges::find(Essences, of, &Essence::name);
    std::string name = std::string(of) + "の本质";
    int eaten = (role.*essence.eaten)();
    // With two eaten and three in the bag, the next costs 5.2e7 + 1.56e7 * 5 = 1.3e8.
    return {name, FirstEssence + EachFurtherEssence * (eaten + std::trunc(role.bag.Count(name))), 1,
            "<color=#66ccff>已使用</color>" + numbers::Text(eaten) + "/" + numbers::Text(MostEssences(role.level))};
}
}

// The list is a copy, so erasing leaves the configuration whole, but its maps are shared: what a
// caller changes in them, as ListAsBosses does, holds everywhere.
Maps Battlefields() {
    Maps fields = LoadConfig::instance->map;
    std::erase_if(fields, [](const auto& map) { return map->plant != Battlefield; });
    return fields;
}

// A field without a record counts as not beaten.
bool IsBeaten(Player& role, const Map& field) {
    const LogCopy* stage = FindLogCopy(role, field.id);
    return stage && stage->addcount > 0;
}

// The last beaten field in the configuration's order wins, not the one beaten most recently. Null
// if there is none.
std::shared_ptr<Map> SweepTarget(Player& role) {
    std::shared_ptr<Map> target;
    for (const auto& field : Battlefields())
        if (IsBeaten(role, *field))
            target = field;
    return target;
}

void ListAsBosses() {
    for (const auto& field : Battlefields())
        field->maptype = MapType::BOSS;
}

// ---- the sweep

std::vector<std::shared_ptr<Item>> Foods(const Player& role) {
    // Works on a copy of the bag's list. Locked stacks and things that give this role no energy
    // are left out; the lowest quality comes first, and equals keep their order in the bag.
    auto foods = role.bag.itemList;
    std::erase_if(foods, [&](const auto& stack) { return stack->lockItem || RationEnergy(stack->nickName, role) < 1; });
    std::ranges::stable_sort(foods, {}, [](const auto& stack) { return stack->quality; });
    return foods;
}

// Sweep divides by this, so the saving has to stay below 60.
int EnergyPerKill(const Player& role) {
    constexpr int Usual = 60;
    return Usual - BattleCrySaving(role.speBattleCry);
}

// Eats the foods in the order given, whole pieces only, until the energy asked for is reached. For
// 1000 energy, two pieces of 300 and then two of 150 make 900, which is 15 kills at 60 each.
// Energy that doesn't fill a kill is lost.
void Sweep(Player& role, const Map& target, const std::vector<std::string>& foods, double energy) {
    Trade trade;
    double eaten = 0;
    for (const std::string& food : foods) {
        auto stack = role.bag.FindItem(food);
        double each = RationEnergy(food, role);
        // The names may have been chosen a while ago, so each stack is looked up and tested anew.
        if (!stack || stack->lockItem || each < 1)
            continue;
        double count = std::trunc(std::min((energy - eaten) / each, stack->Count()));
        trade.Take(food, count);
        eaten += count * each;
    }
    double kills = std::trunc(eaten / EnergyPerKill(role));
    // Souls come from every battlefield, the other three rewards only from PayingFields.
    double paid = Has(PayingFields, target.id) ? kills : 0;
    trade.Give(Currency::Souls, kills);
    trade.Give(Currency::WarMerit, MeritPerKill * paid);
    trade.Give(Currency::Experience, ExpPerKill * paid);
    trade.Give(Currency::Gold, GoldPerKill * paid);
    // The trade holds experience and gold before the role's bonus, so the text multiplies them by
    // it to name what arrives.
    std::string result = "此次战斗击杀目标" + ConvertNum2(kills) + "\n共获得魂魄" + ConvertNum2(kills) +
                         "\n共获得战功" + ConvertNum2(MeritPerKill * paid) + "\n共获得经验" +
                         ConvertNum2(ExpPerKill * paid * role.speExp) + "\n共获得金币" +
                         ConvertNum2(GoldPerKill * paid * role.speGold);
    if (!trade.Settle(SweepSource))
        return;
    Game().ShowTip(result);
    Game().SaveGame(false);
}

// ---- the shop

std::vector<Ware> Wares(const Player& role) {
    // Prices and packs left are those of the moment, so the list has to be built again after a
    // purchase: an essence bought raises the price of the next.
    std::vector<Ware> wares{{"技能·复活青炎", 1.8888e8}};
    for (const char* essence : {"力量", "生命", "身法", "耐力"})
        wares.push_back(EssenceWare(role, essence));
    // Stage 0 is offered pills, stages 1 to 5 the one herb for their next step, and later stages
    // neither.
    if (int stage = role.mo->jinmai; stage == 0) {
        wares.insert(wares.end(), {{"10颗阴阳玄龙丹", 2.499e7}, {"50颗阴阳玄龙丹", 1.224e8}, {"阴阳玄龙丹", 2.55e6}});
    } else if (stage >= 1 && stage <= std::ssize(Herbs)) {
        auto [name, price, packsLeft] = Herbs[stage - 1];
        wares.push_back(
            {name, price, HerbsPerPack, "还可兑换" + numbers::Text((*role.mo).*packsLeft) + "次", packsLeft});
    }
    wares.insert(wares.end(), {{"神行の散", 2.888e7}, {"七星龙珠", 1.008611e9}});
    return wares;
}

bool CanAfford(const Player& role, const Ware& ware) {
    // The merit has to exceed the price; exactly as much isn't enough.
    return role.activity.FFF() > numbers::ToFloat(ware.price);
}

bool NewMethod(Player& role, const Ware& ware) {
    World& world = Game();
    // Only herbs have a limit; for other wares the pointer is null.
    if (ware.packsLeft && (*role.mo).*ware.packsLeft <= 0) {
        world.ShowTip("当前购买数量已经足够突破,请先突破后再来");
        return false;
    }
    if (world.Refuses(SurplusRefusal(role, ware.name, ware.count)))
        return false;
    if (!CanAfford(role, ware)) {
        world.ShowTip("战功不足");
        return false;
    }
    Trade trade;
    trade.Take(Currency::WarMerit, ware.price);
    trade.Give(ware.name, ware.count);
    if (!trade.Settle(WareSource))
        return false;
    if (auto stack = role.bag.FindItem(ware.name))
        stack->lockItem = true;
    // Counted down only once the trade is settled, and before the save, so that the goods and the
    // pack used up are saved together.
    if (ware.packsLeft)
        (*role.mo).*ware.packsLeft -= 1;
    world.SaveGame(false);
    return true;
}

}
