/*
 * Sells god pieces for stones, set by set, and turns those in the bag back into stones. NextGodSet
 * picks the set from what is worn, MayBuyGodSet checks the role, and BuyGodPiece checks the single
 * piece, settles the trade and wears or stores the result. Recycling first sorts the bag with
 * Recyclable, then settles one trade for the whole lot. In both directions pieces are moved
 * outside the trade only after it has settled.
 */
#include "equipment/GodSets.h"
#include "engine/Numbers.h"
#include "equipment/Crafting.h"
#include "model/MovedCounts.h"
#include "model/Player.h"
#include "model/QualityColor.h"
#include "model/World.h"
#include <algorithm>

namespace {
constexpr int BoughtSource = 153, RecycledSource = -1;
// Must stay in ascending order: NextGodSet takes the following entry as the next set, and
// StonesPaidFor adds up the entries before a level.
constexpr GodSet Sets[] = {{105, 320, 100}, {155, 330, 200}, {205, 340, 400}, {255, 350, 800}};
constexpr float LastWorkshopLevel = 250;
constexpr double RecyclingFee = 1'000'000; // ingots per piece

// Whether the role has gone beyond the first set but doesn't wear a whole one, as it must.
bool WearsBrokenSet() {
    constexpr float LastLevelOfFirstSet = 120;
    auto gods = WornMainPieces();
    std::erase_if(gods, [](const Piece& piece) { return !piece->IsGod(); });
    return std::ssize(gods) < MainSlots &&
           std::ranges::any_of(gods, [](const Piece& piece) { return piece->level > LastLevelOfFirstSet; });
}

// All 玄星石 that were paid on the way to a piece of that level.
int StonesPaidFor(float level) {
    // Each set replaces the one before, so the costs add up: a piece of level 205 has cost 100 +
    // 200 + 400 = 700. A level that isn't in the table gives 0.
    int stones = 0;
    for (const GodSet& set : Sets) {
        stones += set.stones;
        if (static_cast<float>(set.level) == level)
            return stones;
    }
    return 0;
}

struct Recycling {
    std::vector<Piece> taken;
    int stones = 0;   // that the taken pieces have cost
    std::string kept; // why the last piece that stays can't be taken
};

Recycling Recyclable(const Knapsack& bag) {
    Recycling all;
    for (const Piece& piece : bag.equipmentList) {
        if (!piece->IsGod())
            continue;
        // If a piece is both locked and too high, the lock is named. A later piece that stays
        // overwrites the reason.
        if (piece->lockItem || OutgrewWorkshop(*piece)) {
            all.kept = piece->lockItem ? "\n上锁的神装无法回收" : "\n250级以上的神装无法回收";
            continue;
        }
        all.taken.push_back(piece);
        all.stones += StonesPaidFor(piece->level);
    }
    return all;
}
}

const GodSet& NextGodSet() {
    auto worn = WornMainPieces();
    if (std::ssize(worn) < MainSlots || !std::ranges::all_of(worn, &Equipment::IsGod))
        return Sets[0];
    // The weakest piece decides: with levels 155 and 205 mixed, the set of 205 is next, until no
    // 155 is left.
    int lowest = numbers::ToInt(std::ranges::min(worn, {}, &Equipment::level)->level);
    for (std::size_t next = 1; next < std::size(Sets); next++)
        if (Sets[next - 1].level == lowest)
            return Sets[next];
    return Sets[0];
}

bool MayBuyGodSet(const GodSet& set) {
    const Player& role = *Player::current;
    // The role's articlemaxlv lowers the level needed: with 10, the set of 205 opens at 195. The
    // first set still needs level 105, which is tested separately.
    int needed = set.level - role.articlemaxlv;
    if (WearsBrokenSet())
        Game().ShowTip("需要穿戴一套神装才可以升级更高级的神装");
    else if (role.level < static_cast<float>(Sets[0].level))
        Game().ShowRollTip("角色105级开放兑换神装");
    else if (RefusesFullBag())
        return false;
    else if (role.level < static_cast<float>(needed))
        Game().ShowRollTip("角色" + numbers::Text(needed) + "级开放神装升级");
    else
        return true;
    return false;
}

