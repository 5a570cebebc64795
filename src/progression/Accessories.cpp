/*
 * Prices and carries out the rises of the magic weapon, hidden weapon, fashion and mount. Each
 * rise is first worked out as a step with its price and result, then paid through a Trade, and the
 * piece changes only once the trade has settled. Advance and MagicWeaponLV make one such step and
 * ask for a save; RaiseAll repeats them silently until one fails or the limit is reached. Single
 * steps leave the final recalculation to the caller, which is why both quick upgrades end with
 * UpdateTopUI.
 */
#include "progression/Accessories.h"
#include "engine/Numbers.h"
#include "inventory/AccessoryExchange.h"
#include "model/Batch.h"
#include "model/Gates.h"
#include "model/Trade.h"
#include <algorithm>

namespace accessories {
namespace {

constexpr int PricePerLevel = 10;
constexpr int LargeStepFactor = 10'000; // how many times as large a step is for a role with `cardB`

constexpr int StarSource = 40;
constexpr int PrivilegedVip = 8;
constexpr int LastStar = 9;
constexpr float ManyStarsAboveLevel = 260; // the role's level must be above it
constexpr int LeastForManyStars = 1000;

int Plus(const Player& role) {
    return static_cast<int>(role.artifact2);
}

int Stars(const Player& role) {
    return static_cast<int>(role.artifact);
}

// Each star takes the same number of all four orbs, so the scarcest orb decides what the role can
// afford.
int FewestOrbs(const Player& role) {
    double fewest = Knapsack::LargestStack;
    for (std::string_view orb : Orbs)
        fewest = std::min(fewest, role.bag.Count(orb));
    return numbers::ToInt(fewest);
}

// Decides the price, the tip and the star arithmetic, so NextStars and AddStars must see the same
// level and "+" within one step.
bool RisesByMany(const Player& role) {
    return role.level > ManyStarsAboveLevel && Plus(role) >= FlatStarsFrom;
}

// Added one at a time, the stars run from 0 to 9 before the next "+"; added many at a time, only to 8.
void AddStars(Player& role, int count) {
    int starsPerPlus = RisesByMany(role) ? LastStar : LastStar + 1;
    // A role that comes from single steps may hold 9 stars, which the other count doesn't have, so
    // it starts from 8. Adding 20 then makes 28: with 9 stars to a "+", that is three "+" and 1
    // star left. In single steps, 9 + 1 = 10 makes one "+" and 0 stars.
    int stars = std::min(Stars(role), starsPerPlus - 1) + count;
    role.artifact = static_cast<Rebirth>(stars % starsPerPlus);
    if (stars >= starsPerPlus) {
        // The "+" is kept in both `fBLV` and `artifact2`, which must stay equal. The sum is made
        // in double so that it can't overflow int before the conversion.
        role.mo->fBLV = numbers::ToInt(static_cast<double>(Plus(role)) + stars / starsPerPlus);
        role.artifact2 = static_cast<Rebirth>(role.mo->fBLV);
    }
    role.BaseEquipmentInit(false);
}

void RaiseAll(Player& role, int starSteps, int steps) {
    ScopedSwitch muted(World::noshowtip, true);
    ScopedSwitch unlogged(World::nolog, true);
    for (int made = 0; made < starSteps && MagicWeaponLV(role); made++)
        ;
    // Each track runs until its own first failure, so running out of one material doesn't stop the
    // others.
    for (const Track& track : {Fashion, Mount, HiddenWeapon})
        for (int made = 0; made < steps && Advance(role, track); made++)
            ;
}

}

const Equipment* PieceOf(const Player& role, const Track& track) {
    const auto& piece = role.equipmentlist[track.place];
    // A piece whose `use` is not set counts as not owned.
    return piece && piece->use ? piece.get() : nullptr;
}

std::optional<Step> NextStep(const Player& role, const Track& track) {
    const Equipment* piece = PieceOf(role, track);
    if (!piece || piece->level >= limitlv)
        return std::nullopt;
    int price = AccessoryPrice(piece->level);
    if (role.cardB)
        price *= LargeStepFactor;
    // A tenth of the price is the number of levels gained: a price of 50 leads 5 levels up. With
    // `cardB` the price is multiplied first, so the gain grows by the same factor.
    return Step{price, numbers::ToInt(piece->level) + price / PricePerLevel};
}

bool Advance(Player& role, const Track& track) {
    auto step = NextStep(role, track);
    if (!step)
        return false;
    Trade trade;
    trade.Take(track.material, step->price);
    // The piece must not change before this succeeds, or the levels would be free.
    if (!trade.Settle(track.source))
        return false;
    // `make` receives the level to reach, not the number of levels to add.
    const AccessoryExchange& kind = ExchangeOf(track.place);
    (role.*kind.make)(step->level);
    Game().ShowRollTip("进阶" + std::string(kind.accessory) + "成功，消耗" + numbers::Text(step->price) + "个" +
                       std::string(track.material));
    Game().SaveGame(false);
    return true;
}

std::string MagicWeaponRefusal(const Player& role) {
    bool privileged = role.Vip() >= PrivilegedVip;
    if (role.level < gates::MagicWeapon && !privileged)
        return "90级开放法宝进阶";
    // The "+" may reach 5,000, or 999,999 for a privileged role, and ten times that with `cardB`.
    int cap = (privileged ? 999'999 : 5'000) * (role.cardB ? 10 : 1);
    return Plus(role) >= cap && Stars(role) >= LastStar ? "法宝等级已经达到上限\n无法继续升级" : "";
}

StarStep NextStars(const Player& role) {
    if (RisesByMany(role)) {
        // At least one star, so that a role with too few orbs still gets a step whose price can be
        // shown; HoldsOrbs then turns it down.
        int stars = std::max(FewestOrbs(role) / FlatStarPrice, 1);
        return {stars * FlatStarPrice, std::max(stars * FlatStarPrice, LeastForManyStars), stars};
    }
    int price = StarPrice(role);
    return {price, price, 1};
}

bool HoldsOrbs(const Player& role, const StarStep& step) {
    return FewestOrbs(role) >= step.mustHold;
}

bool MagicWeaponLV(Player& role) {
    World& world = Game();
    if (world.Refuses(MagicWeaponRefusal(role)))
        return false;
    // Worked out once, before paying: the payment empties the bag, and a second call could give
    // another number of stars than was paid for.
    StarStep step = NextStars(role);
    if (!HoldsOrbs(role, step)) {
        world.ShowTipALL("材料不足，无法进阶");
        return false;
    }
    Trade trade;
    for (std::string_view orb : Orbs)
        trade.Take(orb, step.price);
    if (!trade.Settle(StarSource))
        return false;

    world.ShowTipALL("进阶法宝成功");
    for (std::string_view orb : Orbs)
        world.ShowRollTip("消耗" + numbers::Text(step.price) + "个" + std::string(orb));
    if (RisesByMany(role))
        world.ShowRollTip("共升级" + numbers::Text(step.stars) + "次");
    AddStars(role, step.stars);
    world.SaveGame(false);
    return true;
}

void QuickUpgrade(Player& role) {
    constexpr int starSteps = 1000, steps = 10'000;
    World& world = Game();
    world.ShowTipALL("快速升级是将法宝、暗器、时装和坐骑各升级1000000次，直到材料不足");
    {
        // Every step asks for a save, thousands in all. The switch covers only this block, so that
        // the single save after it takes effect, and the mutes inside RaiseAll have ended before
        // the closing tip.
        ScopedSwitch unsaved(World::save, false);
        RaiseAll(role, starSteps, steps);
    }
    world.UpdateTopUI(true, true);
    world.SaveGame(false);
    world.ShowTip("快速升级完毕");
}

void QuickQuick(Player& role) {
    constexpr int steps = 100;
    RaiseAll(role, steps, steps);
    Game().UpdateTopUI(true, true);
}

}
