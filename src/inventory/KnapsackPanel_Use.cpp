/*
 * Uses items and wears pieces from the bag, draws the gem of a raw stone and finds the resonance
 * level. A use passes the checks in UseWithoutRedraw and becomes an ItemUse, which CarryOut runs
 * with the effect registered under the item's name.
 */
#include "engine/Numbers.h"
#include "engine/Random.h"
#include "inventory/ItemDetail.h"
#include "inventory/ItemUse.h"
#include "inventory/KnapsackPanel.h"
#include "model/Gems.h"
#include "model/LoadConfig.h"
#include "model/Player.h"
#include "model/QualityColor.h"
#include "model/World.h"
#include <algorithm>

namespace {
const Registered<KnapsackPanel> registered{"Knapsack"};

constexpr int MostAtOnce = 100'000; // for ordinary roles

// Why the stack can't be used at all, or "".
std::string RefusalOf(const Item* stack) {
    const Player& role = *Player::current;
    if (!stack || stack->Count() < 1)
        return "无效物品";
    const Item* known = LoadConfig::instance->FindItem(stack->nickName);
    // With a catalogue level of 80 and an articlemaxlv of 10, a role of level 70 may use it and
    // one of 69 may not. An item that the catalogue doesn't know has no such limit.
    if (known && role.level < known->level - static_cast<float>(role.articlemaxlv))
        return "装备或物品等级过高无法使用";
    return "";
}

// ItemUse clamps the request between 1 and this number, so it must not fall below 1.
int Limit(const Item& stack) {
    int limit = LimitCount(stack);
    return Player::current->cardB ? limit : std::min(limit, MostAtOnce);
}
}

bool KnapsackPanel::UseItem(const Item& item, int usecount) {
    if (!UseWithoutRedraw(item, usecount))
        return false;
    Redraw();
    return true;
}

bool KnapsackPanel::UseWithoutRedraw(const Item& item, int usecount) {
    World& world = Game();
    // The item passed in only gives the name; the bag's own stack is what gets used.
    auto stack = Player::current->bag.FindItem(item.nickName);
    // Must come first, as it also turns away a missing stack before the lines below read from it.
    if (world.Refuses(RefusalOf(stack.get())))
        return false;
    if (stack->lockItem) {
        world.ShowRollTip("请解锁物品再使用");
        return false;
    }
    auto effect = AllItemEffects().find(stack->nickName);
    if (effect == AllItemEffects().end()) {
        world.QuestionLog(15, "不能直接使用");
        return false;
    }

    ItemUse use(stack, usecount, Limit(*stack));
    return CarryOut(use, effect->second);
}

void KnapsackPanel::UseEquipment(std::shared_ptr<Equipment> piece) {
    if (!Player::current->bag.Wear(std::move(piece)))
        return;
    ItemDetail::instance->Close();
    tab = EquipmentTab;
    Redraw();
    Game().SaveGame(false);
}

std::shared_ptr<Item> KnapsackPanel::GetStone(int lv, bool spar, int opened) {
    constexpr int SparAfterElement = 10;
    int kind = Random::Whole(1, GemKinds);
    // A spar that isn't allowed becomes the kind ten below it instead of being drawn again, so
    // those kinds come up more often.
    if (!spar && kind >= FirstSpar && kind <= LastSpar)
        kind -= SparAfterElement;
    const Item* gem = FindGem(kind, lv);
    if (!gem)
        return nullptr;
    if (opened == 1)
        Game().ShowTip("打开" + numbers::Text(lv) + "级" + (spar ? "の" : "") + "原石获得" + GetQualityColor(*gem));
    // A copy, so that changes to the new gem don't reach the one FindGem returned.
    return std::make_shared<Item>(*gem);
}

int KnapsackPanel::MinSuitLV() {
    constexpr int None = 999;
    int lowest = None;
    // Empty slots and pieces not in use are skipped rather than counted as 0: blessings of 5, 3
    // and 7 give 3 even with another slot empty. Without any piece the result is 0.
    for (int place = Equipment::Ring; place < Equipment::Fashion; place++)
        if (const auto& piece = Player::current->equipmentlist[place]; piece && !piece->id.empty() && piece->use)
            lowest = std::min(lowest, piece->Organ());
    return lowest == None ? 0 : lowest;
}