bool OutgrewWorkshop(const Equipment& piece) {
    return piece.IsGod() && piece.level > LastWorkshopLevel;
}

std::string GodPieceRefusal(const Equipment& offered) {
    const Knapsack& bag = Player::current->bag;
    Piece worn = WornIn(offered.WornAt());
    if (worn && worn->nickName == offered.nickName)
        return "不能重复兑换1\n已经有相同的装备在身上";
    if (bag.FindEquipment(offered.nickName))
        return "不能重复兑换2\n已经有相同的装备在背包";
    // A worn god piece of the same or a lower level doesn't count as better, so it can be
    // replaced.
    bool wearsBetter = worn && worn->IsGod() && worn->level > offered.level;
    if (wearsBetter || bag.FindEquipment("の" + offered.type))
        return "不能重复兑换3\n已经有同类型的装备在背包或者身上";
    return "";
}

bool GoesIntoBag(int slot) {
    // An empty slot gives false, so there the new piece is worn at once.
    Piece worn = WornIn(slot);
    return worn && !worn->IsGod();
}

bool BuyGodPiece(const GodSet& set, int slot) {
    Piece piece = set.Make(slot);
    Price price = StonePrice(set.stones);
    std::string refusal = GodPieceRefusal(*piece);
    if (refusal.empty() && !CanPay(price))
        refusal = "兑换" + GetQualityColor(*piece) + "需要\n" + Listed(price, "\n") + Footnote(price);
    if (Game().Refuses(refusal))
        return false;

    // Recyclable skips locked pieces, so a new one can't be recycled until it is unlocked.
    piece->lockItem = true;
    bool intoBag = GoesIntoBag(slot);
    Trade trade = Paying(price);
    if (intoBag)
        trade.Give(piece);
    if (!trade.Settle(BoughtSource))
        return false;
    // Waits for the payment, so a refused trade leaves the worn piece in place.
    if (!intoBag)
        ReplaceWornKeepingUpgrades(piece);
    Player::current->exchangeE = false;
    Game().ShowRollTip("消耗" + Listed(price, "、"));
    Game().Stamp(SealKind::Success);
    Game().ShowRollTip("兑换成功");
    Game().ShowRollTip("得到" + GetQualityColor(*piece) + (intoBag ? "，已放入背包" : ""));
    Game().SaveGame(false);
    return true;
}

void RecycleGodPieces() {
    Player& role = *Player::current;
    auto [taken, stones, kept] = Recyclable(role.bag);
    if (taken.empty())
        return Game().ShowTip("背包内没有神装或者神装已经上锁" + kept);
    double fee = RecyclingFee * static_cast<double>(taken.size());
    std::string feeText = numbers::Text(fee / 10'000) + "万元宝";
    // The role must have more than the fee: for three pieces, exactly 3,000,000 ingots are
    // refused.
    if (role.yB() <= fee)
        return Game().ShowTip("元宝不足，回收需要多于" + feeText);

    Trade trade = Paying({{Currency::Ingots, fee}});
    // One per five stones: a piece of level 155 gives back 100 + 200 = 300 stones and 60 of these.
    int iceStones = stones / 5;
    trade.Give(StarStone, stones);
    trade.Give(IceStone, iceStones);
    std::string gained = "玄星石*" + numbers::Text(AddedCount(role, StarStone, stones)) + "\n极冰石胆*" +
                         numbers::Text(AddedCount(role, IceStone, iceStones));
    if (!trade.Settle(RecycledSource))
        return;
    // Goes through the copied list, because removing pieces while walking the bag's own list would
    // upset the loop.
    for (const Piece& piece : taken)
        role.bag.AddEquipment(piece, false);
    Game().SaveGame(false);
    Game().ShowTipALL("消耗" + feeText + "回收成功，获得\n" + gained + kept);
}

void FixMan() {
    Game().Confirm("是否回收背包内的所有神装\n每件装备回收将收取100万元宝手续费，材料全额返还", RecycleGodPieces);
}
