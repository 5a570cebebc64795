/*
 * Raises the enhancement of an equipment slot by one level per successful attempt, or sets it
 * outright with certain blessings. An attempt that isn't refused first takes the stone and the
 * blessing from the bag, then compares the next number of a list drawn in advance with a chance
 * out of 10,000. The chance comes from the blessing, or else from the rate table's row for the
 * slot's enhancement. One table of blessings serves the refusals, the chance and the outcome.
 */
#include "partner/Enhancement.h"
#include "engine/Lists.h"
#include "engine/Random.h"
#include "partner/Words.h"

namespace partner {
namespace {

// Chances are out of this number. Luck ends at 9,999, so a chance of 10,000 can't fail.
constexpr int Certain = 10'000;
constexpr int LuckUsed = 1000, BeginnersAttempts = 8, BeginnersLuck = 666;
constexpr auto Clover = "50107", EarthStone = "地煞石";
constexpr int CloverChance = 1500;

struct Blessing {
    std::string_view id;
    int chance = 0; // replaces the slot's own, unless it is 0
    int from = 0, to = HighestEnhancement;
    std::string_view guard = {}; // the name under which it keeps a failure from costing a level; "" if it doesn't
};
constexpr Blessing Blessings[] = {
    {.id = "50102", .guard = "祝福石"},
    {"50108", 300, 15, 19, EarthStone},
    {"50109", 300, 20, 24, EarthStone},
    {"50110", Certain, 25, HighestEnhancement, EarthStone},
    {"50117", Certain, 25},
    {"50118", 5000, 20, HighestEnhancement, "薛定谔之石"},
};

Blessing FindBlessing(std::string_view id) {
    const Blessing* known = FindIn(Blessings, id, &Blessing::id);
    return known ? *known : Blessing{};
}

// A blessing's useMax is 0, one of three chances, or the enhancement that it sets outright.
bool IsChance(int useMax) {
    return useMax == 300 || useMax == 5000 || useMax == Certain;
}

bool SetsOutright(const Item2& blessing) {
    return blessing.useMax != 0 && !IsChance(blessing.useMax);
}

std::string Refusal(const Partner& p, std::size_t slot, const std::string& blessing) {
    if (p.pc.level < LevelToEnhance)
        return TooYoungToEnhance;
    // Succeed relies on this check, since it adds a level without looking at the limit first.
    if (p.pc.strongList[slot] >= HighestEnhancement)
        return Red(FullyEnhanced);
    if (p.bag.Count(ids::StrengthenStone) < 1)
        return "缺少强化必要材料" + GetQualityColor(CatalogueItem(ids::StrengthenStone)) + InTheShop;
    if (blessing.empty())
        return "";
    if (p.bag.Count(blessing) < 1)
        return "道具不足:" + GetQualityColor(CatalogueItem(blessing)) + InTheShop;
    return BlessingRefusal(CatalogueItem(blessing), p.pc.strongList[slot]);
}

Attempt Succeed(Partner& p, int& enhancement, const Blessing& blessing) {
    p.world.ShowToast(Red("恭喜你！强化等级提升至" + Text(++enhancement)));
    if (enhancement >= HighestEnhancement)
        p.world.ShowToast(Red("恭喜你！强化等级已达上限"));
    // A blessing guarded by EarthStone ends the series after one success, even below 30.
    return enhancement >= HighestEnhancement || blessing.guard == EarthStone ? Attempt::Last : Attempt::Made;
}

// Below 12 a failure costs no level. From 12 on a guard prevents the loss. Without one, a draw
// from 1 to 99 that is below equipReduce takes a level: 50 loses it in 49 of 99 cases, and 1 never
// does.
Attempt Fail(Partner& p, int& enhancement, const Blessing& blessing) {
    std::string cost;
    if (enhancement < LevelLossFrom)
        cost = "，强化等级>=12时会降低1级";
    else if (!blessing.guard.empty())
        cost = "，" + Red(std::string(blessing.guard)) + "生效，此次强化不降级";
    else if (Random::Whole(1, 99) < p.pc.log.equipReduce)
        cost = "，等级降低至" + Text(--enhancement);
    p.world.ShowToast("<color=blue>强化失败" + cost + "</color>");
    return Attempt::Made;
}

Attempt Try(Partner& p, std::size_t slot, const Item2& blessing) {
    int& enhancement = p.pc.strongList[slot];
    // Luck is drawn before the outright case is decided, so such a blessing moves the list on as
    // well.
    int luck = GetFO(p.pc);
    if (SetsOutright(blessing)) {
        int before = std::exchange(enhancement, blessing.useMax);
        p.world.ShowTip(Red("恭喜你！当前强化等级从 " + Text(before) + " 提升至 " + Text(enhancement) + " "));
        return Attempt::Last;
    }
    int chance = IsChance(blessing.useMax) ? blessing.useMax : GetPerson(p, slot, blessing.id);
    // The comparison is strict: a chance of 300 succeeds with luck 0 to 299, which is 3%, and the
    // beginner's 666 needs a chance of at least 667.
    return (luck < chance ? Succeed : Fail)(p, enhancement, FindBlessing(blessing.id));
}

}

std::vector<int> DrawLuck() {
    std::vector<int> luck(BeginnersAttempts, BeginnersLuck);
    std::generate_n(std::back_inserter(luck), LuckUsed, [] { return Random::Whole(0, Certain - 1); });
    return luck;
}

int GetFO(PlayerCopy& pc) {
    // Reads at the old index and moves on. After index 999 the list starts again at 0.
    return NearestRow(pc.fo, std::exchange(pc.foindex, (pc.foindex + 1) % LuckUsed));
}

int GetPerson(const Partner& p, std::size_t slot, const std::string& blessing) {
    if (SetsOutright(CatalogueItem(blessing)))
        return Certain;
    if (int chance = FindBlessing(blessing).chance)
        return chance;
    // A clover adds to the row's chance: 2,000 becomes 3,500, or 35%.
    return NearestRow(p.tables.ratelist, p.pc.strongList[slot]).chance + (blessing == Clover ? CloverChance : 0);
}

std::string BlessingRefusal(const Item2& blessing, int enhancement) {
    std::string name = GetQualityColor(blessing);
    if (enhancement < BlessableFrom)
        return TooEarlyToBless;
    // Keeps a blessing from lowering the slot or leaving it as it is: at 15, one that sets 15 is
    // refused.
    if (SetsOutright(blessing) && enhancement >= blessing.useMax)
        return "当前装备的强化等级已经超过" + name + "道具的效果";
    // A blessing that isn't in the table gets the default range, 0 to 30, and so passes the check
    // below.
    Blessing known = FindBlessing(blessing.id);
    if (enhancement >= known.from && enhancement <= known.to)
        return "";
    return name +
           (known.guard == EarthStone ? blessing.introduce : "十分稀有，建议在强化等级>=" + Text(known.from) + "使用");
}

std::vector<Stack> BlessingsFor(const Partner& p, std::size_t slot) {
    return p.bag.StacksWhere([&](const Item2& stack) {
        return stack.smallType == "祝福材料" && BlessingRefusal(stack, p.pc.strongList[slot]).empty();
    });
}

Attempt Enhance(Partner& p, std::size_t slot, const std::string& blessing) {
    if (p.Refuses(Refusal(p, slot, blessing)))
        return Attempt::Refused;
    // Blessing and stone are spent before the attempt, so a failure costs them too. Try then gets
    // the catalogue's item, as the bag's stack may be gone by that time.
    if (!blessing.empty())
        p.bag.AddItem(blessing, -1);
    p.bag.AddItem(ids::StrengthenStone, -1);
    Attempt attempt = Try(p, slot, CatalogueItem(blessing));
    p.RefreshAndSave();
    return attempt;
}

}
