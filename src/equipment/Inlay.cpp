#include "equipment/Inlay.h"
#include "engine/Numbers.h"
#include "equipment/Price.h"
#include "equipment/WornPieces.h"
#include "model/Gems.h"
#include "model/Player.h"
#include "model/QualityColor.h"
#include "model/World.h"
#include <algorithm>

namespace {
constexpr int InlaidSource = 67, TakenOutSource = 59;
constexpr float FirstLevel = 30;
constexpr float FirstGemWithLevel = 13; // the lower ones are for everybody
constexpr int FirstAttackType = 1, FirstDefenceType = 6, LastDefenceType = 11;

bool SlotTakes(int slot, int smalltype) {
    bool attack = slot < Equipment::Necklace, defence = slot >= Equipment::Trousers && slot < MainSlots;
    return smalltype >= (defence ? FirstDefenceType : FirstAttackType) &&
           smalltype <= (attack ? FirstDefenceType - 1 : LastDefenceType);
}

// Whether a gem of that type may join those in the holes. A slot holds at most one pair of the same type, and never
// three.
bool PairsAllow(std::span<const Item> holes, int smalltype) {
    auto held = [&](int type) {
        return std::ranges::count_if(holes, [&](const Item& hole) { return hole.use && hole.smalltype == type; });
    };
    bool hasPair = std::ranges::any_of(holes, [&](const Item& hole) { return held(hole.smalltype) >= 2; });
    return !hasPair || held(smalltype) == 0;
}

bool Fits(int slot, const Item& gem) {
    return gem.bigtype == GemBigType && SlotTakes(slot, gem.smalltype) &&
           PairsAllow(Player::current->HoleList(slot), gem.smalltype);
}

std::string Refusal(int slot, const Item& gem) {
    if (gem.quality >= FirstGemWithLevel && Player::current->level < gem.level)
        return "角色需要达到<color=orange>" + numbers::Text(gem.level) + " 级</color>才能使用" + GetQualityColor(gem);
    if (!HasFreeHole(slot))
        return "宝石已经放不下了";
    return Fits(slot, gem) ? "" : "没有符合的宝石类型";
}

// Takes the gems out of all these holes, or of none if the bag hasn't room for all.
bool TakeOut(const std::vector<Item*>& holes) {
    Trade trade;
    for (const Item* hole : holes)
        if (!hole->nickName.empty())
            trade.Give(*hole, 1);
    if (!trade.Settle(TakenOutSource))
        return false;
    for (Item* hole : holes)
        *hole = Item();
    UpdateAndSaveWorn();
    return true;
}

// Takes out the gems that the page shows, if they are still there: the view of all gems, which opens above it, may just
// have taken them out.
bool TakeOutShown(const std::vector<Item*>& holes) {
    if (std::ranges::any_of(holes, &Item::use))
        return TakeOut(holes);
    Game().ShowRollTip("宝石已经不在孔里了");
    return false;
}

std::vector<Item*> HolesOf(int firstSlot, int slots) {
    std::vector<Item*> holes;
    for (int slot = firstSlot; slot < firstSlot + slots; slot++)
        for (Item& hole : Player::current->HoleList(slot))
            holes.push_back(&hole);
    return holes;
}
}

std::string InlayRefusal(const Equipment& piece) {
    if (piece.level < FirstLevel)
        return "30级以上的装备才能镶嵌宝石";
    return Player::current->level < FirstLevel ? "30级以上才能镶嵌宝石" : "";
}

bool HasFreeHole(int slot) {
    return !std::ranges::all_of(Player::current->HoleList(slot), &Item::use);
}

std::vector<std::shared_ptr<Item>> GemsThatFit(int slot) {
    auto gems = Player::current->bag.itemList;
    std::erase_if(gems, [slot](const auto& stack) { return !Fits(slot, *stack); });
    std::ranges::stable_sort(gems, std::greater(), &Item::quality);
    return gems;
}

bool InlayGem(int slot, const Item& gem) {
    if (std::string refusal = Refusal(slot, gem); !refusal.empty()) {
        Game().ShowRollTip(refusal);
        return false;
    }
    Item inlaid = gem; // it may be the last of the bag's stack
    if (!Paying({{gem.nickName, 1}}).Settle(InlaidSource))
        return false;
    auto holes = Player::current->HoleList(slot);
    SetIntoHole(*std::ranges::find(holes, false, &Item::use), inlaid);
    Game().ShowRollTip("镶嵌成功");
    UpdateAndSaveWorn();
    return true;
}

bool TakeOutGem(int slot, int hole) {
    return TakeOutShown({HolesOf(slot, 1).at(hole)});
}

bool TakeOutGems(int slot) {
    return TakeOutShown(HolesOf(slot, 1));
}

bool TakeOutAllGems() {
    return TakeOut(HolesOf(0, SlotsWithHoles));
}
